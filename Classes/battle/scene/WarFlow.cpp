/*
 * Carries a battle from its first wave to the result. gameWarStart() begins the first wave through
 * nextWarStart(); from then on warSpriteDieCallBack() keeps the counts of the living, and the
 * first side to run out, or the clock, ends the wave. endWave() is the common part of both
 * endings: it locks the war and stops the countdown. After a win with waves left the survivors run
 * on to the next one, otherwise showResult() sends the result. Fallen units leave gaps in the side
 * vectors, so loops over those test for null.
 */
#include "battle/scene/WarScenceLayer.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "app/TimeUtil.h"
#include "battle/scene/Box2dWordManger.h"
#include "battle/scene/PlayerHand.h"
#include "battle/scene/WarScript.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillBullet.h"
#include "battle/units/skills/SkillShell.h"
#include "engine/sound.h"
#include "engine/stage.h"

#include <algorithm>

// --- Start

void WarScenceLayer::gameWarStart() {
    Music::play(m_bgMusic);
    auto& begin = make<Figure>("tx_zhandoukaishi");
    begin.position = {360, 768};
    add(begin, 2);
    begin.play("play");
    every(0.3f, &WarScenceLayer::warUpdataZoder);
    nextWarStart();
    // A side that is empty from the start would never report a death, and deaths are what ends a
    // wave before its time is up. After a second this check ends such a battle, unless it is
    // locked already.
    after(1, {"a team of nobody", [this] {
        if (m_isWarLocked) return;
        if (getOurHeroVectorNoSpace().empty()) gameWarEnd(false);
        else if (getEnemyHeroVectorNoSpace().empty()) gameWarEnd(true);
    }});
    m_script->onStart();
}

// Takes back what endWave() did, the lock and the stopped countdown. m_warTime is not refilled
// here, so the clock runs on from what it holds.
void WarScenceLayer::nextWarStart() {
    ++m_waveIndex;
    m_isWarLocked = false;
    heroStart();
    every(1, &WarScenceLayer::showTimeUpdate);
}

void WarScenceLayer::heroStart() {
    for (const auto& unit : allUnits()) unit->warStart();
}

// Who stands lower on the screen stands in front.
int WarScenceLayer::depthAt(Point place) { return int((1280 - place.y) / 10); }

void WarScenceLayer::warUpdataZoder() {
    for (const auto& unit : allUnits()) {
        if (!unit->isFighting()) continue;
        unit->z = depthAt(unit->position);
        if (!unit->m_isOurSide) unit->showWhoIsBehind();
    }
}

void WarScenceLayer::addWorldBossDamage(int damage) {
    m_worldBossDamage += damage;
    if (m_bossDamageText) m_bossDamageText->setText(m_worldBossDamage);
}

// --- Time

void WarScenceLayer::showWarTime() {
    at("Image_30").at("BitmapLabel_25").setText(TimeUtil::secendToString_M_S(m_warTime));
}

void WarScenceLayer::showTimeUpdate() {
    // 0 is still shown for a second; the call after it makes -1 and loses the battle.
    if (--m_warTime < 0) return loseByTime();
    showWarTime();
}

// Nobody has been beaten here, so units of both sides are put to a stand at once, where
// gameWarEnd() leaves the winners to update().
void WarScenceLayer::loseByTime() {
    for (const auto& unit : allUnits()) {
        unit->cleanUnusualState(false);
        unit->playStandActionWhenWarEnd();
    }
    endWave(false);
    Music::fadeOut(0.9f);
    after(1.8f, &WarScenceLayer::showResult);
}

// --- Death

