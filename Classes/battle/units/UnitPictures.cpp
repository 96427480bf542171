/*
 * Hangs figures on a unit and keeps links to them, so that pause reaches them all. playBuff builds
 * on hang and keeps one slot for the head and one for the body, which a timer on the unit empties
 * again.
 */
#include "battle/units/UnitPictures.h"

#include "app/TimeUtil.h"
#include "battle/units/BaseSprite.h"

void UnitPictures::add(Figure& picture) {
    // Links whose figure is gone read as null; sweeping them out here keeps the list from growing
    // through a battle.
    std::erase_if(m_all, [](Figure* shown) { return !shown; });
    m_all.push_back(picture);
}

Figure* UnitPictures::hang(const std::string& name, Point place) {
    if (name.size() < 3) return nullptr;
    auto& figure = make<Figure>(name);
    figure.scale = {m_unit.isMirrored() ? -m_unit.m_scale : m_unit.m_scale, m_unit.m_scale};
    figure.position = place;
    m_unit.add(figure);
    figure.play("play");
    add(figure);
    return &figure;
}

void UnitPictures::pause(bool pause) {
    for (Figure* picture : m_all)
        if (picture) picture->paused = pause;
}

Figure* UnitPictures::playBuff(const tab_skill_effectDataStruct& effect, float seconds) {
    const std::string& name = effect.specil_effect_resource;
    const bool onHead = effect.skill_buff_position != 0;
    Buff& buff = onHead ? m_onHead : m_onBody;
    const int64_t now = TimeUtil::getCurrentTime();
    // While the slot still has its picture, the same name asked for 30 ms later is refused; after
    // 60 ms it is hung afresh.
    if (name.size() < 3 || (buff.picture && name == m_lastBuffName && now - m_lastBuffTime < 50)) return nullptr;
    m_lastBuffName = name;
    m_lastBuffTime = now;
    remove(buff);
    buff.picture = hang(name, onHead ? m_unit.m_headPoint + Point{0, 35} : m_unit.m_armature->position);
    m_unit.after(seconds, {buff.timer, [this, &buff] { remove(buff); }});
    return buff.picture;
}
// The timer goes first, or the one of an earlier picture would take away its successor in the
// slot.
void UnitPictures::remove(Buff& buff) {
    m_unit.cancel(buff.timer);
    if (buff.picture) buff.picture->leave();
    buff.picture = {};
}

void UnitPictures::mirrorBuffs(bool mirrored) {
    for (const Buff* buff : {&m_onHead, &m_onBody})
        if (buff->picture) buff->picture->scale.x = mirrored ? -m_unit.m_scale : m_unit.m_scale;
}
