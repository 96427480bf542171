#pragma once

#include "config/rules/Stages.h"
#include "config/Tables.h"
#include "state/LineUpData.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The stages of one chapter, or of one special copy: the chosen stage with what it drops and costs, the line-up that
// will fight it, and the way into the battle. Who opens it says for which mode the line-up is remembered:
//     UICopyMain* const stages = UICopyMain::create(UICopyMain::Chapter, 3, 0);
//     stages->UpdateHeroInfos(LineUpMode::Chapters);
//     add(stages);
class UICopyMain : public Screen<UICopyMain>, public ServerTalk {
public:
    enum CopyType { Chapter = 1, Gold = 6, Training = 11, Ore = 12 };  // all but chapters are special copies

    // stage: the one to choose, by its id; 0: the first that is not won yet.
    UICopyMain(int copyType, int chapter, int stage) : m_copyType(copyType), m_chapter(chapter), m_stageId(stage) {}
    static BaseUILayer* createFromManger(Object* conf);  // copy type, chapter, stage, mode

    // The line-up (UICopyMainLineUp.cpp).
    void UpdateHeroInfos(LineUpMode mode);
    void ReturnFromCamp();  // the editor has changed the line-ups

    // Sweeps (UICopyMainSweep.cpp): the chosen stage again, so many times, without a battle.
    void startmopup(int passes);

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void unanswered(int command) override;
    void refreshUI() override { updateUI(); }
    Object* getUIConfData() override;

private:
    std::span<const GuideStep> guideSteps() const override;
    void initScrollView();
    void addStandBoss(Widget& item, const tab_checkpoints_sysDataStruct& stage);
    void buttonTowerEvent(int index);
    void initTowerData();
    void addGoodIcon();
    void updateUI();
    void enter();
    void openResetPrompt();
    void onRefresh(std::string name, Object* prompt);
    void onOpenResetPrompt(std::string name, Object* prompt);
    void openSweep();
    void updateMopUpNum(std::string name, Object*);
    void mopupCopyFromNet(std::string name, Object*);
    void closeMopUpResults(std::string name, Object*);
    void swept();
    int countedId() const { return rules::countedOn(m_stageId, m_copyType); }  // where its tries are kept

    void InitCampShow();
    void UpdateHeroByID(int id);
    void UpdateCurCampID(int id);
    void showHeroes(const std::vector<std::string>& heroIds);

    const int m_copyType, m_chapter;
    int m_stageId, m_baseId = 0, m_index = 0, m_count = 0;
    int m_triesLeft = 0, m_resets = 0;

    enum SweepLimit { NoEnergy, NoTries, NoTickets };
    SweepLimit m_sweepLimit = NoEnergy;
    int m_maxSweeps = 0, m_sweeps = 0;  // possible now, and asked for
    tab_checkpoints_sysDataStruct m_stage;
    Copies m_items;

    LineUpMode m_mode = LineUpMode::Chapters;
    int m_campId = 0, m_lastCampId = 0;
};
