/*
 * Lets marks find out whether their object still lives, and deletes objects that nobody holds. An
 * object gets a place in a table with its first mark; at its death the place points to nobody and
 * its number rises, so that older marks no longer fit. Candidates for deletion are listed first
 * and buried together later.
 */
#include "engine/object.h"

#include "engine/words.h"

#include <cxxabi.h>

namespace engine {

using inside::Keeper;
using inside::Life;
using inside::Mark;

namespace {

constexpr uint32_t unmarkable = ~0u;  // the place of the dying
constinit Life nobody;

// Never destroyed, as the loop.
std::vector<uint32_t>& freed() { static auto& f = *new std::vector<uint32_t>; return f; }
std::vector<const Object*>& unheld() { static auto& u = *new std::vector<const Object*>; return u; }

}  // namespace

void (*inside::endErrands)(const Object&) = nullptr;

// So that an empty mark can be read before main.
constinit Mark::Place Mark::nowhere{&nobody, ~0u};
constinit Mark::Place* Mark::places = &nowhere;

// A mark remembers place and number. If it holds place 5 with number 2, the death of the object
// makes that 3, and the next object in place 5 hands out 3. Place 0 belongs to the empty mark, so
// a 0 in an object means that it has none yet.
Mark::Mark(const Object* object) {
    if (!object) return;
    static auto& table = *new std::vector<Place>(1, nowhere);
    uint32_t& place = Keeper::life(*object).place;
    m_number = 1;  // of no place: for the dying
    if (place == unmarkable) return;
    if (place == 0) {
        if (freed().empty()) {
            place = uint32_t(table.size());
            table.push_back({nullptr, 2});
            // The table may have moved as it grew.
            places = table.data();
        } else {
            place = freed().back();
            freed().pop_back();
        }
        places[place].life = &Keeper::life(*object);
    }
    m_place = place;
    m_number = places[place].number;
}

void Keeper::forget(const Object& object) {
    uint32_t& place = life(object).place;
    if (place != 0 && place != unmarkable) {
        Mark::places[place] = {&nobody, Mark::places[place].number + 1};
        freed().push_back(place);
    }
    // From now on a new mark takes no place, which nobody would give back; a second call does
    // nothing.
    place = unmarkable;
}

void Keeper::list(const Object& object) {
    life(object).listed = true;
    unheld().push_back(&object);
}

void Keeper::buryTheDead(bool freshToo) {
    auto& list = unheld();
    size_t kept = 0;
    for (size_t i = 0; i < list.size(); ++i) {  // grows: the dead let go of others
        const Object* object = list[i];
        Life& own = life(*object);
        if (own.fresh && !freshToo) {
            // `kept` is never ahead of `i`, so only entries already seen are overwritten.
            list[kept++] = object;
            continue;
        }
        own.fresh = own.listed = false;
        // Held again: it leaves the list and lives on.
        if (own.holders != 0) continue;
        own.listed = true;  // a hold taken and dropped by its destructor changes nothing
        forget(*object);
        delete object;
    }
    list.resize(kept);
}

Object::~Object() {
    Keeper::forget(*this);
    if (m_life.errands) inside::endErrands(*this);
}

void inside::throwEmpty(const std::type_info& kind) {
    int status = 0;
    char* const name = abi::__cxa_demangle(kind.name(), nullptr, nullptr, &status);
    const auto text = formatted("empty pointer to %s", name ? name : kind.name());
    // The name was allocated by malloc; free() accepts null as well.
    std::free(name);
    throw Fault(text);
}

}  // namespace engine
