/*
 * Plays the log-in scene as a player would, by pressing, typing and waiting, and then compares the
 * stored settings and the visible widgets with what each server answer should lead to. Answers are
 * set by request name in `answers`, or computed from the address in player.answerHttp, and must be
 * in place before the step that asks for them. Most tests store a server id before open(), because
 * a first start without one asks for a choice of server. Waits stand between steps so that answers
 * can arrive and messages can go.
 */
#include "scenes/login/StorySceneLayer.h"
#include "scenes/login/UIDenglu.h"
#include "scenes/login/UIZhuCe.h"
#include "tests/scenes/OwnScene.h"
#include "ui/NewHandManger.h"

class Login : public OwnScene {
protected:
    // The scene asks for servers and notices while it opens, so settings and answers have to be
    // set before this call.
    void open() {
        QvCommon::setSdkInitStatus(true);
        QvCommon::setSdkChannelName("qv");
        Stage::show(*UIDenglu::createScene());
        player.wait(0.5f);
    }
    std::string write(const char* row, const std::string& text) {  // into the topmost row of that name; what it holds then
        AskField& field = player.sees(row)->at<AskField>("TextField_1");
        player.touch(field.worldPosition());
        player.lift();
        // The length is read once, before the first deletion shortens the text.
        for (size_t i = field.text().size(); i > 0; --i) player.host().deleteBackward();
        player.type(text);
        player.closeKeyboard();
        player.wait();
        // This can differ from what was typed: a name that is refused gives way to the last one
        // accepted, or to nothing.
        return field.text();
    }
    // Leaves the account panel open with name and password typed but not sent; the caller still
    // has to tap Button_denglu.
    void openAccounts(const std::string& name) {
        Settings::setNumber("key_select_server_id", 901001);
        open();
        player.press("Button_account");
        player.wait(0.5f);
        write("Image_name", name);
        write("Image_pasw", "secret1");
    }
    // Calls the handler directly and lets no time pass, so a second tap comes before any answer to
    // the first. The assertion ends this helper alone, not the test that called it.
    void tap(const char* button) {  // several in one frame
        Widget* const widget = player.sees(button);
        ASSERT_TRUE(widget) << button;
        widget->onTouch(*widget, TouchPhase::Ended);
    }
    std::string toast() { return player.sees("Label_txt") ? player.reads("Label_txt") : ""; }
    // The rest of a good answer, to be put behind e and n. Its u=17 is the number in front of
    // 17_loginCount.
    const std::string accepted = "&u=17&t=0123456789abcdef0123456789abcdef&a=127.0.0.1:1";
};

// Every answer to a log-in: what is stored of it, and what the player reads.
TEST_F(Login, AnAnswerIsTakenWholeOrNotAtAll) {
    const std::string token = "0123456789abcdef0123456789abcdef", account = "&n=tom&u=17&t=" + token + "&a=127.0.0.1:1";
    // An empty `says` means no message, an empty `name` means that nothing may be stored, and
    // `server` is the id stored afterwards.
    struct Case {
        std::string answer, says, name;
        int server;
    };
    // The row with e=5 carries a complete account and another server, yet neither may be stored.
    // With e=0 a missing s keeps 901002, and a field without "=" does not spoil the others.
    const Case cases[] = {
        {"e=3", words(10425), "", 901002},
        {"e=7", words(10429), "", 901002},
        {"e=9", "", "", 901002},
        {"", "", "", 901002},
        {"<html>&a=1&b=2&c=3&d=4&e=5", "", "", 901002},
        {"e=5" + account + "&s=901001&p=x", "", "", 901002},
        {"e=0" + account, "", "tom", 901002},
        {"e=0" + account + "&s=901001&p=secret", "", "tom", 901001},
        {"e=0&n=tom&broken&t=" + token + "&a=127.0.0.1:1&s=901001", "", "tom", 901001},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.answer);
        // Otherwise a name stored by the case before would pass for one stored by this case.
        Settings::clear();
        // Differs from the 901001 in the answers, which shows whether s was taken over.
        Settings::setNumber("key_select_server_id", 901002);
        answers["login"] = one.answer;
        open();
        player.press("Button_6");
        player.wait(0.5f);
        // Hides the member of the same name within the loop.
        const bool accepted = !one.name.empty();
        EXPECT_EQ(player.sees("Label_txt") && !accepted ? player.reads("Label_txt") : "", one.says);
        EXPECT_EQ(QvCommon::getAccountName(), one.name);
        EXPECT_EQ(Settings::number("key_select_server_id"), one.server);
        EXPECT_EQ(player.sees("Button_qd_0_0") != nullptr, accepted) << "it looks for the game server";
        EXPECT_TRUE(player.sees("Button_6")) << "the player can try again";
    }
    // The log has gathered the lines of all cases by now; neither the password nor the token may
    // be in it.
    for (const std::string& line : player.logged) {
        EXPECT_EQ(line.find("secret"), line.npos);
        EXPECT_EQ(line.find(token), line.npos);
    }
}

