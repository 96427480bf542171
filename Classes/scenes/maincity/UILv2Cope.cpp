/*
 * Two popups about energy, one with countdowns and an offer to get more, the other with just the
 * amount. The first works its figures out anew each second from the account, and when energy is
 * above the limit it puts the second in its place.
 */
#include "scenes/maincity/UILv2Cope.h"

#include "app/TimeUtil.h"
#include "engine/mixed_line.h"
#include "screens/dialogs/UIPrompt.h"
#include "state/Shorthand.h"

bool UILv2Cope01::init() {
    if (!openLayout("Lv2Cope01", {.popsIn = true})) return false;
    closeOn("buttonClose", closeSound);
    closeOn("button1", clickSound);
    press("button2_0", [this] {
        // The prompt is added to the parent, since as a child of this popup it would go when the
        // popup closes.
        parent()->add(UIPrompt::create_energy());
        close();
    });
    initView();
    every(1, &UILv2Cope01::updateEnergyTime);
    updateEnergyTime();
    return true;
}

void UILv2Cope01::initView() {
    auto& offer = make<MixedLine>();
    // A price of 0 has its own words and no gem beside it.
    const int price = UIPrompt::energyPrice();
    offer.append({.text = price ? words(10128) + std::to_string(price) : words(10262), .fontSize = 24});
    if (price) offer.append({.picture = "icon_gem1.png"});
    offer.append({.text = words(10210), .fontSize = 24});
    Widget& plate = at("Image_price");
    offer.anchor = {0.5f, 0.5f};
    offer.position = {plate.size().width / 2, plate.size().height / 2};
    plate.add(offer);
}

void UILv2Cope01::updateEnergyTime() {
    const int energy = account().getUserEnergy(), limit = account().m_energyLimit;
    at("Label_energy").setText("%d/%d", energy, limit);
    if (energy > limit) return EnergyOverflow();
    // The elapsed time is the negated time until m_energyTime, held at zero if that moment is
    // still ahead.
    const int waited = std::max(0, -TimeUtil::secondsUntil(account().m_energyTime));
    const int next = energy < limit ? std::max(0, rules::secondsForEnergy - waited) : 0;
    // If a point took 300 seconds, then with 97 of 100 and 100 seconds waited, next is 200 and all
    // is 200 + 300 * 2 = 800, shown as 00:13:20. At exactly 100 both are 0 and the popup stays.
    const int all = next + rules::secondsForEnergy * std::max(0, limit - 1 - energy);
    at("Label_oneTime").setText("%02d:%02d", next / 60, next % 60);
    at("Label_allTime").setText("%02d:%02d:%02d", all / 3600, all / 60 % 60, all % 60);
}

void UILv2Cope01::EnergyOverflow() {
    // init calls updateEnergyTime before the popup has a parent; the change then waits for a later
    // tick of the timer.
    if (!parent()) return;
    parent()->add(UILv2Cope02::create());
    close();
}

bool UILv2Cope02::init() {
    if (!openLayout("Lv2Cope02", {.popsIn = true})) return false;
    closeOn("buttonClose_0", closeSound);
    closeOn("button2", clickSound);
    at("Label_energy").setText("%d/%d", account().getUserEnergy(), account().m_energyLimit);
    return true;
}
