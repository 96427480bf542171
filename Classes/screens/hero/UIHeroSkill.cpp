/*
 * Lists a hero's skills and gathers presses on one of them in m_batch. raise redraws the row ahead
 * of the server, sendSkillNet turns the batch into one request, and endBatch empties it and reads
 * the rows from the account again. Presses are ignored between sending and endBatch. A batch is
 * also sent early when another skill is pressed, the gold runs out or the screen goes.
 */
#include "screens/hero/UIHeroSkill.h"

#include "app/TableTypeUtil.h"
#include "app/UtilShader.h"
#include "engine/sound.h"
#include "screens/dialogs/UIPrompt.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

using namespace client_protocol;

static const std::string levelUpSound = "sound/soundLeveUp.wav";

bool UIHeroSkill::init() {
    if (!openLayout("HeroSkill")) return false;
    NewHandManger::sharedNewHandManger()->prloadEffectName(levelUpSound);
    press("btn_close", [this] { askToClose(); }, closeSound);
    follow("slider", "ListView");
    m_items.takePattern(at("Panel_49"));
    initUIData();
    at("slider").visible = m_skillList.size() > 4;

    // The answer's content is not read here; the levels come from the account.
    reply<Cmd::BuHero>(CP_SKILL_HERO, "---client_protocol::CP_SKILL_HERO : \n %s", [this](const auto&) { endBatch(); });
    return true;
}

std::span<const GuideStep> UIHeroSkill::guideSteps() const {
    static constexpr GuideStep steps[] = {{8811, "btn_lvup", 8813}, {8813, {}, 0, true}};
    return steps;
}

// --- the list

UIHeroSkill::UIHeroSkillData_ST UIHeroSkill::rowOf(int slot, int level) const {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_heroId);
    const int skill = getHeroSkillID(hero.m_cardId, slot);
    const auto row = tables().getConfigtab_skill_visual_effectDataST(skill);
    // Slots count from 1, the hero's arrays from 0.
    UIHeroSkillData_ST data{slot, skill, level, 0, hero.m_skillOpen[slot - 1] == 1, false, ""};
    if (data.isOpen) {
        // The price row depends on demand and level together: demand 1 at level 5 reads row
        // 230005.
        data.cost = tables().getConfigtab_skill_upgradeDataST(229999 + row.level_demand + level).skill_upgrade_gold;
        // A hero of level 30 can bring a skill that demands level 10 up to level 21.
        data.isAtMaximum = level >= hero.m_level + 1 - row.level_demand;
        data.effects = skillEffects(skill, level);
    } else {
        // A locked skill shows level 1 and the quality it waits for. Its cost stays 0, which hides
        // the price.
        data.level = 1;
        data.effects = row.quality_demand == 1 ? words(10202) : row.quality_demand == 3 ? words(10203)
                     : row.quality_demand == 6 ? words(10204) : "";
    }
    return data;
}

void UIHeroSkill::initUIData() {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_heroId);
    m_skillList.clear();
    // Slot 2 is left out, and so are slots without a skill. A row's index therefore differs from
    // its slot, and the row keeps both.
    for (const int slot : {1, 3, 4, 5, 6, 7})
        if (getHeroSkillID(hero.m_cardId, slot) != -1) m_skillList.push_back(rowOf(slot, hero.m_skillLevel[slot - 1]));
    m_items.fill(at("ListView"), m_skillList, [this](Widget& item, const UIHeroSkillData_ST& row, int i) {
        // The tag carries the list index to raise.
        item.tag = item.at("btn_lvup").tag = i;
        UpdateSkillItem(item, row);
    });
}

