#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Object;

namespace inside {

// What the engine keeps with each object. A copy of the object has a life of its own.
struct Life {
    int32_t holders = 0;
    uint32_t place = 0;    // in the table of marks; 0: nobody has linked yet
    uint16_t errands = 0;  // timers and actions under way
    bool fresh = true;     // made in this frame, so it need not be held yet
    bool listed = false;   // looked at when the frame ends
    bool onStage = false;

    Life() = default;
    Life(const Life&) {}
    bool over() const { return holders == 0 && !fresh; }
};

// Knows an object again for as long as it lives. It may be copied on any thread, made on the main one only.
class Mark {
public:
    Mark() = default;
    explicit Mark(const Object* object);
    bool wasSet() const { return m_number != 0; }
    bool lives() const { return places[m_place].number == m_number && !places[m_place].life->over(); }

private:
    friend struct Keeper;
    struct Place {
        const Life* life;
        uint32_t number;  // raised whenever the place is given to another object
    };
    static Place nowhere;
    static Place* places;  // the first one belongs to nobody
    uint32_t m_place = 0, m_number = 0;
};

struct Keeper {
    static Life& life(const Object& object);
    static void hold(const Object* object);
    static void release(const Object* object);
    static void list(const Object& object);
    static void forget(const Object& object);
    static void buryTheDead(bool freshToo);  // never while game code is running
};

[[noreturn]] void throwEmpty(const std::type_info& kind);
template <class T> T* present(T* target) {
    if (!target) throwEmpty(typeid(T));
    return target;
}

template <class T> const Object* objectOf(T* target) {
    if constexpr (std::is_convertible_v<T*, const Object*>) return target;
    else return dynamic_cast<const Object*>(target);
}

template <class T> bool isA(const Object& object);

extern void (*endErrands)(const Object& object);  // its timers and actions; set by the stage

}  // namespace inside
}  // namespace engine
