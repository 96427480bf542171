// How every skill is cast. To find one, search for its id. A skill that is not listed reaches nobody but its caster.
//
// A plain skill reaches its targets by bullets or hit pictures, as its row in the tables says. A burst fires so many
// shots, so many seconds apart. A script has a course of its own: a class in scripts/.
#include "battle/units/skills/SkillRules.h"

#include "battle/units/skills/scripts/Bursts.h"
#include "battle/units/skills/scripts/Caster.h"
#include "battle/units/skills/scripts/Field.h"

#include <unordered_map>

namespace {

// Makes a new node at each call, because a skill belongs to one unit and keeps the state of its
// casts. The class must derive from SkillAction and be made without arguments.
template <class Script> SkillAction& script() { return make<Script>(); }
// The base class as it is: its deliver picks bullets or hit pictures by track_id.
SkillAction& plain() { return make<SkillAction>(); }
std::function<SkillAction&()> burst(int shots, float interval) {
    // Shots and interval are captured by value, since the row calls this long after burst has
    // returned. The row for 201013 thus keeps 9 and 0.1 for each Burst that it makes.
    return [=]() -> SkillAction& { return make<Burst>(shots, interval); };
}

// createWithID uses a row's last entry to make the skill, and runSkill its middle one to find the
// targets. An id may stand in one row only: the index below keeps the last row that names it. Some
// ids, such as 201022 and 201502, have further rules under a name in Specials.h. The table is
// filled while the program starts, so no global of another source file may call skillRule in its
// initialiser; the index could be built from unfinished rows and would stay that way.
const SkillRule rows[] = {
    // skills, whom they aim at (Targets.h), what they are
    {{200001, 200002, 200003, 200004, 200005, 200006, 200008, 200009, 200010, 200011, 200012, 200013, 200014,
      200015, 200016, 200017, 200018, 200019, 200020, 200022, 200023, 200024, 200025, 200026, 200027, 200028,
      200029, 200501, 200502, 200503, 200504, 200505, 200506, 200508, 200509, 200511, 200512, 200513, 200514,
      200515, 200516, 200517, 200530, 200703, 201002, 201003, 201005, 201010, 201011, 201012, 201015, 201016,
      201018, 201020, 201501, 201503, 201504, 201505, 201506, 201507, 201508, 201509, 201511, 201513, 201515,
      201516, 201531, 201703, 202001, 202006, 202009, 202012, 202014, 202015, 202016, 202018, 202020, 202022,
      202026, 202506, 202530, 203002, 203003, 203006, 203009, 203011, 203012, 203014, 203016, 203019, 203020,
      203023, 203025, 203026, 203028, 203507, 206029, 206804, 206805, 207013, 207029, 209003},
     rowNearest, plain},
    {{201001, 201512, 202002, 202005, 202008, 203008},
     rowRandom, plain},
    {{200030}, rowNearest, script<Lightning>},
    {{200507}, rowRandomCount, burst(5, 0.3f)},
    {{200531}, rowNearest, script<BulletsAtFeet>},
    {{201004}, nobody, script<FallingRocks>},
    {{201006}, ahead(288, 432), plain},
    {{201008}, anyone, script<BandAtTarget>},
    {{201009}, nobody, script<WaveFromEdge>},
    {{201013}, rowNearest, burst(9, 0.1f)},
    {{201014}, ahead(432, 432), script<SumOfDamage>},
    {{201017}, nobody, script<BurstAtCaster>},
    {{201019}, anyone, script<Sweep>},
    {{201022}, nobody, script<Dash>},
    {{201023}, anyone, script<TwoWaves>},
    {{201024}, nearest, script<BlowAtTarget>},
    {{201025, 202030}, anyone, script<AtOne>},
    {{201026}, bandAtFeet, plain},
    {{201027}, rowNearest, script<Explosions>},
    {{201028}, nobody, script<BandAtCaster>},
    {{201029}, rowRandom, burst(6, 0.2f)},
    {{201030}, rowNearest, script<BlowAtMidfield>},
    {{201502}, bandAtFeetPlain, plain},
    {{201514}, rowRandomCount, burst(5, 0.2f)},
    {{201517}, nobody, script<Bombardment>},
    {{201530}, nobody, script<FourFromTheSky>},
    {{202003, 202004, 202011, 203015}, weakest, plain},
    {{202010}, rowRandom, burst(3, 0.1f)},
    {{202013}, nobody, script<StandingTraps>},
    {{202017}, farthest, plain},
    {{202019}, rowRandomCount, burst(3, 0.2f)},
    {{202023}, weakest, script<BlowAtWeakest>},
    {{202024}, nearest, plain},
    {{202025}, rowNearest, script<LastingHit>},
    {{202027}, anyone, script<ThrownArea>},
    {{202028}, rowNearest, script<BlinkCombo>},
    {{202029}, anyone, script<SplashingBullet>},
    {{202507}, anyOpponent, script<PlaceNearAnyone>},
    {{202531}, nobody, script<TwoFromTheSky>},
    {{203001}, rowNearest, burst(3, 0.1f)},
    {{203004}, rowRandom, script<Flames>},
    {{203005}, nobody, script<Fan>},
    {{203010, 203013, 203029}, rowNearest, script<Summoning>},
    {{203017}, bandAtMiddle, plain},
    {{203018}, anyHindered, plain},
    {{203022}, farthestOpponent, script<PlaceNearFarthest>},
    {{203024}, nearest, script<BlowOnTarget>},
    {{203027}, anyone, script<SnappingTrap>},
    {{203030}, nearest, script<BurstingBullet>},
};

}  // namespace

// There is an answer for every id, so callers use the row without a check. The reference points to
// static data and may be kept.
const SkillRule& skillRule(int skillId) {
    // With nobody to aim at, a skill without a flight still goes through strike, which lands its
    // own effects on the caster. runSkill gets that far only if the skill has target effects too.
    static const SkillRule unlisted{{}, nobody, plain};
    // Built at the first call and kept, which saves a walk through the rows at each cast. It holds
    // pointers into `rows`, which is constant and does not move.
    static const auto byId = [] {
        std::unordered_map<int, const SkillRule*> found;
        for (const SkillRule& rule : rows)
            for (int id : rule.skills) found[id] = &rule;
        return found;
    }();
    const auto rule = byId.find(skillId);
    return rule == byId.end() ? unlisted : *rule->second;
}
