#include "tests/scene/Fight.h"
#include "ui/Shorthand.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Battle, First) {
    Fight fight;
    fight.own({1002, 1001, 1028, 1008, 1018});
    account().m_skipStageIntro = true;
    fight.enter(400101, StageWar);
    for (int i = 0; i < 90; ++i) {
        fight.player.wait(3);
        if (!fight.war) break;
        printf("%d %s\n", i, fight.course().c_str());
        if (fight.sent.size() > 1) break;
    }
    for (auto& one : fight.sent) printf("sent %d\n", one.command);
}

}  // namespace
