// The game that a playthrough controls: either the whole program (Program.h), or a smaller set-up for a test.
#pragma once

#include <optional>
#include <string>

namespace Fennic::Solvane {

/// The options for opening the game. Without a scene and a node, it starts as it does for a player.
struct GameStart {
    std::string scene{};
    std::optional<int> node{};   // the node of the storyline at which the game begins
    bool hasHeadset = false;     // whether there is a simulated headset
    float eyes = 1.6f;           // height of the headset above the floor of the player's room, in metres
    std::string language{};      // the language of the device, such as "ja"; empty for the real one
    bool hasDebugTools = false;  // whether there are debug tools, as with the option --debug
};

class IPlayedGame {
public:
    virtual ~IPlayedGame() = default;

    virtual bool IsOpen() const = 0;

    /// Opens the game, and closes it first if it is open. The saves are kept.
    virtual void Open(const GameStart& start) = 0;

    virtual void RunFrame() = 0;

    /// Runs a few frames. If the game takes pictures, saves the last one as a picture with this name.
    virtual void TakePicture(const std::string& name) = 0;

    /// Whether the last frame was shown in a window, as a picture of a single colour.
    virtual bool ShowsOneColour() { return false; }
};

}  // namespace Fennic::Solvane