void UIHeroSkill::UpdateSkillItem(Widget& item, const UIHeroSkillData_ST& row) {
    const auto skill = tables().getConfigtab_skill_visual_effectDataST(row.skillId);
    item.at("text_story").setText(skill.skill_name);
    item.at("text_story_0_0").setText(skill.skill_desc);
    item.at("text_0_0").setText(row.effects);
    item.at("btn_item").setPicture(skill.skill_icon);
    item.at("txt_lvl").setText("LV" + std::to_string(row.level));
    item.at("btn_lvup").visible = row.isOpen;
    (row.isOpen ? UtilShader::removeWidgetGray : UtilShader::addWigetGray)(&item.at("btn_item"));
    for (const char* part : {"Image_mtype", "text_cast"}) item.at(part).visible = row.cost > 0;
    // A locked row is done here: its button is hidden and needs neither handler nor price.
    if (!row.isOpen) {
        item.at("text_0_0").colour = TableTypeUtil::getQualitColor(skill.quality_demand);
        return;
    }
    Widget& button = item.at("btn_lvup");
    press(button, [this](Widget& sender) { raise(sender.tag); });
    button.enabled = !row.isAtMaximum;
    (row.isAtMaximum ? UtilShader::addWigetGray : UtilShader::removeWidgetGray)(&button);
    item.at("text_cast").setText(row.cost);
    // The pattern still has the original colour, so a red price can turn back.
    item.at("text_cast").colour = row.cost > account().m_gold ? red : m_items.pattern().at("text_cast").colour;
}

// Levels that the server has not confirmed yet stay as the player has pressed them.
void UIHeroSkill::refreshUI() {
    for (int i = 0; i < m_items.count(); ++i) {
        UIHeroSkillData_ST& row = m_skillList[size_t(i)];
        if (!m_batch.count) row = rowOf(row.slot, account().getHeroDataWithStringID(m_heroId).m_skillLevel[row.slot - 1]);
        UpdateSkillItem(m_items[i], row);
    }
}

// --- raising

void UIHeroSkill::raise(int index) {
    if (m_batch.isSent) return;
    // This press only sends the other skill's batch; it raises nothing itself.
    if (m_batch.count && m_batch.index != index) return sendSkillNet();
    UIHeroSkillData_ST& row = m_skillList[size_t(index)];
    if (row.isAtMaximum) return;
    // The batch's own cost is counted on top: with 1000 gold, 900 already gathered and a next
    // level for 200, the sum of 1100 is too much. What was gathered is still sent.
    if (m_batch.gold + row.cost > account().m_gold) {
        sendSkillNet();
        return add(UIPrompt::create_coin(), 100);
    }
    m_batch.index = index;
    // The price has to be added before the row is replaced below, since the next level has its
    // own.
    m_batch.gold += row.cost;
    ++m_batch.count;
    after(0.5f, &UIHeroSkill::sendSkillNet);
    row = rowOf(row.slot, row.level + 1);
    UpdateSkillItem(m_items[index], row);
    playOnce("tx_jinengsj", m_items[index], m_items[index].at("btn_item").position, 20);
    Sound::play(levelUpSound);
}

void UIHeroSkill::sendSkillNet() {
    // Direct calls come before the timer has run out, so it is stopped here.
    cancel(&UIHeroSkill::sendSkillNet);
    // With nothing gathered or a request under way this does nothing, so callers need not check.
    if (!m_batch.count || m_batch.isSent) return;
    Cmd::HeroSkill_Request request;
    request.set_hid(m_heroId);
    request.set_skillid(m_skillList[size_t(m_batch.index)].skillId);
    request.set_count(m_batch.count);
    log("Send client_protocol::CP_SKILL_HERO : %s", request.DebugString());
    m_batch.isSent = true;
    ask(CP_SKILL_HERO, request);
}

void UIHeroSkill::unanswered(int) { endBatch(); }

// Levels that the server has not confirmed fall back.
void UIHeroSkill::endBatch() {
    // The batch must be empty before refreshUI, which reads the account only when nothing is
    // counted. The wish to close is saved from it first.
    const bool closes = std::exchange(m_batch, {}).closes;
    refreshUI();
    if (closes) close();
}

// There is less gold than the game believes: what the server has not heard of falls back, too.
void UIHeroSkill::ActionWhenCoinError() {
    auto* const open = as<UIHeroSkill>(QvCommon::getUiPtrByName("UIHeroSkill"));
    // A batch already sent is left to its answer or to unanswered.
    if (open && !open->m_batch.isSent) open->endBatch();
}

// What was paid for is told first.
void UIHeroSkill::askToClose() {
    if (!m_batch.count) return close();
    // endBatch closes the screen later. If the request is already under way, the call below does
    // nothing and that request's end closes it.
    m_batch.closes = true;
    sendSkillNet();
}

// The guide closes all screens, and does not ask.
void UIHeroSkill::onExit() {
    sendSkillNet();
    Screen::onExit();
}
