/*
 * Creates the login, story, main city and battle scenes behind base types, and casts back where
 * the concrete class is needed; updateRedPoint() does nothing for a node that is no main city.
 */
#include "app/Scenes.h"

#include "battle/scene/WarScenceLayer.h"
#include "scenes/login/StorySceneLayer.h"
#include "scenes/login/UIDenglu.h"
#include "scenes/maincity/MainCityScence.h"

Scene* Scenes::login() { return UIDenglu::createScene(); }
Node* Scenes::story() { return StorySceneLayer::create(); }
BaseUILayer* Scenes::mainCity() { return MainCityScence::create(); }
Node* Scenes::battle(int mapId, int warType) { return WarScenceLayer::createWarWithMapID(mapId, warType); }
bool Scenes::isBattle(Node* node) { return as<WarScenceLayer>(node) != nullptr; }
void Scenes::updateRedPoint(Node* mainCity, int kind) {
    if (auto* city = as<MainCityScence>(mainCity)) city->updateRedPoint(kind);
}
