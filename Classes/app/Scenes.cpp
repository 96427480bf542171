#include "app/Scenes.h"

#include "app/notYet.h"
#include "scenes/login/StorySceneLayer.h"
#include "scenes/login/UIDenglu.h"
#include "scenes/maincity/MainCityScence.h"

Scene* Scenes::login() { return UIDenglu::createScene(); }
Node* Scenes::story() { return StorySceneLayer::create(); }
BaseUILayer* Scenes::mainCity() { return MainCityScence::create(); }
Node* Scenes::battle(int, int) { return notYet("battle"), nullptr; }
bool Scenes::isBattle(Node*) { return false; }
void Scenes::updateRedPoint(Node* mainCity, int kind) {
    if (auto* city = as<MainCityScence>(mainCity)) city->updateRedPoint(kind);
}
