// The whole game with its own world. The command line, playthroughs and tests all run it in this way:
//
//     Program program({.application = facts, .device = Host::PictureDevice::Window, .isHeard = true});
//     program.Open({});
//     while (Host::Application::IsRunning()) {
//         program.RunFrame();
//     }
#pragma once

#include "app/playthrough/IPlayedGame.h"
#include "app/program/SlowMachine.h"
#include "host/World.h"
#include "host/headset/SimulatedHeadset.h"

#include <chrono>
#include <filesystem>
#include <optional>

namespace Fennic::Solvane {

struct ProgramOptions {
    static constexpr double ExactFrame = 1.0 / 60;  // seconds

    Host::ApplicationFacts application{};

    /// Where the picture goes. `Memory` only draws the frames that are saved as pictures.
    Host::PictureDevice device = Host::PictureDevice::None;
    glm::ivec2 pictureSize = Host::PictureOptions().size;

    /// The folder in which `TakePicture` saves; empty for no pictures.
    std::filesystem::path pictureFolder{};

    bool isHeard = false;

    /// Whether a window uses the computer's headset, if there is one.
    bool wantsHeadset = false;

    /// Whether there are always debug tools, even if a `GameStart` does not ask for them.
    bool hasDebugTools = false;

    /// Whether achievements are kept in a file of the player's folder if no headset has a service for them. Debug tools
    /// always do so.
    bool keepsAchievements = false;

    /// Makes every run identical, whatever the speed of the computer: each frame lasts `frameSeconds` and waits for all
    /// loading, no work is postponed for lack of time, and random numbers have a fixed seed.
    bool isExact = false;
    double frameSeconds = ExactFrame;

    /// Makes an exact run go as on a slow machine, which is a different one for each seed; see SlowMachine.h. Frames
    /// then last as long as that machine needs.
    std::optional<std::uint32_t> slowMachine{};
};

class Program : public IPlayedGame {
public:
    static constexpr double ExactFrame = ProgramOptions::ExactFrame;

    explicit Program(ProgramOptions options);
    ~Program() override { Close(); }

    bool IsOpen() const override { return m_world.has_value(); }

    /// Opens the game and starts its boot. If the boot cannot start the game, the program ends with a failure. Throws
    /// `MissingFolderException` if the content folder contains no story.
    void Open(const GameStart& start) override;
    void Close();

    void RunFrame() override;

    void TakePicture(const std::string& name) override;
    bool ShowsOneColour() override;

    /// Draws a few frames, and saves the last one as a PNG file. Needs a picture device.
    void SavePicture(const std::filesystem::path& file);

private:
    using Clock = std::chrono::steady_clock;

    void RunFramesOfPicture();
    double WaitForNextFrame();

    ProgramOptions m_options;
    std::optional<SlowMachine> m_slowMachine;
    std::optional<Host::World> m_world;
    std::optional<Host::SimulatedHeadset> m_headset;
    Clock::time_point m_lastFrame;
};

}  // namespace Fennic::Solvane
