#pragma once

#include "config/Tables.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

enum UIPromptMode : int {
    PromptEnergy, PromptMopUp, PromptCoin, PromptTowerReset, PromptDiamond, PromptEnergyMax, PromptFight, PromptSmeltCoin,
    PromptDevilReset, PromptArenaReset, PromptThroneReset, PromptBossReset, PromptHuntingReset, PromptDeleteFriend,
    PromptTavernBuy, PromptMopUpCount
};

// The one dialog for what runs short, what costs something and what must be confirmed. Each factory makes one kind; the
// caller adds it to itself. After "OK" of a reset the event "Refresh" asks that screen to send its own command.
class UIPrompt : public Screen<UIPrompt>, public ServerTalk {
public:
    static UIPrompt* create_energy();
    static UIPrompt* create_mop_up();
    static UIPrompt* create_coin();
    static UIPrompt* create_diamond();
    static UIPrompt* create_energy_max();
    static UIPrompt* create_fight();
    static UIPrompt* create_smelt_coin();
    // used: resets made today.
    static UIPrompt* create_tower_reset(const int& used);
    static UIPrompt* create_arena_reset(const int& used);
    static UIPrompt* create_devil_reset(const int& used);
    static UIPrompt* create_throne_reset(const int& used);
    static UIPrompt* create_boss_reset(const int& used);
    static UIPrompt* create_hunting_reset(const int& used);
    static UIPrompt* create_delete_friend(const std::string& uid);
    static UIPrompt* create_tavern_buy(const Cmd::Tavern_Request& request, const int& costType, const int& price);
    static UIPrompt* create_mop_up_count(const int& max);

    static int getPayGem(int paidBefore);  // diamonds for the next paid use of the day
    static int energyPrice();              // for the next purchase of energy; 0: it is free
    // Whether a "Refresh" with this payload is meant for the screen: dialogs speak to the screen that they stand on.
    static bool isMeantFor(Object* payload, Node* screen);

    bool init() override;
    void unanswered(int) override { close(); }  // the price of energy may have risen
    void set_text_title(const std::string& text);  // nothing calls these two
    void SetMopUpCount(int count) { setCount(count); }

private:
    friend class Screen<UIPrompt>;
    struct Lines { std::string top = {}, middle = {}, bottom = {}, amount = {}; };
    enum ResetKind { VipTooLow, Free, Paid };
    using Allowance = int tab_vip_sysDataStruct::*;

    static UIPrompt* make(UIPromptMode mode, const Lines& lines);
    static UIPrompt* makeReset(UIPromptMode mode, ResetKind kind, int price, const Lines& lines);
    static UIPrompt* makeFreeReset(UIPromptMode mode, Allowance allowed, int used, int paidText);
    static UIPrompt* makePaidReset(UIPromptMode mode, Allowance allowed, int used, int freeUses, int bottom);
    void refresh(const Lines& lines);
    void InitMopUpCount(int max);
    void setCount(int count);

    void do_event();
    void do_event_energy();
    void do_event_tower_reset();
    void goto_ui_recharge();
    void open(BaseUILayer* screen);  // beside the dialog

    std::string m_friendUserId;
    ResetKind m_resetKind = VipTooLow;
    int m_smeltKind = -1, m_costGem = 0, m_mopUpMax = 0, m_mopUpCount = 0;
    Cmd::Tavern_Request m_tavernRequest;
};
