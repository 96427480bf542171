#pragma once

#include "Cmds.pb.h"

#include <optional>
#include <string>
#include <vector>

// Each game mode remembers which of the saved line-ups it fights with. Arena is the prison's, too; the team of the throne
// is hired, and what the editor shows for it never fights.
enum class LineUpMode : int { None = -1, MainTeam, Tower = 2, Throne, WorldBoss, Arena, Chapters, GoldCopy, TrainingCopy, OreCopy };
std::string keyOf(LineUpMode mode);               // "rw06", in the settings and in creation data
LineUpMode lineUpModeOf(const std::string& key);  // None: not such a key

// One of the player's ten saved line-ups, kept on this device. Outside of the editor it is known by its id, slot + 100.
struct LineUpData {
    static constexpr int most = 10, firstId = 100;

    std::string name;
    std::vector<std::string> heroIds;  // card ids of the positions 1 to 5, "0" where nobody stands
    int slot = 0;                      // 0 to 9

    std::string ToSaveString() const;
    void Save() const;
    void Destroy() const;              // nothing is saved in its slot any more

    static std::optional<LineUpData> read(int slot);
    static LineUpData ofMainTeam();                      // for who has none yet
    static bool canBeCalled(const std::string& name);    // else it could not be read back
    static int chosenId(LineUpMode mode);
    static std::vector<std::string> chosenHeroes(LineUpMode mode);  // none saved: the main team's
};

// What the server wants to know of a team: its heroes by position, and what they are worth.
Cmd::Team teamMessage(const std::vector<std::string>& cards);