void WarScenceLayer::warSpriteDieCallBack(const std::string&, Object* object) {
    BaseSprite& unit = *as<BaseSprite>(object);
    m_dieSprites.push_back(unit);
    // Summoned units leave before the script and the counts, so their death cannot end a wave
    // here.
    if (unit.m_isSummon) return removeSummonHero(unit);
    (unit.m_isOurSide ? m_ourHeros : m_enemyHeros)[size_t(unit.m_index)] = {};
    // The answer matters for our side alone: with false, neither the living nor the dead count
    // changes.
    const bool counts = m_script->onDeath(unit);
    if (unit.m_isOurSide) {
        m_ourAliveCount -= counts;
        m_ourDeadCount += counts;
    } else if (m_ourAliveCount > 0) {
        // Once our last hero has fallen, enemies that die later neither count nor drop boxes, and
        // the test below finds the loss first.
        --m_enemyAliveCount;
        if (m_warType == StageWar && m_checkpointType != WorldBossStage)
            enemyHeroDieShowBox(unit.position, unit.m_index);
    }
    if (m_ourAliveCount < 1) gameWarEnd(false);
    else if (m_enemyAliveCount == 0) gameWarEnd(true);
}

void WarScenceLayer::clearTargetForDie(int positionKey) {
    for (const auto& unit : allUnits())
        if (unit->isFighting() && unit->m_attackTarget && unit->m_attackTarget->m_positionKey == positionKey)
            unit->onEnemyDie("", nullptr);
}

void WarScenceLayer::removeDieSprite(BaseSprite* unit) {
    std::erase_if(m_dieSprites, [=](BaseSprite* one) { return one == unit; });
    unit->leave();
}

void WarScenceLayer::removeAllDieSprite() {
    for (BaseSprite* unit : std::exchange(m_dieSprites, {}))
        if (unit) unit->leave();
}

// What a monster of the campaign drops flies to the counter, one box after the other.
void WarScenceLayer::enemyHeroDieShowBox(Point place, int slot) {
    const Point counter = toLocal(at("Image_30_1").worldPosition()) - Point{50, 0};
    const float flight = place.distance(counter) / 700;
    float wait = 0;
    // The drops are kept under the slot number plus one. An item without a picture is skipped and
    // takes no time in the row.
    for (const SimpleItemData_ST& drop : m_room.m_drops[slot + 1]) {
        Button* const box = ImageUtil::getGoodImageWithId(drop.itemId, -1);
        if (!box) continue;
        box->position = place;
        box->scale = 0.2f;
        box->visible = false;
        box->touchable = false;
        add(box, 1300);
        box->run(
            delay(wait), show(), growTo(1, 0.3f), together(gatherSpeed(goTo(counter, flight), 2), growTo(0.2f, flight)),
            [this] { countBox(); }, leaveParent());
        wait += 0.5f;
    }
}
void WarScenceLayer::countBox() {
    Widget& frame = at("Image_30_1");
    frame.at("BitmapLabel_27").setText(++m_boxCount);
    frame.at("Image_24").run(growTo(1.2f, 0.1f), growTo(1, 0.1f));
}

// --- The end of a wave

void WarScenceLayer::gameWarEnd(bool win) {
    hideMaskLayer(false);
    endWave(win);
    Box2dWordManger::stopWorld();
    // A copy is walked, because removeWarBullet() erases from m_warBullets and a dying bullet may
    // call it; endWave() does the same with the areas.
    for (const auto bullets = m_warBullets; SkillBullet* bullet : bullets)
        if (bullet) bullet->spriteDieCallBack("", nullptr);
    // The return keeps the fading music, the slow motion and the result for the last wave.
    if (win && size_t(m_waveIndex) < m_waveBgNames.size()) return runToNextWave();

    every(0, &WarScenceLayer::update);
    Music::fadeOut(win ? 3 : 0.9f);
    Stage::setSpeed(win ? 0.2f : 1);
    if (win) after(0.6f, &WarScenceLayer::restoreTimeScale);
    else after(1.8f, &WarScenceLayer::showResult);
}

void WarScenceLayer::endWave(bool win) {
    m_hand->hideSelectMoveToFlog(nullptr);
    removeAllSummonHero();
    for (const auto areas = m_warShells; SkillShell* area : areas)
        if (area) area->spriteDieCallBack("", nullptr);
    m_isWarLocked = true;
    m_isWin = win;
    m_script->onWaveEnd(win);
    cancel(&WarScenceLayer::showTimeUpdate);
}

