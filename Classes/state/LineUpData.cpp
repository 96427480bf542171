/*
 * Stores line-ups as text in the device settings, one entry per slot, and beside them the id each
 * game mode has chosen. Reading goes from mode to id, to slot, to text; where a step finds nothing
 * usable, the account's main team steps in.
 */
#include "state/LineUpData.h"

#include "config/StrSplit.h"
#include "engine/files.h"
#include "state/Shorthand.h"

std::string keyOf(LineUpMode mode) { return formatted("rw%02d", int(mode)); }
LineUpMode lineUpModeOf(const std::string& key) {
    for (int mode = 0; mode <= 10; ++mode)
        if (key == keyOf(LineUpMode(mode))) return LineUpMode(mode);
    return LineUpMode::None;
}

static const std::string separator = "$&*#|#*&$";

// Apart from the overload for modes: an enum class does not convert to int by itself, so the two
// cannot be mixed up.
static std::string keyOf(int slot) { return "camp0" + std::to_string(slot); }

static std::optional<LineUpData> parse(const std::string& saved, int slot) {
    std::vector<std::string> pieces;
    StrSplit::split(saved, separator, pieces);
    // The name and five heroes make six pieces. Any other number reads as nothing saved.
    if (pieces.size() != 6) return {};
    return LineUpData{pieces[0], {pieces.begin() + 1, pieces.end()}, slot};
}

std::string LineUpData::ToSaveString() const {
    std::string text = name;
    for (const std::string& hero : heroIds) text += separator + hero;
    return text;
}
void LineUpData::Save() const { Settings::setText(keyOf(slot), ToSaveString()); }
void LineUpData::Destroy() const { Settings::setText(keyOf(slot), ""); }

std::optional<LineUpData> LineUpData::read(int slot) {
    if (slot < 0 || slot >= most) return {};
    return parse(Settings::text(keyOf(slot)), slot);
}
LineUpData LineUpData::ofMainTeam() { return {words(10418), account().getNomalLineupVector(), 0}; }

bool LineUpData::canBeCalled(const std::string& name) {
    // Tries the real round trip. A name that contains the separator splits into seven pieces or
    // more and is refused.
    const auto back = parse(LineUpData{name, std::vector<std::string>(5, "0")}.ToSaveString(), 0);
    return back && back->name == name;
}

// Until one is chosen the first counts: it is what the editor shows.
int LineUpData::chosenId(LineUpMode mode) {
    const int id = Settings::number(keyOf(mode));
    // Ids start at 100, so 0 can only mean that none was chosen.
    return id == 0 ? firstId : id;
}

std::vector<std::string> LineUpData::chosenHeroes(LineUpMode mode) {
    // Id 103 is slot 3. read() refuses slots outside 0 to 9.
    const auto saved = read(chosenId(mode) - firstId);
    return saved ? saved->heroIds : account().getNomalLineupVector();
}

Cmd::Team teamMessage(const std::vector<std::string>& cards) {
    Cmd::Team team;
    int total = 0;
    for (const std::string& card : cards) {
        const int hero = account().getHeroNetIDWithConfigID(std::atoi(card.c_str()));
        const int power = hero > 0 ? account().getHeroWarDataWithID(hero).power : 0;
        // Every card adds an entry, even with power 0, so that both lists keep the positions.
        // Powers 1200, 0 and 800 give a total of 2000.
        team.add_list(hero);
        team.add_flist(power);
        total += power;
    }
    team.set_ftcapacity(total);
    return team;
}