TEST_F(Login, ClosedServersAreNotListed) {
    // An entry reads id=state|name. State 0 drops 901002, and the last two lack a part, so One and
    // Three remain as items 0 and 1.
    answers["serverstatus"] = "901001=1|One&901002=0|Two&901003=1|Three&nonsense&901004=1";
    open();
    ASSERT_TRUE(player.sees("serverItem", 1)) << "the first start asks for a choice";
    EXPECT_FALSE(player.sees("serverItem", 2));
    // Before the player chooses, the last open server is already entered.
    EXPECT_EQ(Settings::text("ServerName"), "Three");
    player.press("serverItem", 0);
    player.wait(0.1f);
    EXPECT_EQ(player.reads("Label_7"), "1" + words(10060) + "One");
}

TEST_F(Login, WithoutAnOpenServerTheChoiceCanBeLeft) {
    // The one server is closed, so the list has nothing to choose and must offer a way out.
    answers["serverstatus"] = "901001=0|One";
    open();
    ASSERT_TRUE(player.sees("Button_fh"));
    player.press("Button_fh");
    player.wait(1);
    EXPECT_FALSE(player.sees("Button_fh"));
    player.press("Button_5");
    player.wait(0.5f);
    EXPECT_TRUE(player.sees("Button_fh")) << "it can be asked for again";
}

TEST_F(Login, NoticesNeedAllTheirFields) {
    Settings::setNumber("key_select_server_id", 901001);
    // Emptied so that the ids found below can come from the answer alone.
    tables().announcement = {};
    // Notices are separated by | and their four fields by &. The third has an empty second field
    // and is dropped; the other two end up in the order of their ids, not of the answer.
    answers["loadnotice"] = "2&Second&today&Hello|1&First&today&Hi|3&&today&none\n";
    open();
    ASSERT_TRUE(player.sees("Button_ok"));
    EXPECT_EQ(tables().announcement.ids(), (std::vector<int>{1, 2}));
    EXPECT_FALSE(player.sees("Slider_item"));
}

TEST_F(Login, AnAccountIsTypedInCarefully) {
    Settings::setNumber("key_select_server_id", 901001);
    open();
    player.press("Button_account");
    player.wait(0.5f);
    player.press("Button_zhuce");
    // The cases build on each other in one field: once abcdef is accepted, each refused name falls
    // back to it. Five characters are too few and sixteen too many, while the underscore and the
    // fifteen W have messages of their own.
    const struct { const char *typed, *stays; int says; } cases[] = {
        {"ab_cdefg", "", 10419},        {"short", "", 10423},     {"abcdef", "abcdef", 0},
        {"abcdefghij123456", "abcdef", 10423}, {"", "abcdef", 10423}, {"WWWWWWWWWWWWWWW", "abcdef", 10420}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.typed);
        EXPECT_EQ(write("Image_name", one.typed), one.stays);
        EXPECT_EQ(toast(), one.says ? words(one.says) : "");
        // Gives the message time to go, or the next case would read it again.
        player.wait(2.5f);
    }
    // The first try fails on the differing passwords, before its e=3 could matter. The last two
    // show no message, but must not store an account either.
    const struct { const char* repeated; std::string answer; int says; } tries[] = {
        {"secret2", "e=3", 10421}, {"secret1", "e=3", 10425}, {"secret1", "e=3&n=abcdef" + accepted + "&s=901001", 0},
        {"secret1", "e=0&n=abcdef" + accepted, 0}};
    write("Image_pasw", "secret1");
    for (const auto& one : tries) {
        SCOPED_TRACE(one.answer);
        answers["register"] = one.answer;
        write("Image_pasw_confirm", one.repeated);
        player.press("Button_zhuce");
        player.wait(0.2f);
        EXPECT_EQ(toast(), one.says ? words(one.says) : "");
        player.wait(2.5f);
    }
    // One answer had an account but e=3, the other had e=0 but no s. A log-in may leave out s, a
    // registration may not.
    EXPECT_EQ(QvCommon::getAccountName(), "");
    EXPECT_TRUE(player.sees("Image_pasw_confirm")) << "another name can be tried";
}

TEST_F(Login, AMistypedNameLeavesTheOldAccountAlone) {
    QvCommon::setAccountName("knight01");
    // The accepted answer below has u=17 too, so this count shows whether the change of account
    // resets it.
    Settings::setNumber("17_loginCount", 5);
    openAccounts("knihgt02");
    // Both answers go to the same open panel: the refusal must leave it usable for the second try.
    // The name hides the member, hence this->answers below.
    const std::pair<std::string, const char*> answers[] = {{"e=5", "knight01"}, {"e=0&n=knihgt02" + accepted, "knihgt02"}};
    for (const auto& [answer, name] : answers) {
        this->answers["login"] = answer;
        player.press("Button_denglu");
        player.wait(0.3f);
        const bool refused = answer == "e=5";
        if (refused) {
            EXPECT_EQ(toast(), words(10427));
        }
        EXPECT_EQ(QvCommon::getAccountName(), name);
        // No password was stored before, so after the refusal there must still be none.
        EXPECT_EQ(QvCommon::getAccountPwd(), refused ? "" : "secret1");
        EXPECT_EQ(Settings::number("17_loginCount"), refused ? 5 : 0);
        EXPECT_EQ(player.sees("Button_denglu") != nullptr, refused) << "it can be mended";
        player.wait(2.5f);
    }
}

