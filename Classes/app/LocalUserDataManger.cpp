#include "app/LocalUserDataManger.h"

#include "engine/files.h"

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
