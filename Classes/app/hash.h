#pragma once

#include <cstdint>

// The hash of a name, on which screens tell widgets and screens apart. A constant when the name is one:
//     switch (hash_(name.c_str())) { case hash_("Button_ok"): ...
constexpr uint64_t hash_(const char* text) {
    uint64_t hash = 0xcbf29ce484222325;
    for (; *text; ++text) hash = (hash ^ uint64_t(int64_t(static_cast<signed char>(*text)))) * 0x100000001b3;
    return hash;
}
