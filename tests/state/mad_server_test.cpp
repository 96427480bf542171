// A server that answers everything with well-formed messages full of wild values: no sum of the player's state may run over.
#include "engine/player.h"
#include "net/client_protocol.h"
#include "state/ObjectMassageManger.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>
#include <random>

namespace {

// There is no server here: messages are filled through protobuf reflection and handed straight to
// the account's own methods.
class MadServer : public testing::Test {
protected:
    MadServer() {
        tables().readAll();
        tables().readConfigtab_language_Data();
        player.setClock(1'700'000'000);
        AccountDataManger::destroyInstance();
        account().initHeroWithConfig();
    }
    ~MadServer() override { AccountDataManger::destroyInstance(); }

    int anyNumber() {
        // Both limits, large values that only overflow when summed, and small or id-like ones that
        // may find a row in the tables. Two of 1'000'000'000 still fit an int; a third makes
        // 3'000'000'000, above 2'147'483'647.
        static constexpr int numbers[] = {std::numeric_limits<int>::min(), std::numeric_limits<int>::max(), -1'000'000'000, 1'000'000'000,
                                          -1, 0, 1, 2, 5, 60, 1001, 1003, 100101, 100109, 100158, 300001, 400101, 405601, 1000001};
        return numbers[dice() % std::size(numbers)];
    }
    // Goes down into nested messages by calling itself. A type with a repeated field of its own
    // type would never end, as such a field gets at least one entry.
    void fill(google::protobuf::Message& message) {
        const auto& reflection = *message.GetReflection();
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const auto* field = message.GetDescriptor()->field(i);
            // A repeated field gets one to six entries. A single one is set seven times in eight
            // and otherwise left out, so that defaults are met too.
            for (unsigned times = field->is_repeated() ? 1 + dice() % 6 : dice() % 8 > 0; times > 0; --times) {
                const bool many = field->is_repeated();
                // Fields of other types than these three stay unset. The text "9" also reads as a
                // number where a string is parsed as one.
                if (field->cpp_type() == field->CPPTYPE_MESSAGE)
                    fill(many ? *reflection.AddMessage(&message, field) : *reflection.MutableMessage(&message, field));
                else if (field->cpp_type() == field->CPPTYPE_INT32)
                    many ? reflection.AddInt32(&message, field, anyNumber()) : reflection.SetInt32(&message, field, anyNumber());
                else if (field->cpp_type() == field->CPPTYPE_STRING)
                    many ? reflection.AddString(&message, field, "9") : reflection.SetString(&message, field, "9");
            }
        }
    }
    template <class Message> Message any() {
        Message message;
        fill(message);
        return message;
    }
    // The message type is deduced from the method, so naming the method is enough. This fits only
    // void methods with one const reference; the others are called directly.
    template <class Message> void tell(void (AccountDataManger::*take)(const Message&)) { (account().*take)(any<Message>()); }

    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = ownFolder()}};
    // A fixed seed, so a failure comes back on the next run.
    std::mt19937 dice{11};
};

// No expectation is written out. Signed overflow is undefined in C++, so it shows as a crash or in
// a build that traps it, as UBSan does.
TEST_F(MadServer, LeavesEverySumWhole) {
    using Player = AccountDataManger;
    // The account is not reset between rounds, so values pile up over all 150 of them.
    for (int round = 0; round < 150; ++round) {
        tell(&Player::initUserBaseData), tell(&Player::initroleStatusInfoFromNet), tell(&Player::RechargeResult);
        tell(&Player::initHeroList), tell(&Player::updataHeroFromNet), tell(&Player::updateHeroFromNet);
        tell(&Player::initItemList), tell(&Player::addToolFromNet), tell(&Player::setNomalLineUpWithNet);
        account().addItemList(any<Cmd::ItemList>());
        account().equipStreng(any<Cmd::BuItem>());
        tell(&Player::initCopyDataFromNet), tell(&Player::initCopyRoomDataFromNet), tell(&Player::initTowerDataFromNet);
        // The last argument runs from 0 to 13, while the number before it may be any of the wild
        // ones.
        account().initCopyWinDataFromNet(any<Cmd::TowerResult_Response>(), anyNumber(), int(dice() % 14));
        account().initMopUpDataFromNet(any<Cmd::MopupTower_Response>(), anyNumber(), int(dice() % 14));
        tell(&Player::initTowerBoxReward);
        account().initMarketFromNet(int(dice() % 4), any<Cmd::Market>());
        tell(&Player::initSignRecord), tell(&Player::AddSignResponse), tell(&Player::initMailItemList);
        tell(&Player::setTavernST), tell(&Player::addTavernResponse), tell(&Player::initArenaFromNet);
        tell(&Player::initOpponentFromNet), tell(&Player::initArenaRecord), tell(&Player::resetOpponetFromNet);
        tell(&Player::initPrisonDataFromNet), tell(&Player::updatePrisonTarget), tell(&Player::initPrisonEnterFromNet);
        tell(&Player::updatePrisonList), tell(&Player::initPrisonRecordFromNet), tell(&Player::initThroneFromNet);
        tell(&Player::initFriendTeamData), tell(&Player::initThroneEnterDataFromNet), tell(&Player::initThroneResultData);
        tell(&Player::initThroneIncomeDataFromNet), tell(&Player::resetThroneFromNet), tell(&Player::initWorldBossFromNet);
        tell(&Player::updateWorldBossData), tell(&Player::resetBossFromNet), tell(&Player::initWorldBossResultFromNet);
        tell(&Player::AddTaskItem), tell(&Player::addTaskReward), tell(&Player::initAchievementList);
        // From here on the state is read rather than filled. The results are dropped, since only
        // the arithmetic on the way to them matters.
        account().getPrisonList();
        OwnFacts().teamPower();
        TaskManage::shareTaskManage()->initTask();
        const auto& points = *ObjectMassageManger::sharedObjectMassageManger();
        points.isHeroQuUp(), points.isHeroCall(), points.isEquipQuUp(), points.isEquipLvUp(), points.isEquipCh();
    }
}

}  // namespace
