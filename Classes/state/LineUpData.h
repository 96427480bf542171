#pragma once

#include "Cmds.pb.h"

#include <optional>
#include <string>
#include <vector>

// One of the player's ten saved line-ups, kept on this device. Outside of the editor it is known by its id, slot + 100;
// UiCamp::GetCampInfoByID() reads it back.
//
// Each game mode remembers the id of the line-up that it fights with, under a key of its own: "rw00" the main team,
// "rw02" the tower, "rw03" the campaign after a lost battle, "rw04" the world boss, "rw05" the arena's defence, "rw06"
// chapters, "rw07" to "rw09" special copies.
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
    static int chosenId(const std::string& mode);
};

// What the server wants to know of a team: its heroes by position, and what they are worth.
Cmd::Team teamMessage(const std::vector<std::string>& cards);
