#include "app/ObjectMassageManger.h"
#include "scenes/maincity/MainCityScence.h"
#include "tests/scenes/OwnScene.h"

class City : public OwnScene {
protected:
    MainCityScence& enter(int level = 1, int energy = 10, int vip = 0) {
        Cmd::Role role;
        role.set_mclv(level);
        role.set_energy(energy);
        role.set_viplv(vip);
        role.set_name("tom");
        account().initHeroWithConfig();
        account().initUserBaseData(role);
        auto& scene = make<Scene>();
        MainCityScence& city = *MainCityScence::create();
        scene.add(city);
        Stage::show(scene);
        player.wait();
        return city;
    }
    std::string toast() { return player.sees("Label_txt") ? player.reads("Label_txt") : ""; }
};

TEST_F(City, EnergyGrowsEveryFiveMinutesUpToItsLimit) {
    enter(1, 58);
    account().m_energyElapsed = 0;
    player.wait(299.5f);
    EXPECT_EQ(account().getUserEnergy(), 58);
    player.wait(1);
    EXPECT_EQ(account().getUserEnergy(), 59);
    player.wait(900);
    EXPECT_EQ(account().getUserEnergy(), 60);
    EXPECT_EQ(player.sees("tili")->at("BitmapLabel_6").text(), "60/60");
}

TEST_F(City, BuildingsOpenAtTheirLevel) {
    const auto refuses = [&](const char* building, int level, int gate) {
        enter(level).openUI(building);
        player.wait(0.1f);
        return toast() == words(10390) + std::to_string(gate) + words(10391);
    };
    EXPECT_TRUE(refuses("Button_31_0_1", 26, 27));
    EXPECT_FALSE(refuses("Button_31_0_1", 27, 27));
    EXPECT_TRUE(refuses("jingbi", 9, 10));
    const int arena = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    EXPECT_TRUE(refuses("Button_31", arena - 1, arena));
    EXPECT_FALSE(refuses("Button_31", arena, arena));
}

TEST_F(City, TheBadgeShowsTheRankOfTheGuest) {
    const std::pair<int, bool> ranks[] = {{0, false}, {1, true}, {15, true}, {16, false}};
    for (const auto& [vip, shown] : ranks) {
        enter(1, 10, vip);
        EXPECT_EQ(player.sees("Image_30") != nullptr, shown) << vip;
    }
}

TEST_F(City, ARisenLevelIsToldOnce) {
    enter(3);
    account().setUserLeve(4);
    for (const bool tells : {true, false}) {
        auto& scene = make<Scene>();
        scene.add(MainCityScence::create());
        Stage::show(scene);
        player.wait(1);
        EXPECT_EQ(player.sees("Button_16") != nullptr, tells);
    }
}

// A battle takes the city's layout away while the city still lives; news that come then must find nothing to break.
TEST_F(City, NewsAfterTheCityWasCleared) {
    MainCityScence& city = enter();
    city.removeAll();
    city.setRedPoint();
    city.initHeroST({"1001", "0", "0", "0", "0"});
    city.heroLoad();
    ObjectMassageManger::userDataChange();
    player.wait(30);
}
