/*
 * Puts the units of both sides on the field and keeps the two lists right as waves and summons
 * come and go. Cards come from monster texts, opponents' seats or the player's line-up; enterSide
 * then places each unit, appends it to its side and listens for its death. The first five entries
 * of a side stand for the starting places, with empty links for gaps, and summons follow behind. A
 * unit's position in the list must match its m_index, so removal empties an entry and does not
 * close the gap.
 */
#include "battle/scene/WarScenceLayer.h"

#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"
#include "config/StrSplit.h"

#include <algorithm>

// Below the screen and above it, by place.
constexpr Point ourStart[] = {{220, -70}, {500, -70}, {360, -230}, {160, -370}, {560, -370}};
// This is ourStart turned half round about (360, 640): x becomes 720 - x and y becomes 1280 - y,
// so {220, -70} faces {500, 1350}.
constexpr Point enemyStart[] = {{500, 1350}, {220, 1350}, {360, 1510}, {560, 1650}, {160, 1650}};
constexpr Point largeBossStart{360, 1600};

// --- Who is there

static Units fighting(const Units& side) {
    // A unit that an effect holds out of the field is left out too, as m_isDie is set for that
    // time. Gaps are dropped, so a position in the result is no m_index.
    Units units;
    for (BaseSprite* unit : side)
        if (unit && unit->isFighting()) units.push_back(unit);
    return units;
}
Units WarScenceLayer::getOurHeroVectorNoSpace() const { return fighting(m_ourHeros); }
Units WarScenceLayer::getEnemyHeroVectorNoSpace() const { return fighting(m_enemyHeros); }

std::vector<Hold<BaseSprite>> WarScenceLayer::allUnits() const {
    std::vector<Hold<BaseSprite>> units;
    for (const Units* side : {&m_ourHeros, &m_enemyHeros})
        for (BaseSprite* unit : *side)
            if (unit) units.push_back(unit);
    return units;
}

// Appends, so the unit must have been created with an index equal to the present size of its side.
void WarScenceLayer::enterSide(BaseSprite& unit, Point place) {
    unit.position = place;
    add(unit);
    (unit.m_isOurSide ? m_ourHeros : m_enemyHeros).push_back(unit);
    unit.registerBloodEmptyEventListen(this, &WarScenceLayer::warSpriteDieCallBack);
}

// --- Monsters

// "card,boss,quality,star,level,place,scale;..." for up to five places. What is incomplete is left out.
template <class Take> static void eachMonster(const std::string& text, size_t fields, Take take) {
    std::vector<std::string> entries;
    StrSplit::split(text, ";", entries);
    for (const std::string& entry : entries) {
        std::vector<std::string> numbers;
        StrSplit::split(entry, ",", numbers);
        // Beyond the required fields, a missing number reads as 0 and a missing scale as 1.
        if (numbers.size() < fields) continue;
        const auto number = [&](size_t i) { return i < numbers.size() ? std::atoi(numbers[i].c_str()) : 0; };
        const float scale = numbers.size() > 6 ? std::strtof(numbers[6].c_str(), nullptr) : 1;
        take(CheckPoint_monsters_struct{number(0), number(1), number(2), number(3), number(4), number(5), scale});
    }
}
static void setEnamyDataWithSplitString(const std::string& text, CheckPoint_monsters_struct (&monsters)[5]) {
    // cardId 0 is what marks a place as empty; the other fields may still hold old values.
    for (CheckPoint_monsters_struct& monster : monsters) monster.cardId = 0;
    // Places count from 1, so place 3 fills monsters[2]. Other places than 1 to 5 are dropped, and
    // of two entries for one place the later wins.
    eachMonster(text, 7, [&](const CheckPoint_monsters_struct& monster) {
        if (monster.position >= 1 && monster.position <= 5) monsters[monster.position - 1] = monster;
    });
}

int WarScenceLayer::get_boos_id() const {
    const std::string* const waves[] = {&m_checkpointData.checkpoint_monsters, &m_checkpointData.checkpoint_monsters2,
                                        &m_checkpointData.checkpoint_monsters3};
    // The last wave is the last one with a background: {"a", "b", ""} gives 2 and so
    // checkpoint_monsters2. An empty list gives 0, which std::max lifts to the first wave.
    size_t last = m_waveBgNames.size();
    while (last > 1 && m_waveBgNames[last - 1].empty()) --last;
    int boss = 1002;
    // Card and boss mark are enough here, so shorter entries count as well. Of several bosses the
    // last one listed is returned.
    eachMonster(*waves[std::max<size_t>(last, 1) - 1], 2, [&](const CheckPoint_monsters_struct& monster) {
        if (monster.isBoss == 1) boss = monster.cardId;
    });
    return boss;
}