// The survivors run off the top of the screen and come in again from below.
void WarScenceLayer::runToNextWave() {
    m_auraOwners.clear();  // the next wave gathers them anew
    float longest = 0;
    for (BaseSprite* unit : getOurHeroVector()) {
        if (!unit) continue;
        unit->cleanUnusualState(true);
        unit->m_angerBar->addAngerWhenOver();
        const float speed = float(unit->m_warData.moveSpeed) * 2.5f;
        // From y 480 the way is 900; a moveSpeed of 100 becomes 250 and needs 3.6 seconds. A unit
        // without speed gets 0 seconds, which avoids dividing by zero.
        const float seconds = speed > 0 ? (1280 - unit->position.y + 100) / speed : 0;
        unit->run(goTo({unit->position.x, 1380}, seconds));
        unit->playRunActionWhenWarEnd();
        longest = std::max(longest, seconds);
    }
    // Waits for the slowest runner before the enemies of the next wave are set up.
    run(delay(0.1f), [this] { hideSkillBtnAnimation(); }, delay(longest), [this] { initWarEnemyData(); });
}

// --- The end of the battle

void WarScenceLayer::update() {  // units that are still busy end later
    m_isWin ? ourHeroEnd() : enemyHeroEnd();
}
static void endFight(const Units& side) {
    for (BaseSprite* unit : side)
        if (unit) unit->warEnd();
}
void WarScenceLayer::ourHeroEnd() { endFight(getOurHeroVector()); }
void WarScenceLayer::enemyHeroEnd() { endFight(getEnemyHeroVector()); }

void WarScenceLayer::restoreTimeScale() {
    Stage::setSpeed(1);
    Sound::play("sound/Battle_cheer.mp3");
    after(1.8f, &WarScenceLayer::showResult);
}

void WarScenceLayer::showResult() {
    ObserverManger::shareObserverManger()->registerCallBackEvent("sendWarResult", this, &WarScenceLayer::sendWarResult);
    sendWarResult();
}

void WarScenceLayer::scenceBackToMainCity() { QvCommon::LoadingScene(SceneMainCity, 0, 0, true); }

// --- The field

void WarScenceLayer::spriteMoveTo(BaseSprite& unit, Point point, Call<void()> done) {
    // At least 1, so a unit without speed does not divide by zero. A distance of 300 at speed 150
    // takes 2 seconds.
    const float speed = float(std::max(1, unit.m_warData.moveSpeed));
    unit.run(goTo(point, unit.position.distance(point) / speed), [done] { done(); });
}

void WarScenceLayer::playShockEffect() {
    // While a shock is running the picture is visible and further ones are dropped; hide() at the
    // end makes room for the next.
    if (m_shockBgSprite->visible) return;
    m_shockBgSprite->scale = 1;
    m_shockBgSprite->visible = true;
    m_shockBgSprite->run(times(2, growTo(0.97f, 0.07f), growTo(1, 0.07f)), hide());
}

template <class Kind> static void removeFrom(std::vector<Link<Kind>>& list, Kind* one) {
    // The entry goes before the object leaves, and the object leaves even if the list does not
    // hold it.
    const auto found = std::ranges::find(list, one, &Link<Kind>::get);
    if (found != list.end()) list.erase(found);
    one->leave();
}
void WarScenceLayer::addWarBullet(SkillBullet* bullet) { m_warBullets.push_back(bullet); }
void WarScenceLayer::removeWarBullet(SkillBullet* bullet) { removeFrom(m_warBullets, bullet); }
void WarScenceLayer::addWarShell(SkillShell* area) { m_warShells.push_back(area); }
void WarScenceLayer::removeWarShell(SkillShell* area) { removeFrom(m_warShells, area); }
void WarScenceLayer::addWarSkillArm(Figure* figure) { m_warSkillArms.push_back(figure); }
void WarScenceLayer::removeWarSkillArm(Figure* figure) { removeFrom(m_warSkillArms, figure); }
