// What a playthrough needs of the game that it plays: the whole program (Program.h), or the rig of a test.
#pragma once

#include <optional>
#include <string>

namespace Fennic::Solvane {

/// How the game is opened. Without a scene and a node, it begins as it does for a player.
struct GameStart {
    std::string scene{};
    std::optional<int> node{};   // of the storyline
    bool hasHeadset = false;     // the simulated one
    std::string language{};      // of the device, such as "ja"; empty for the real one
    bool hasDebugTools = false;  // as with the option --debug
};

class IPlayedGame {
public:
    virtual ~IPlayedGame() = default;

    virtual bool IsOpen() const = 0;

    /// Closes the game if it is open, and opens it on the same saves.
    virtual void Open(const GameStart& start) = 0;

    virtual void RunFrame() = 0;

    /// Lets a few frames pass and saves the last as a picture of this name, if the game takes pictures at all.
    virtual void TakePicture(const std::string& name) = 0;
};

}  // namespace Fennic::Solvane