void WarScenceLayer::initEnemyHero(const std::string& monsters) {
    setEnamyDataWithSplitString(monsters, m_monsters);
    m_enemyAliveCount = 0;
    m_isBossFromTop = false;
    for (int i = 0; i < 5; ++i) {
        if (!m_monsters[i].cardId) {
            // Holds the place, so that the units after it land at their own index.
            m_enemyHeros.emplace_back();
            continue;
        }
        BaseSprite& unit = *BaseSprite::createWithID(m_monsters[i].cardId, this, false, i, m_monsters[i]);
        const bool isLarge = unit.m_resId == LargeBoss;
        m_isBossFromTop |= isLarge;
        enterSide(unit, isLarge ? largeBossStart : enemyStart[i]);
        ++m_enemyAliveCount;
        // A boss gets its aura in any case, but the large blood bar needs blood_bar_is.
        if (m_monsters[i].isBoss != 1) continue;
        unit.initSpecialResouce();
        if (!m_checkpointData.blood_bar_is) continue;
        at("Image_61").visible = true;
        unit.setBossBloodSliderUI(&at("ProgressBar_65"));
    }
}
void WarScenceLayer::takeRoom() { m_room = account().getCopyRoomDataWithIndex(m_waveIndex); }

// --- Opponents with heroes

void WarScenceLayer::initOpponents(const int* seats) {
    for (int i = 0; i < 5; ++i) {
        if (!seats[i]) {
            m_enemyHeros.emplace_back();
            continue;
        }
        enterSide(*BaseSprite::createWithID(seats[i], this, false, i), enemyStart[i]);
        ++m_enemyAliveCount;
    }
}
void WarScenceLayer::initPvpHero() {
    const auto& opponents = account().m_arenaOpponents;
    // m_mapID serves as an index into the arena list; out of range, m_opponent stays as it was and
    // its seats are used.
    if (m_mapID >= 0 && size_t(m_mapID) < opponents.size()) m_opponent = opponents[size_t(m_mapID)];
    initOpponents(m_opponent.m_seats);
}
void WarScenceLayer::initPrisonHero() { initOpponents(account().getPrisonEnterData().m_seats); }

// --- The player's side

std::vector<int> WarScenceLayer::chosenLineup() const {
    std::vector<int> cards;
    if (m_warType == StoryWar) {
        CheckPoint_monsters_struct heroes[5];
        setEnamyDataWithSplitString(tables().getConfigtab_pupilguide_combat_dartaDataST(m_mapID).role_data, heroes);
        for (const CheckPoint_monsters_struct& hero : heroes) cards.push_back(hero.cardId);
        return cards;
    }
    for (const std::string& hero : m_warType == StageWar ? LineUpData::chosenHeroes(m_team) : account().getFightLineupVector())
        cards.push_back(std::atoi(hero.c_str()));
    // Fills a short line-up with 0, an empty place, and cuts a longer one to the five entries of
    // ourStart.
    cards.resize(5);
    return cards;
}

void WarScenceLayer::initSpriteHero() {
    m_ourHeroIds = chosenLineup();
    if (m_warType == StageWar) refreshTeam();
    initOurHero(m_ourHeroIds);
}
void WarScenceLayer::initThroneHero() {
    const ThroneEnterData_ST team = account().getThroneEnterData();
    initOurHero({std::begin(team.m_seats), std::end(team.m_seats)});
}

// The main team is the city's line-up as it is saved now, whichever one fights here.
void WarScenceLayer::refreshTeam() {
    const Cmd::Team team = teamMessage(LineUpData::chosenHeroes(LineUpMode::MainTeam));
    log("CP_REFRESH_TEAM: %s ", team.DebugString());
    ClientSocketManger::sharedClientSocketManger()->send(team.SerializeAsString(), client_protocol::CP_REFRESH_TEAM);
}

