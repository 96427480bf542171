#pragma once

namespace engine {

// The sound device. While it is closed, sounds and music play unheard.
struct Speaker {
    static void open();
    static void close();  // and forgets the package's sounds
};

}  // namespace engine
