/*
 * Checks that digits stand evenly round the middle of their node: 120 gives three, at -20, 0 and
 * 20, while 0 leaves none.
 */
#include "spare/BloodNumber.h"

#include "engine/player.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(BloodNumber, StandsRoundItsPlace) {
    Player player;
    BloodNumber& number = make<BloodNumber>();
    const auto places = [&] {
        std::vector<float> all;
        for (Node* digit : number.children()) all.push_back(digit->position.x);
        return all;
    };
    number.setData(120);
    EXPECT_EQ(places(), (std::vector<float>{-20, 0, 20}));
    number.setData(0);
    EXPECT_TRUE(places().empty());
}
