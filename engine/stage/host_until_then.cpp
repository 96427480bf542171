// Stands in until engine/host is there; then this file is empty and can go.
#if !__has_include("engine/host/view.h")
#include "engine/host.h"
#include "engine/outside.h"
#include "engine/sound.h"
#include "engine/stage/loop.h"

namespace engine {

using inside::Stagehand;

int Sound::play(const std::string&) { return 1; }
void Sound::stop(int) {}
Host::Host(Application& game, const HostOptions& options) {
    if (!options.packageFolder.empty()) outside().packageFolder = options.packageFolder;
    if (!options.writableFolder.empty()) outside().writableFolder = options.writableFolder;
    // These outlive a Host, so what an earlier one left is reset before the game launches.
    loop().frozen = loop().ended = false;
    loop().timeScale = 1;
    game.launched();
}
// Empties the loop for a Host to come: an empty scene is shown in place of the game's, then leaves
// as well, and both places for a scene are cleared. The steps last 0 seconds, so the game's time
// does not move on.
Host::~Host() {
    Stage::thaw();
    Stage::show(make<Scene>());
    step(0);
    Stagehand::leave(*loop().scene);
    loop().scene = loop().next = {};
    for (int i = 0; i < 3; ++i) loop().step(0);
}
void Host::step(float seconds) { loop().step(seconds); }
void Host::touch(TouchPhase phase, Point place) {
    if (!loop().frozen) loop().fingers.push_back({phase, place});
}
bool Host::ended() const { return loop().ended; }

}  // namespace engine
#endif
