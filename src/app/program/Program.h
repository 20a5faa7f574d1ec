// The whole game in its world, as the command line, playthroughs and tests run it:
//
//     Program program({.application = facts, .device = Host::PictureDevice::Window, .isHeard = true});
//     program.Open({});
//     while (Host::Application::IsRunning()) {
//         program.RunFrame();
//     }
#pragma once

#include "app/playthrough/IPlayedGame.h"
#include "host/World.h"
#include "host/headset/SimulatedHeadset.h"

#include <chrono>
#include <filesystem>
#include <optional>

namespace Fennic::Solvane {

struct ProgramOptions {
    Host::ApplicationFacts application{};

    /// `Memory` draws only the frames of which a picture is saved.
    Host::PictureDevice device = Host::PictureDevice::None;

    /// Where `TakePicture` saves; empty for a run without pictures.
    std::filesystem::path pictureFolder{};

    bool isHeard = false;

    /// A window asks the computer for a real headset.
    bool wantsHeadset = false;

    /// Every game that is opened gets the debug tools, also one whose start does not ask for them.
    bool hasDebugTools = false;

    /// Makes every run take the same course, whatever the speed of the computer: each frame lasts `ExactFrame` and
    /// waits for all loading, no work is put off for lack of time, and random numbers come from a fixed seed.
    bool isExact = false;
};

class Program : public IPlayedGame {
public:
    static constexpr double ExactFrame = 1.0 / 60;  // seconds

    explicit Program(ProgramOptions options) : m_options(std::move(options)) {}
    ~Program() override { Close(); }

    bool IsOpen() const override { return m_world.has_value(); }

    /// Begins the boot, which ends the program as failed when it cannot start the game. Throws `MissingFolderException`
    /// when the content folder holds no story.
    void Open(const GameStart& start) override;
    void Close();

    void RunFrame() override;

    void TakePicture(const std::string& name) override;

    /// Draws a few frames, and saves the last as a PNG file. Needs a device.
    void SavePicture(const std::filesystem::path& file);

private:
    using Clock = std::chrono::steady_clock;

    void RunFramesOfPicture();
    double WaitForNextFrame();

    ProgramOptions m_options;
    std::optional<Host::World> m_world;
    std::optional<Host::SimulatedHeadset> m_headset;
    Clock::time_point m_lastFrame;
};

}  // namespace Fennic::Solvane
