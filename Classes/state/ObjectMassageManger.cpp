/*
 * Announces changes through the observer and answers whether something can be improved, claimed or
 * called right now. The test methods judge one hero or one piece of equipment, and the is methods
 * search everything owned until one fits. Nearly all of it is worked out afresh from the account
 * and the tables; only the list of unused equipment is kept between calls.
 */
#include "state/ObjectMassageManger.h"

#include "app/ObserverManger.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "engine/data.h"
#include "state/ActiveManage.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"

#include <algorithm>
#include <ranges>

namespace {

void post(const char* event, const std::string& text) { ObserverManger::shareObserverManger()->callBackEvent(event, dataOf(text)); }

bool hasAll(const std::string& materials) {
    // A text that yields no pairs passes, since nothing is then missing. The equipment checks
    // therefore look at the text's length first.
    return std::ranges::all_of(rules::pairsOf(materials), [](const rules::Pair& need) { return account().countOf(need.id) >= need.count; });
}

// The last owned hero first.
template <class Question> bool anyHero(Question question) {
    // Works on a copy of the ids and stops at the first hero that fits.
    const auto owned = account().m_ownedHeroIds;
    return std::any_of(owned.rbegin(), owned.rend(), question);
}

tab_equipbase_sysDataStruct rowOf(const AccountStageProp_ST& piece) { return tables().getConfigtab_equipbase_sysDataST(piece.m_configId); }
bool canPayStep(int level) { return account().getUserGold() >= rules::strengthenGold(level); }

// For the same place, and the hero who wears the other one can wear it.
bool isBetter(const AccountEquip_ST& piece, const AccountEquip_ST& worn) {
    // The higher config id counts as better, and an equal one does not. A piece that needs level
    // 30 is no improvement for a wearer at level 28.
    return piece.subtype == worn.subtype && piece.type == worn.type && piece.configId > worn.configId &&
           piece.apparelLevel <= account().getHeroDataWithStringID(worn.holderId).m_level;
}

}  // namespace

ObjectMassageManger* ObjectMassageManger::sharedObjectMassageManger() {
    // The holder is created on first use and never deleted, so it outlives the destruction of
    // static objects at exit.
    static auto& one = *new Hold<ObjectMassageManger>(make<ObjectMassageManger>());
    return one;
}

void ObjectMassageManger::userDataChange() { post("userDataChange", "1"); }
void ObjectMassageManger::heroStarUp(int heroId) { post("heroStarUp", std::to_string(heroId)); }
void ObjectMassageManger::layerRefreshUI() { QvCommon::RefreshOpenedUi(); }

int getHeroSkillID(int heroConfigId, int slot) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(heroConfigId);
    // There is no slot 2. Callers have to check for -1 before they look up the skill.
    switch (slot) {
    case 1: return card.hero_skill_id1;
    case 3: return card.hero_skill_id3;
    case 4: return card.hero_skill_id4;
    case 5: return card.hero_skill_id5;
    case 6: return card.hero_skill_id6;
    case 7: return card.hero_skill_id7;
    default: return -1;
    }
}

// --- heroes

bool ObjectMassageManger::testItemCanGet(int itemConfigId, int count) const {
    const int owned = account().countOf(itemConfigId);
    // Owning none fails even when the count asked for is 0.
    return owned > 0 && owned >= count;
}

bool ObjectMassageManger::testHeroCanQuUp(int heroId) const {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(heroId);
    // Quality 12 is the last that can still rise, so a row above 13 is never asked for.
    if (hero.m_quality > 12) return false;
    const auto next = rules::qualityRow(hero.m_cardId, hero.m_quality + 1);
    return hero.m_level >= next.hero_advance_level && account().getUserGold() >= next.gold_expend && hasAll(next.hero_advance_materials);
}

bool ObjectMassageManger::testHeroCanStarUp(int heroId) const {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(heroId);
    const auto needs = rules::starNeeds(tables().getConfigtab_card_attribute_sysDataST(hero.m_cardId));
    // A next step of 0 or less means no further star. Without the first test, one owned fragment
    // would satisfy a need of 0.
    return needs.next(hero.m_star) > 0 && testItemCanGet(needs.m_fragmentId, needs.next(hero.m_star));
}

bool ObjectMassageManger::testHeroSkillUp(int heroId) const {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(heroId);
    return std::ranges::any_of(std::array{1, 3, 4, 5, 6, 7}, [&](int slot) {
        const int skill = getHeroSkillID(hero.m_cardId, slot);
        if (skill == -1) return false;
        const int demand = tables().getConfigtab_skill_visual_effectDataST(skill).level_demand;
        // At hero level 30 a skill that demands level 10 can reach 30 - 10 + 1 = 21, so at 20 it
        // can still rise and at 21 it cannot. The arrays count from 0, the slots from 1.
        return hero.m_skillOpen[slot - 1] == 1 && hero.m_skillLevel[slot - 1] < hero.m_level - demand + 1;
    });
}

// --- equipment

