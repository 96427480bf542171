#include "app/LocalUserDataManger.h"

#include "engine/files.h"
#include "engine/sound.h"

using engine::Settings;

LocalUserDataManger* LocalUserDataManger::shareLocalUserDataManger() {
    static LocalUserDataManger one;
    return &one;
}
bool LocalUserDataManger::isFirstStart() const { return !Settings::flag("GameFirstStart"); }
void LocalUserDataManger::setFirstStart() { Settings::setFlag("GameFirstStart", true); }
float LocalUserDataManger::getEffectVolmue() const { return Settings::decimal("EffectVol"); }
void LocalUserDataManger::setEffectVolmue(float volume) {
    Settings::setDecimal("EffectVol", volume);
    Settings::flush();
}
void LocalUserDataManger::switchSound() {
    const bool on = !isSoundOn();
    setEffectVolmue(on ? 0.7f : 0);
    engine::Sound::setVolume(on ? 0.7f : 0);
    engine::Music::setVolume(on ? 0.4f : 0);
}
