/*
 * Puts up two buttons that share one touch handler and differ by tag: 1 brings a battle, 2 takes
 * it away. The battle is found again by its own tag, so the layer keeps no pointer to it.
 */
#include "spare/TestLayer.h"

#include "app/QvCommon.h"
#include "battle/scene/WarScenceLayer.h"
#include "engine/pictures.h"
#include "engine/widget.h"
#include "ui/UIOpenManager.h"

bool TestLayer::init() {
    constexpr const char* sheet = "uiplist/fram0.plist";
    constexpr int battle = 11223;
    Pictures::addSheet(sheet);
    for (const int tag : {1, 2}) {
        auto& button = make<Button>("button_2.png");
        button.tag = tag;
        button.position = {tag == 1 ? 50.f : 550.f, 100};
        button.touchable = true;
        button.onTouch = [this](Widget& sender, TouchPhase phase) {
            if (phase != TouchPhase::Ended) return;
            // Looked up at each finished touch, so a second press of the same button does nothing.
            Node* const shown = child(battle);
            if (sender.tag == 1 && !shown) {
                Node* const war = WarScenceLayer::createWarWithMapID(0, StageWar);
                if (war) war->tag = battle;
                add(war);
            } else if (sender.tag == 2 && shown) {
                // The battle leaves first, and its scene's resources are unloaded after it.
                shown->leave();
                UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
            }
        };
        add(button);
    }
    log("texture info:%s", std::to_string(Pictures::framesOf(sheet).size()) + " frames of " + sheet);
    return true;
}
