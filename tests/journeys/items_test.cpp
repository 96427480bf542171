/*
 * Tests what can be done with the player's things: combining, selling, finding their source,
 * calling a hero and emptying the mailbox. Each test gives or counts the items first, then presses
 * its way through the screens and compares the account with the values from before. Most go by the
 * normal pace of request and answer; the one about a second press holds the server's answers back
 * to get both presses in before the first of them.
 */
#include "tests/journeys/Journey.h"

#include "state/Shorthand.h"

namespace {

// What the player owns: the bag and the hall of heroes.
class Belongings : public Journey {
protected:
    Belongings() {
        closeNotices();
        enterGame();
    }
    // Also asked after the last one is sold, when it must give 0.
    static int owned(int item) { return account().getItemDataWithIntID(item).m_count; }
};

TEST_F(Belongings, FragmentsBecomeAPieceWhichCanBeSold) {
    for (const int item : {101004, 101005, 103002, 104005, 100104, 100105, 100103}) give(item, 7);
    // Nine kinds of piece, 300001 to 300801 in steps of 100, two of each; 300201 is the kind that
    // the fragments become.
    for (int piece = 300001; piece <= 300801; piece += 100) give(piece, 2);
    // Combining takes twenty of them, which leaves the 3 expected below.
    give(103001, 23);
    player->wait(3);
    press("Button_28");
    player->wait(0.5f);
    picture("items/bag");
    press("item_btn", 103001);
    player->wait(0.5f);
    picture("items/combine");
    const int gold = account().m_gold;
    press("Button_qd");
    until("text2_1");
    picture("items/combined");
    EXPECT_EQ(player->reads("text2_1"), "合成成功，获得百炼长剑");
    EXPECT_EQ(account().m_gold, gold - 2000);
    EXPECT_EQ(owned(103001), 3);
    press("Button_qd_1");

    // Pieces have an id each: two were given and one was combined. The assertion guards the use of
    // back() below.
    const auto pieces = account().getItemNetIDWithConfigID(300201);
    ASSERT_EQ(pieces.size(), 3u);
    press("Button_36");
    // A piece is marked by its own id, the stack of 103002 by the item's id.
    press("item_btn", pieces.back());
    press("item_btn", 103002);
    picture("items/marked");
    press("Button_101");
    player->wait(0.5f);
    picture("items/sell");
    const int value = std::atoi(player->reads("text_2").c_str());
    press("Button_cs");
    player->wait(1);
    picture("items/sold");
    // One piece for 300 and the whole stack of seven at 10 each, 370 together.
    EXPECT_EQ(value, 300 + 7 * 10);
    EXPECT_EQ(account().m_gold, gold - 2000 + value);
    EXPECT_EQ(account().getItemNetIDWithConfigID(300201).size(), 2u);
    EXPECT_EQ(owned(103002), 0);
    EXPECT_TRUE(player->sees("Button_36"));
}

TEST_F(Belongings, ASecondPressSellsNothingMore) {
    const int potions = owned(100101);
    press("Button_28");
    press("Button_36");
    press("item_btn", 100101);
    press("Button_101");
    player->wait(0.5f);
    auto& slider = *as<Slider>(player->sees("bar_btn"));
    slider.percent = 30;
    // Setting the percentage by hand tells nobody, so the slider's callback is called as a finger
    // would cause it.
    slider.onSlide(slider);
    // A press would otherwise wait for an answer that the server is holding back, and the second
    // one would come too late to test anything. It is switched on again once the button has gone.
    player->waitsForAnswers = false;
    server.hold(true);
    for (int i = 0; i < 2; ++i) player->press("Button_cs");
    server.hold(false);
    untilTrue([&] { return !player->sees("Button_cs"); });
    player->waitsForAnswers = true;
    EXPECT_EQ(sent(client_protocol::CP_SELL_ITEM), 1);
    press("Button_36");
    // The share is cut to a whole number: 30 percent of 12 would be 3, not 3.6.
    EXPECT_EQ(owned(100101), potions - int(potions * 0.3));
}

TEST_F(Belongings, AnItemLeadsToTheStageThatGivesIt) {
    press("Button_28");
    press("item_btn", 104011);
    player->wait(0.5f);
    picture("items/sources");
    press("Button_22", 400101);
    until("Button_57");
    EXPECT_FALSE(player->sees("btn_close"));
}

TEST_F(Belongings, ChipsCallAHero) {
    give(101004, 85);
    give(101005, 5);
    player->wait(3);
    press("Button_26");
    player->wait(1);
    picture("items/hall");
    press("Button_hc", 1004);
    player->wait(1);
    picture("items/called");
    EXPECT_EQ(account().getHeroDataWithStringID(1004).m_cardId, 1004);
}

// The guide calls a hero, says something about it, and opens it.
TEST_F(Belongings, TheGuideLeadsToTheNewHero) {
    give(101004, 10);
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_isNewHand = true;
    guide.m_tid = 8776;
    press("Button_26");
    // Follows the hand where there is one and taps on through the talk elsewhere. At most 100
    // rounds, about 30 seconds, so a guide that is stuck ends in a failure and not in an endless
    // loop.
    for (int i = 0; i < 100 && guide.m_tid < 8780; ++i) {
        if (Widget* const pointedAt = player->sees("pm")) player->touch(pointedAt->worldBox().centre());
        else player->touch({360, 900});
        player->lift();
        player->wait(0.3f);
        picture("items/guide-" + std::to_string(guide.m_tid));
    }
    player->touch(until("pm")->worldBox().centre());
    player->lift();
    player->wait(1);
    EXPECT_TRUE(QvCommon::getUiPtrByName("UIHeroDetails"));
    EXPECT_EQ(player->reads("txt_name"), "火焰少女");
}

TEST_F(Belongings, MailGivesWhatItCarriesAndGoes) {
    press("Button_30");
    until("Button_detail", 0);
    player->wait(0.5f);
    picture("items/mails");
    const size_t mails = account().m_mails.size();
    const auto& all = account().m_mails;
    // The index of the first mail whose type is not 0, which is also the number of its button.
    // There must be such a mail, with something attached.
    const int gifts = int(std::ranges::find_if(all, [](const MailItem_ST& mail) { return mail.m_type != 0; }) - all.begin());
    // A copy, because the mail leaves the list once its gift is received.
    const SimpleItemData_ST first = all[size_t(gifts)].m_attachments.front();
    const int before = owned(first.itemId);
    press("Button_detail", gifts);
    player->wait(0.5f);
    picture("items/mail");
    press("button_receive");
    player->wait(1);
    EXPECT_EQ(owned(first.itemId), before + first.count);
    EXPECT_EQ(account().m_mails.size(), mails - 1);
    // The first of the mails that are left; this one goes when it is closed, so two are missing in
    // the end.
    press("Button_detail", 0);
    player->wait(0.5f);
    picture("items/words");
    press("Button_close");
    player->wait(1);
    EXPECT_EQ(account().m_mails.size(), mails - 2);
    picture("items/no-mails");
}

}  // namespace
