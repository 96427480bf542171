#pragma once

#include "ui/Screen.h"

// A screen that says where something can be obtained: in stages, in a building of the city, or nowhere. Its layout has
// the style "sources". A way that the player takes opens its screen in place of this one:
//     class UIxiangqing : public Screen<UIxiangqing, SourceScreen>
class SourceScreen : public LayoutScreen {
protected:
    void showSources(const std::string& sources);  // `item_sources` or `equip_source` of the tables
    void leaveFor(const std::string& screen, Object* data);
    void enterBuild(int building);                 // 1 to 5, as the tables count them; the last is the tavern

private:
    void addStage(int stage);
    void showGetBuild(int building);
    Copies m_stages;
};

// Whether the player has come as far as this stage of the campaign.
bool isStageReached(int stage);
