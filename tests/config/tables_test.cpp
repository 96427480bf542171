#include "config/LocalDataManger.h"

#include <gtest/gtest.h>

TEST(Tables, AnAbsentRowSaysSo) {
    const auto row = LocalDataManger::sharedLocalDataManger()->getConfigtab_vip_sysDataST(5);
    EXPECT_EQ(row.id, -1);
    EXPECT_EQ(row.vip_level, 0);
}
