#include "app/Scenes.h"

#include "app/notYet.h"
#include "ui/BaseUILayer.h"

Scene* Scenes::login() { return notYet("login scene"), nullptr; }
BaseUILayer* Scenes::mainCity() { return notYet("main city"), nullptr; }
Node* Scenes::battle(int, int) { return notYet("battle"), nullptr; }
bool Scenes::isBattle(Node*) { return false; }
void Scenes::updateRedPoint(Node*, int) { notYet("red points"); }
