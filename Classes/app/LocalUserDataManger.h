#pragma once

// What the player set up on this device, beside the settings that screens keep themselves.
class LocalUserDataManger {
public:
    static LocalUserDataManger* shareLocalUserDataManger();
    bool isFirstStart() const;                // until this account has entered the main city
    void setFirstStart();
    bool hasVolume() const;                   // from the first start on, whoever plays
    float getEffectVolmue() const;            // 0: neither effects nor music
    void setEffectVolmue(float volume);       // heard at once
    bool isSoundOn() const { return getEffectVolmue() > 0; }
    void switchSound();
    void applyVolume(float music = 0.4f) const;  // music stays behind the effects, unless it plays alone
};
