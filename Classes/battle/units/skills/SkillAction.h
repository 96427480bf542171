#pragma once

#include "battle/scene/WarScenceLayer.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillBullet.h"
#include "battle/units/skills/SkillShell.h"
#include "state/Shorthand.h"

// Where a picture lies among the things of the battlefield.
enum FieldLayer { OnGround = 2, AboveAll = 128 };

// A figure that a skill plays on the battlefield.
struct FieldPicture {
    std::string name;
    Point place;
    int z = AboveAll;
    float rotation = 0;
    bool mirrored = false;
    std::string movement = "play";
    std::function<bool()> stays = {};  // asked at the end of its movement; none: it fades out
};

// One skill of one unit, for the whole battle. A child node of its unit: it ends with it, and `paused` stops its
// timers.
//
// A cast takes three steps: choose the targets, reach them, land the effects. Whom a skill aims at and how it reaches
// them is a row in SkillRules.cpp; its effects are in the tables.
class SkillAction : public Node {
public:
    static SkillAction* createWithID(int skillId);
    void setSkillData(BaseSprite* caster, WarScenceLayer* layer, int skillLevel);
    void runSkill(BaseSprite* target);

    void removeAllArm();          // ends whatever is under way
    virtual void removeExtras();  // what only an undisturbed caster keeps up: flames, shadows, lightning
    void pauseSkill(bool pause);  // its timers and extras

    BaseSprite& caster() const { return *m_caster; }
    BaseSprite* target() const { return m_target; }  // of the caster, when it cast
    const tab_skill_visual_effectDataStruct& data() const { return m_data; }

protected:
    // How the skill reaches its targets. As it stands: by bullets where its row has a flight, else by hit pictures.
    virtual void deliver(const Units& targets);

    // What scripts are made of. `landed`, `struck` and `ended` are their next steps, and are dropped with the skill.
    void strike(const Units& targets);                         // hit pictures for all, then the caster's own effects
    void land(const Units& targets, Point place);              // effects for all, then the caster's own; no pictures
    void hitEach(const Units& targets);                        // hit pictures, and nothing for the caster
    void playHitedSkillAction(BaseSprite* unit);               // one hit picture; the effects land when it strikes
    void playSkillEffect(BaseSprite* unit, Point place = {});  // the effects, now
    void createBullet(BaseSprite* target, std::function<void(BaseSprite*)> landed = {}, Aim aim = Aim::Middle,
                      Point start = {});
    void createShell(const SkillArea& area, std::function<void(Point)> landed = {});
    void playOnField(const FieldPicture& picture, std::function<void(Figure&)> struck = {},
                     std::function<void()> ended = {});
    void removeSkillArm(Figure& figure);  // a figure on the field, before its end
    void playShockEffect();               // shakes the field, where the row asks for it

    int m_skillLevel = 0;
    int m_damageSum = 0;                              // of the cast, for effects that live on it
    std::vector<int> m_targetEffects, m_selfEffects;  // in order of landing
    std::vector<Link<Node>> m_extras;
    Link<Figure> m_lastHit;  // its latest hit picture
    Link<WarScenceLayer> m_layer;
    Point launchPoint() const;

private:
    void landOn(BaseSprite& unit, const std::vector<int>& effects, Point place);
    Point launchPoint(bool mirrored) const;

    Link<BaseSprite> m_caster, m_target;
    tab_skill_visual_effectDataStruct m_data;
    std::vector<Link<Figure>> m_skillArms;  // on the field
};
