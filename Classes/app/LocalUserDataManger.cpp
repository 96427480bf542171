/*
 * Keeps the first-start mark and the effect volume in engine::Settings; a new volume is stored
 * first and then applied to effects and music together.
 */
#include "app/LocalUserDataManger.h"

#include "engine/files.h"
#include "engine/sound.h"

using engine::Settings;

LocalUserDataManger* LocalUserDataManger::shareLocalUserDataManger() {
    static LocalUserDataManger one;
    return &one;
}
// The stored flag is true once the first start is over, hence the negation.
bool LocalUserDataManger::isFirstStart() const { return !Settings::flag("GameFirstStart"); }
void LocalUserDataManger::setFirstStart() { Settings::setFlag("GameFirstStart", true); }
// Asks for the text, since a stored 0 is a choice too.
bool LocalUserDataManger::hasVolume() const { return !Settings::text("EffectVol").empty(); }
float LocalUserDataManger::getEffectVolmue() const { return Settings::decimal("EffectVol"); }
void LocalUserDataManger::setEffectVolmue(float volume) {
    Settings::setDecimal("EffectVol", volume);
    applyVolume();
}
void LocalUserDataManger::switchSound() { setEffectVolmue(isSoundOn() ? 0 : 0.7f); }
void LocalUserDataManger::applyVolume(float music) const {
    engine::Sound::setVolume(getEffectVolmue());
    engine::Music::setVolume(isSoundOn() ? music : 0);
}
