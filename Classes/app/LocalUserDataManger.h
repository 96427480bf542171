#pragma once

// What the player set up on this device, beside the settings that screens keep themselves.
class LocalUserDataManger {
public:
    static LocalUserDataManger* shareLocalUserDataManger();
    bool isFirstStart() const;                // until the main city was entered once
    void setFirstStart();
    float getEffectVolmue() const;
    void setEffectVolmue(float volume);
    bool isSoundOn() const { return getEffectVolmue() > 0; }
    void switchSound();                       // effects and music
};
