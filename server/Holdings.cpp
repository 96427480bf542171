/*
 * Changes what an account owns, directly in the Account it was given. give sorts a gift by item id
 * and table row into pieces, cards, balances, energy or stacks, and put notes the outcome in the
 * list for the reply. pay and take check before they change anything, so a refusal leaves the
 * holdings as they were. Experience, energy and skills follow limits from the level, card and
 * skill tables.
 */
#include "server/Holdings.h"

#include <algorithm>

namespace server {

namespace {

constexpr int firstPiece = 1000001;

// Without inTurn an entry with the same id and tid is overwritten, which suits totals; with it
// each call adds an entry. A null list means that nobody needs to be told.
void put(Items* list, int id, int tid, int num, bool inTurn) {
    if (!list) return;
    Cmd::Item* entry = nullptr;
    for (Cmd::Item& one : *list)
        if (!inTurn && one.id() == id && one.tid() == tid) entry = &one;
    if (!entry) entry = list->Add();
    entry->set_id(id);
    entry->set_tid(tid);
    entry->set_num(num);
    entry->set_level(1);
}

}  // namespace

int skillOf(const tab_card_attribute_sysDataStruct& card, int place) {
    const int skills[] = {card.hero_skill_id1, card.hero_skill_id3, card.hero_skill_id4, card.hero_skill_id5,
                          card.hero_skill_id6, card.hero_skill_id7};
    // The caller keeps place within 0 to 5; it is not checked here.
    return skills[place];
}

int Holdings::balance(int kind) const { return kind < m_account.balances_size() ? m_account.balances(kind) : 0; }

void Holdings::earn(int kind, int amount) {
    while (m_account.balances_size() <= kind) m_account.add_balances(0);
    // Added in 64 bits, so the sum cannot overflow before it is clamped: 1,999,999,990 plus 50
    // ends at 2,000,000,000.
    const int64_t sum = int64_t(m_account.balances(kind)) + amount;
    m_account.set_balances(kind, int(std::clamp<int64_t>(sum, 0, 2'000'000'000)));
}

void Holdings::pay(int kind, int amount) {
    require(balance(kind) >= amount, kind == Gold ? NoGold : kind == Diamonds ? NoDiamonds : NoBalance);
    // Goes through earn with the sign turned; the check above makes sure the clamp at 0 swallows
    // nothing.
    earn(kind, -amount);
    if (kind == Diamonds) m_account.set_diamonds_spent(m_account.diamonds_spent() + amount);
}

int Holdings::stack(int item) const {
    const auto found = m_account.items().find(item);
    return found == m_account.items().end() ? 0 : found->second;
}

int Holdings::told(int item, int gained) const {
    const int sort = tables().getConfigtab_item_base_sysDataST(item).item_sub_item, kind = rules::balanceOf(sort);
    if (item >= rules::firstEquipment || sort == rules::HeroCard || sort == rules::EnergyItem) return gained;
    return kind >= 0 ? balance(kind) : stack(item);
}

void Holdings::take(int item, int count, Items* list, int status) {
    const int left = stack(item) - count;
    require(left >= 0, status);
    // An emptied stack is removed, not kept at 0, but the list still tells the client that 0 are
    // left.
    if (left > 0) (*m_account.mutable_items())[item] = left;
    else m_account.mutable_items()->erase(item);
    put(list, item, item, left, false);
}

void Holdings::give(int item, int count, Items* list, bool inTurn) {
    if (count <= 0) return;
    // Equipment is known by its id alone, before the item table is asked.
    if (item >= rules::firstEquipment) {
        for (int i = 0; i < count; ++i) {
            Piece& piece = *m_account.add_pieces();
            // Piece ids start at 1000001. The counter only moves forward here, so the id of a
            // piece that is gone does not come back.
            piece.set_id(std::max(m_account.next_piece(), firstPiece));
            m_account.set_next_piece(piece.id() + 1);
            piece.set_tid(item);
            piece.set_level(1);
            put(list, piece.id(), item, 1, true);
        }
        return;
    }
    const auto row = tables().getConfigtab_item_base_sysDataST(item);
    if (row.item_sub_item == rules::HeroCard) {
        // Each card is kept and listed by itself; no hero is made here.
        for (int i = 0; i < count; ++i) {
            m_account.add_cards(item);
            put(list, item, item, 1, true);
        }
        return;
    }
    const bool isEnergy = row.item_sub_item == rules::EnergyItem;
    if (const int kind = rules::balanceOf(row.item_sub_item); kind >= 0) earn(kind, count);
    else if (isEnergy) m_account.set_energy(m_account.energy() + count);
    else (*m_account.mutable_items())[item] = stack(item) + count;
    // Comes after the change because told reads the new total. With 50 gold, two gifts of 100
    // leave one entry of 250, or with inTurn entries of 150 and 250. Energy is told as the amount
    // gained, so it gets an entry each time; overwriting would lose the earlier gift.
    put(list, item, item, told(item, count), inTurn || isEnergy);
}

void Holdings::give(const std::vector<rules::Pair>& rewards, Items* list) {
    for (const auto& [item, count] : rewards) give(item, count, list);
}

bool Holdings::isMoney(int item) { return rules::balanceOf(tables().getConfigtab_item_base_sysDataST(item).item_sub_item) >= 0; }

int Holdings::itemFor(rules::ItemSort money) {
    const auto items = tables().item_base_sys.ids();
    const auto found = std::ranges::find_if(items, [&](int item) { return tables().getConfigtab_item_base_sysDataST(item).item_sub_item == money; });
    return found == items.end() ? 0 : *found;
}

Piece& Holdings::piece(int id) {
    for (Piece& one : *m_account.mutable_pieces())
        if (one.id() == id) return one;
    throw Refusal{NotYours};
}

void Holdings::show(const Piece& piece, Items* list, int wearer) {
    Cmd::Item& item = *list->Add();
    item.set_id(piece.id());
    item.set_tid(piece.tid());
    item.set_num(1);
    item.set_level(piece.level());
    item.set_htid(wearer);
}

Cmd::Hero* Holdings::findHero(int id) {
    for (Cmd::Hero& one : *m_account.mutable_heroes())
        if (one.id() == id) return &one;
    return nullptr;
}

Cmd::Hero& Holdings::hero(int id) {
    Cmd::Hero* found = findHero(id);
    require(found, NotYours);
    return *found;
}

Cmd::Hero& Holdings::addHero(int card) {
    const auto row = tables().getConfigtab_card_attribute_sysDataST(card);
    // The card number becomes the hero's id, so an account can have only one hero of each card.
    require(row.id == card && !findHero(card), Malformed);
    Cmd::Hero& hero = *m_account.add_heroes();
    hero.set_id(card);
    hero.set_tid(card);
    hero.set_level(std::max(1, row.hero_level));
    hero.set_exptub(0);
    hero.set_advlv(row.hero_star);
    hero.set_qualv(row.hero_quality);
    openSkills(hero);
    return hero;
}

void Holdings::openSkills(Cmd::Hero& hero) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.tid());
    // May be called again after the quality has risen: missing places are added, and only skills
    // at level 0 are opened, so higher levels stay.
    for (int place = 0; place < 6; ++place) {
        if (hero.list_size() <= place) hero.add_list()->set_level(0);
        Cmd::SkillInfo& skill = *hero.mutable_list(place);
        skill.set_tid(skillOf(card, place));
        skill.set_index(place);
        const auto row = tables().getConfigtab_skill_visual_effectDataST(skill.tid());
        // The first skill is open from the start; the others need a row in the table and the
        // quality it asks for.
        const bool open = place == 0 || (row.id > 0 && hero.qualv() >= row.quality_demand);
        if (skill.level() == 0 && open) skill.set_level(1);
    }
}

void Holdings::gainExperience(int amount) {
    int experience = m_account.experience() + amount;
    // One gain can pass several levels. If the levels need 100 and 200, then 350 experience passes
    // both and leaves 50 towards the third.
    for (;;) {
        const auto row = level();
        if (row.exp_upgrade <= 0 || experience < row.exp_upgrade) break;
        // Without a row for the next level the player stays, and the experience goes on adding up.
        if (rules::levelRow(m_account.level() + 1).id < 0) break;
        experience -= row.exp_upgrade;
        m_account.set_level(m_account.level() + 1);
        // The reward comes from the row of the level just left, which was read before the level
        // rose.
        m_account.set_energy(m_account.energy() + row.power_reward);
    }
    m_account.set_experience(experience);
}

void Holdings::gainExperience(Cmd::Hero& hero, int amount) {
    // The player's level limits how far heroes can rise.
    const int limit = level().hero_level_limit;
    int experience = hero.exptub() + amount, need = 0;
    while ((need = rules::levelRow(hero.level()).hero_up_grade) > 0 && experience >= need &&
           hero.level() < limit) {
        experience -= need;
        hero.set_level(hero.level() + 1);
    }
    // At the limit a hero stops one point short of the next level: with 100 needed, 500 becomes
    // 99. If the table asks for nothing more, the experience is kept whole.
    hero.set_exptub(hero.level() >= limit && need > 0 ? std::min(experience, need - 1) : experience);
}

void Holdings::tickEnergy(int64_t now) {
    const rules::Energy energy = rules::grown({m_account.energy(), m_account.energy_time()}, level().energy_limit, now);
    m_account.set_energy(energy.amount);
    // Stored with the amount, because the next tick counts from both.
    m_account.set_energy_time(energy.since);
}

Cmd::ResetArena_Response payReset(Holdings& own, int price, int resets, int count) {
    // Paying first lets a refusal end it before there is a reply, and makes the final balance
    // below the one after payment.
    own.pay(Diamonds, price);
    Cmd::ResetArena_Response reply;
    reply.set_token(price);
    reply.set_finaltoken(own.balance(Diamonds));
    reply.set_count(count);
    reply.set_buycount(resets);
    return reply;
}

}  // namespace server