TEST_F(Login, AQuestionIsAskedOnceAndASilentServerIsTold) {
    openAccounts("knight02");
    // Set after the panel is open, so the scene itself has started with the usual answers.
    player.answerHttp = [](const std::string&) {
        HttpReply none;
        none.error = "no answer";
        return none;
    };
    const auto questions = [&] {
        return std::ranges::count_if(player.logged, [](const std::string& line) { return line.find("/login") != line.npos; });
    };
    // Two taps at once and a third after 9 seconds make one question. By 10.5 seconds it is given
    // up with a message, and the second round can ask anew.
    for (int asked = 1; asked < 3; ++asked) {
        tap("Button_denglu");
        tap("Button_denglu");
        player.wait(9);
        tap("Button_denglu");
        EXPECT_EQ(questions(), asked);
        player.wait(1.5f);
        EXPECT_EQ(toast(), words(10393));
    }
}

// The answer for the slip comes all the same, while the one for the old account is due.
TEST_F(Login, AClosedPanelWithdrawsItsQuestion) {
    QvCommon::setAccountName("knight01");
    Settings::setNumber("17_loginCount", 5);
    openAccounts("knihgt02");
    player.answerHttp = [&](const std::string& url) {
        HttpReply reply;
        // The answer depends on the name in the address, so the two questions can be told apart
        // while both are under way.
        reply.body = url.find("fuid=knight01") == url.npos ? "e=5" : "e=0&n=knight01" + accepted;
        return reply;
    };
    // No wait between the taps: the question for knihgt02 is still open when the panel closes and
    // the stored account logs in.
    tap("Button_denglu");
    tap("buttonClose");
    tap("Button_6");
    player.wait(0.5f);
    EXPECT_TRUE(player.sees("Button_qd_0_0")) << "it looks for the game server";
    EXPECT_EQ(QvCommon::getAccountName(), "knight01");
    EXPECT_EQ(Settings::number("17_loginCount"), 5);
}

TEST_F(Login, AnAccountThatTheServerHasLostBeginsAgain) {
    Settings::setNumber("key_select_server_id", 901001);
    QvCommon::setAccountName("knight01");
    QvCommon::setAccountPwd("secret1");
    Settings::setNumber("17_loginCount", 5);
    // For a stored account e=5 leads on to a registration under the same name and password,
    // without a message. A name typed into the panel gets words(10427) instead.
    answers["login"] = "e=5";
    answers["register"] = "e=0&n=knight01" + accepted + "&s=901001";
    open();
    player.press("Button_6");
    player.wait(0.5f);
    EXPECT_TRUE(player.sees("Button_qd_0_0")) << "it looks for the game server";
    EXPECT_EQ(QvCommon::getAccountName(), "knight01");
    EXPECT_EQ(QvCommon::getAccountPwd(), "secret1");
    EXPECT_EQ(Settings::number("17_loginCount"), 0) << "it meets the story again";
}

// What only developers use, and what nothing starts.
TEST_F(Login, ATypedNameForTestsTakesTheWayOfTheAccountPanel) {
    Settings::setNumber("key_select_server_id", 901001);
    answers["login"] = "e=0&n=tester01" + accepted;
    open();
    UIDenglu* login = nullptr;
    // createScene() hands out the scene, so the layer has to be looked up among its children by
    // type.
    for (Node* one : Stage::scene()->children())
        if (auto* const found = as<UIDenglu>(one)) login = found;
    ASSERT_TRUE(login);
    login->AddTestUi();
    login->ShowChangeUseIdForTest();
    player.wait(0.1f);
    player.touch(player.sees("TextField_33")->worldPosition());
    player.lift();
    player.type("tester01");
    player.closeKeyboard();
    player.press("btn_sure");
    player.wait(0.5f);
    EXPECT_EQ(QvCommon::getAccountName(), "tester01");
}

TEST_F(Login, TheStoryTellsItsLinesOrIsLeftOut) {
    auto& scene = make<Scene>();
    StorySceneLayer* const story = StorySceneLayer::create();
    scene.add(story);
    Stage::show(scene);
    player.wait(0.1f);
    story->showTxt(0);
    player.wait(4);
    EXPECT_EQ(player.sees("story_label", 1)->text(), words(10381));

    // The flag sits in a shared object that outlives this test. It is set before the layer is
    // created and put back afterwards, or later tests would skip the story too.
    NewHandManger::sharedNewHandManger()->m_isSkipStory = true;
    auto& next = make<Scene>();
    next.add(StorySceneLayer::create());
    Stage::show(next);
    player.wait(0.5f);
    NewHandManger::sharedNewHandManger()->m_isSkipStory = false;
    EXPECT_TRUE(player.sees("Label_56")) << "the city, with the player's name";
}