bool ObjectMassageManger::testEquipCanQuUp(int equipId) const {
    const AccountEquip_ST piece = account().getEquipDataWithIntID(equipId);
    const auto row = tables().getConfigtab_equipbase_sysDataST(piece.configId);
    // Only worn pieces up to quality 7 qualify. A material text shorter than four characters
    // counts as no recipe.
    return piece.holderId >= 1 && piece.quality <= 7 && piece.level >= row.equip_advance_level_require &&
           account().getUserGold() >= row.equip_advance_gola_expend && row.equip_advance_material.size() >= 4 &&
           hasAll(row.equip_advance_material);
}

bool ObjectMassageManger::testEquipLvUp(int equipId) const {
    const AccountEquip_ST piece = account().getEquipDataWithIntID(equipId);
    const auto row = tables().getConfigtab_equipbase_sysDataST(piece.configId);
    // Two ceilings apply, the account's and the piece's own, and the lower one decides. The gold
    // has to cover just the next step.
    return piece.holderId >= 1 && piece.level < account().m_equipStrengthLimit && piece.level < row.equip_strength_level_max && canPayStep(piece.level);
}

std::vector<int> ObjectMassageManger::UpdateUnuseEquipl() {
    // testEquipCanChange compares with this stored list, so it has to be refreshed after equipment
    // is put on, taken off, gained or lost.
    m_unused.clear();
    const auto owned = account().getOwnerEquipVector();
    for (auto id = owned.rbegin(); id != owned.rend(); ++id)
        if (account().getItemDataWithIntID(*id).m_holderId < 1) m_unused.push_back(*id);
    return m_unused;
}

bool ObjectMassageManger::getEquipCanChangeWithID(int equipId, const std::vector<int>& candidates) const {
    const AccountEquip_ST piece = account().getEquipDataWithIntID(equipId);
    // The candidates are not checked for being unworn; that is up to the caller.
    return std::ranges::any_of(candidates, [&](int id) { return isBetter(account().getEquipDataWithIntID(id), piece); });
}

// --- anything at all

bool ObjectMassageManger::isHeroQuUp() const {
    return anyHero([this](int hero) { return testHeroCanQuUp(hero); });
}

bool ObjectMassageManger::isHeroCall() const {
    const auto all = account().getOwnerAndNotOwnerHeroVector();
    return std::any_of(all.rbegin(), all.rend(), [this](int id) {
        // Positive ids are owned heroes, for whom a star or a skill step is enough. Otherwise the
        // negated id is the card of a hero not owned yet, who needs the fragments for the card's
        // starting stars.
        if (id > 0) return testHeroCanStarUp(id) || testHeroSkillUp(id);
        const auto card = tables().getConfigtab_card_attribute_sysDataST(-id);
        const auto needs = rules::starNeeds(card);
        return needs.m_fragmentId > 0 && testItemCanGet(needs.m_fragmentId, needs.total(card.hero_star));
    });
}

bool ObjectMassageManger::isEquipQuUp() const {
    const auto owned = account().m_ownedHeroIds;
    for (const int hero : std::views::reverse(owned))
        for (const int worn : account().getHeroDataWithStringID(hero).m_equip) {
            if (worn < 1) continue;
            const AccountStageProp_ST piece = account().getItemDataWithIntID(worn);
            const auto row = rowOf(piece);
            // The same limits as in testEquipCanQuUp, turned around, so change both together. The
            // holder needs no test, because only worn pieces are walked here.
            if (piece.m_quality > 7 || piece.m_level < row.equip_advance_level_require ||
                account().getUserGold() < row.equip_advance_gola_expend) continue;
            if (row.equip_advance_material.size() < 4) return false;
            if (hasAll(row.equip_advance_material)) return true;
        }
    return false;
}

bool ObjectMassageManger::isEquipLvUp() const {
    return anyHero([this](int hero) {
        return std::ranges::any_of(account().getHeroDataWithStringID(hero).m_equip, [this](int worn) { return testEquipLvUp(worn); });
    });
}

bool ObjectMassageManger::isEquipCh() const {
    // Sorts the equipment itself instead of using m_unused, so the answer does not depend on an
    // earlier UpdateUnuseEquipl.
    std::vector<AccountEquip_ST> worn, spare;
    for (const int id : account().getOwnerEquipVector()) {
        const AccountEquip_ST piece = account().getEquipDataWithIntID(id);
        (piece.holderId < 1 ? spare : worn).push_back(piece);
    }
    return std::ranges::any_of(worn, [&](const auto& one) {
        return std::ranges::any_of(spare, [&](const auto& other) { return isBetter(other, one); });
    });
}

bool ObjectMassageManger::isMainTask() { return TaskManage::shareTaskManage()->isMainFinish(); }
bool ObjectMassageManger::isActiveTask() {
    const TaskManage& tasks = *TaskManage::shareTaskManage();
    // Either a finished daily task or a chest that is due is enough.
    return tasks.isDayFinish() || tasks.dueChest();
}
bool ObjectMassageManger::isActiveSuc() { return ActiveManage::shareActiveManage()->isFinish(); }
bool ObjectMassageManger::isSign() { return account().m_signState == 0; }
