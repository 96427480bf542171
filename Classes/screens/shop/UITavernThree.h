#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

enum TavernDrawKind : int { GoldOne, GoldTen, GemOne, GemTen, GoldBox };

struct TavernDraw {
    std::string_view button;
    Cmd::Tavern_Request::TavernModle paid, free;
    int row, draws;  // row: of tab_lottery_base
    bool costsGems;

    static const TavernDraw& of(TavernDrawKind kind);
    int price() const;
    int charged() const;  // less than the price while an activity halves it
    int needed() const;
};

// What a draw has brought.
struct UITavernResponse_ST {
    int configId = 0, count = 0;
    bool isHero = false, isOwned = false;  // a hero who was there already comes as so many chips
};

// Where the player draws heroes and items, for gold and for diamonds; from time to time a draw is free.
class UITavernThree : public Screen<UITavernThree>, public ServerTalk {
public:
    static BaseUILayer* createFromManger(Object*);  // asks anew: what is stored is as old as the last visit
    bool init() override;
    void load() override;
    void onWidgetTouchEnd(Widget& sender) override;
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8729, "Button_gmy_0"}, {8732, "Button_back_0"}};
        return steps;
    }
    void draw(TavernDrawKind kind);  // asks first when it costs something
    void pay(const Cmd::Tavern_Request& request);

private:
    void initView();
    void showItems();
    void TimeUpdate();
    bool isFree(TavernDrawKind kind) const;
    void drawn(const Cmd::TavernItem_Response& reply);

    Copies m_items;
    int m_freeDraws = 0, m_freeDrawsUsed = 0;  // of gold
    int64_t m_goldDue = 0, m_gemDue = 0;       // when the next free draws are, by the device's clock
};
