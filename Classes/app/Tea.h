#pragma once

#include <string>

// Masks package files; the engine's reader asks it for every file. It hides nothing secret: the key lies in the program.
class Tea {
public:
    Tea();
    explicit Tea(const char* key);  // 16 characters
    void Encrypt(unsigned char* data, const unsigned& size) const { turn(data, size); }
    void Decrypt(unsigned char* data, const unsigned& size) const { turn(data, size); }

    static bool getOpenEncrpt(const std::string& path);  // whether the file is masked
    static bool m_bOpenEncrpt;

private:
    void turn(unsigned char* data, unsigned size) const;
    unsigned char m_key[16];
};