void WarScenceLayer::initOurHero(const std::vector<int>& cards) {
    for (int i = 0; i < int(cards.size()); ++i) {
        const int card = cards[size_t(i)];
        if (!card) {
            m_ourHeros.emplace_back();
            continue;
        }
        BaseSprite& unit = m_warType == StoryWar ? *BaseSprite::createWithID(card, this, true, i, m_monsters[i])
                                                 : *BaseSprite::createWithID(card, this, true, i);
        enterSide(unit, ourStart[i]);
        addHeroCard(unit);
        ++m_ourAliveCount;
    }
    // Each card takes 116 and the row is centred on x 360: three cards start at 186, 302 and 418.
    // Empty places have no card and leave no hole.
    const int count = m_heroCards.count();  // in the middle: five fill the narrowest view
    for (int i = 0; i < count; ++i) m_heroCards[i].position = {float(360 - 58 * count + 116 * i), -2};
}

void WarScenceLayer::addHeroCard(BaseSprite& unit) {
    Widget& card = m_heroCards.addTo(*m_warUI);
    Button& button = card.at<Button>("Button_tx");
    button.touchable = false;
    button.at("Label_16").setText("LV%d", unit.isScripted() ? 99 : unit.m_heroData.m_level);
    unit.m_skillButtonStars = card;
    unit.m_skillButtonFrame = button.at("Image_234");
    unit.setMagic01Button(&button);
    unit.setBloodSliderUI(&card.at("ProgressBar_23_0"));
    unit.setAngerSliderUI(&card.at("ProgressBar_23"));
}

// --- The next wave

void WarScenceLayer::replaceEnemies(const std::string& monsters) {
    cancel(&WarScenceLayer::update);
    removeAllDieSprite();
    Box2dWordManger::destroyInstance();
    // The side is emptied before its units leave, so the loop walks a list of its own whatever
    // leave() sets off, and initEnemyHero fills the side from index 0 again.
    for (BaseSprite* unit : std::exchange(m_enemyHeros, {}))
        if (unit) unit->leave();
    initEnemyHero(monsters);
}

void WarScenceLayer::initWarEnemyData() {
    // m_waveIndex must already be that of the new wave: 1 takes the second list of monsters, other
    // values the third.
    replaceEnemies(m_waveIndex == 1 ? m_checkpointData.checkpoint_monsters2 : m_checkpointData.checkpoint_monsters3);
    showBackground(size_t(m_waveIndex));
    if (m_checkpointType != WorldBossStage) takeRoom();
    m_ourAliveCount = 0;
    for (size_t i = 0; i < m_ourHeros.size(); ++i) {
        BaseSprite* const unit = m_ourHeros[i];
        if (!unit) continue;
        if (i >= 5) {  // a summon that has outlived its wave
            unit->leave();
            continue;
        }
        unit->position = ourStart[i];
        ++m_ourAliveCount;
    }
    // Comes after the loop, which needs the entries of the summons to make them leave. The next
    // summon gets index 5 again.
    m_ourHeros.resize(5);
    nextWarStart();
}

// --- The summoned

static std::string lifeTimer(const BaseSprite& unit) {
    // The first character keeps the sides apart: index 5 gives "15" for an own summon and "35" for
    // an enemy one.
    return (unit.m_isOurSide ? "1" : "3") + std::to_string(unit.m_index);
}
void WarScenceLayer::initSummonHero(int cardId, bool isOurSide, float lifeTime, int attributeKind, int value, int hp,
                                    Point position, int level) {
    const int index = int((isOurSide ? m_ourHeros : m_enemyHeros).size());
    BaseSprite& unit = *BaseSprite::createWithID(cardId, this, isOurSide, index, true, attributeKind, value, hp, level);
    if (unit.m_resId == StaysDark && unit.m_armature) unit.m_armature->colour = {64, 64, 64};
    enterSide(unit, position);
    unit.warStart();
    const std::string key = lifeTimer(unit);
    // The summon may be gone before its time is up, hence the check of the link.
    after(lifeTime, {std::string_view(key), [unit = Link(unit)] { if (unit) unit->warBloodEmpty(); }});
}
void WarScenceLayer::removeSummonHero(const BaseSprite& unit) {
    cancel(std::string_view(lifeTimer(unit)));
    // The entry is emptied, not erased, which would shift later summons away from their m_index.
    // The index is checked because a new wave may have shortened the side.
    Units& side = unit.m_isOurSide ? m_ourHeros : m_enemyHeros;
    if (size_t(unit.m_index) < side.size()) side[size_t(unit.m_index)] = {};
}
// Walks the copy from allUnits, since deaths may change the sides, and asks isFighting only when a
// unit's turn comes.
void WarScenceLayer::removeAllSummonHero() {
    for (const auto& unit : allUnits())
        if (unit->m_isSummon && unit->isFighting()) unit->warBloodEmpty();
}
