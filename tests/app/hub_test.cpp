// The hub's settings and addresses, and the texts that all screens share.
#include "app/LocalUserDataManger.h"
#include "app/QvCommon.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "engine/player.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>

namespace {

// The player is a member and so is made before the constructor's body runs. The settings that are
// cleared are therefore those in this test's own folder.
struct Hub : testing::Test {
    Hub() { Settings::clear(); }
    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = ownFolder()}};
};

TEST_F(Hub, AnotherAccountStartsWithEmptySettings) {
    QvCommon::setAccountName("first");
    QvCommon::setAccountPwd("secret");
    LocalUserDataManger::shareLocalUserDataManger()->setFirstStart();
    LocalUserDataManger::shareLocalUserDataManger()->setEffectVolmue(0.5f);
    Settings::setNumber("key_select_server_id", 7);
    Settings::setText("ServerName", "valley");

    // Setting the same name again is no change of account, so the password must remain.
    QvCommon::setAccountName("first");
    EXPECT_EQ(QvCommon::getAccountPwd(), "secret");
    EXPECT_EQ(Settings::text("key_pwd_file").find("secret"), std::string::npos) << "it lies there as it was typed";

    // A new name empties what belongs to the account, such as the password and the first start.
    // The chosen server and the volume belong to the device and stay.
    QvCommon::setAccountName("second");
    EXPECT_EQ(QvCommon::getAccountPwd(), "");
    EXPECT_TRUE(LocalUserDataManger::shareLocalUserDataManger()->isFirstStart());
    EXPECT_EQ(Settings::number("key_select_server_id"), 7);
    EXPECT_EQ(Settings::text("ServerName"), "valley");
    EXPECT_EQ(LocalUserDataManger::shareLocalUserDataManger()->getEffectVolmue(), 0.5f) << "the phone is as loud as before";
    QvCommon::ApplicationInit();
    EXPECT_EQ(LocalUserDataManger::shareLocalUserDataManger()->getEffectVolmue(), 0.5f) << "at the next start, too";
    EXPECT_EQ(QvCommon::getAccountName(), "second");
}

TEST_F(Hub, AnAccountNameCannotAddToTheAddress) {
    QvCommon::setCurrentServerIp("host:7110");
    QvCommon::setSdkChannelName("abc");
    // Left as it is, the name would bring a second server value into the address. The space, & and
    // = become %20, %26 and %3D, ~ may stay, and é becomes its two UTF-8 bytes, %C3%A9.
    QvCommon::setAccountName("a b&server=9~é");
    EXPECT_EQ(QvCommon::getLoginUrl(QvCommon::getAccountName()), "http://host:7110/login?fuid=a%20b%26server%3D9~%C3%A9&fname=abc&server=0&version=10002");
    // The password is given but must not show up in the address.
    EXPECT_EQ(QvCommon::getRegisterUrl("new", "secret"), "http://host:7110/register?fuid=new&fname=abc&server=0&version=10002");
}

TEST(Split, AtAnyOfManyOrAtAWholeSeparator) {
    using Pieces = std::vector<std::string>;
    // With two arguments, each character of the second one separates, and empty pieces are
    // dropped.
    EXPECT_EQ(StrSplit::split(",1|2;;3,", ",|;"), (Pieces{"1", "2", "3"}));
    EXPECT_EQ(StrSplit::split(",,", ","), Pieces());
    // With three arguments the separator counts only as a whole, so the last colon of "a::b:"
    // stays in its piece. Empty pieces are kept, and an empty separator leaves the text in one
    // piece. The "x" shows that pieces are added to what is there.
    const struct { const char *text, *separator; Pieces pieces; } cases[] = {
        {"a::b:", "::", {"x", "a", "b:"}}, {"::", "::", {"x", "", ""}}, {"", ",", {"x", ""}}, {"ab", "", {"x", "ab"}}};
    for (const auto& [text, separator, expected] : cases) {
        Pieces pieces{"x"};
        StrSplit::split(text, separator, pieces);
        EXPECT_EQ(pieces, expected) << text;
    }
}

}  // namespace
