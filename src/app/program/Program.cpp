#include "app/program/Program.h"

#include "app/playthrough/Body.h"
#include "debug/DebugTools.h"
#include "debug/DebugTypes.h"
#include "game/GameTypes.h"
#include "game/boot/BootRequest.h"
#include "host/base/Errors.h"
#include "host/base/Random.h"
#include "host/content/Assets.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Worker.h"
#include "host/picture/Picture.h"

#include <fmt/format.h>

#include <cstdlib>
#include <limits>
#include <thread>

namespace Fennic::Solvane {
namespace {

/// Takes real time and chance out of the game's course. A slow machine seeds the chance itself, and reads files on
/// workers.
void MakeRepeatable(bool isSlow) {
    Host::Assets::SetLoadBudget(isSlow ? std::optional(0.0) : std::nullopt);
    Host::FrameBudget::SetFactor(std::numeric_limits<double>::infinity());
    if (!isSlow) {
        Host::Random::Seed(1);
    }
}

}  // namespace

Program::Program(ProgramOptions options) : m_options(std::move(options)) {
    if (m_options.slowMachine) {
        m_slowMachine.emplace(*m_options.slowMachine);
    }
}

void Program::Open(const GameStart& start) {
    Close();
    Host::ApplicationFacts facts = m_options.application;
    if (!std::filesystem::exists(facts.contentFolder + "/project.json")) {
        throw Host::MissingFolderException(fmt::format("There is no story in {}.", facts.contentFolder));
    }
    facts.streamingFolder = facts.contentFolder + "/streaming";
    if (!start.language.empty()) {
        facts.deviceLanguage = start.language;
    }
    const bool hasDebugTools = m_options.hasDebugTools || start.hasDebugTools;
    if (hasDebugTools || m_options.keepsAchievements) {
        setenv("SOLVANE_ACHIEVEMENTS_DEBUG", "true", false);  // unless the caller has set it
    }
    std::error_code everySaveReportsIt;
    std::filesystem::create_directories(facts.userFolder, everySaveReportsIt);
    if (m_slowMachine) {
        m_slowMachine->Begin();
    }
    m_world.emplace(Host::WorldOptions{.application = facts,
                                       .picture = {.device = m_options.device,
                                                   .size = m_options.pictureSize,
                                                   .wantsHeadset = m_options.wantsHeadset,
                                                   .textWhileNotWorn = {"Player", "PUT_ON_HEADSET"}},
                                       .types = {RegisterGameTypes, RegisterDebugTypes}});
    Host::Picture::SetDrawing(m_options.device == Host::PictureDevice::Window);
    if (m_options.isExact) {
        MakeRepeatable(m_slowMachine.has_value());
    }
    if (start.hasHeadset) {
        m_headset.emplace();
        m_headset->head.position.y = start.eyes;
        m_headset->left.grip = HandAtRest(Host::Hand::Left, m_headset->head);
        m_headset->right.grip = HandAtRest(Host::Hand::Right, m_headset->head);
    }
    BeginBoot({.isHeard = m_options.isHeard, .scene = start.scene, .node = start.node});
    if (hasDebugTools) {
        OpenDebugToolsAsync().Forget();
    }
    m_lastFrame = Clock::now();
}

void Program::Close() {
    m_headset.reset();
    m_world.reset();
    Host::FrameBudget::SetFactor(1);
}

void Program::RunFrame() {
    if (m_options.isExact) {
        Host::FinishWork();  // what the caller has begun since the last frame
        m_world->Run(m_slowMachine ? m_slowMachine->NextFrame() : m_options.frameSeconds);
        Host::FinishWork();
    } else {
        m_world->Run(WaitForNextFrame());
    }
}

// Waits for the headset's display, or else keeps to the frame rate that the game asks for. Returns how long the next
// frame lasts.
double Program::WaitForNextFrame() {
    using Seconds = std::chrono::duration<double>;
    constexpr double LongestFrame = 1.0 / 3;  // after a pause of the whole computer the game does not leap
    const std::optional<double> sinceLast = Host::Headset::WaitForFrame();
    if (!sinceLast) {
        const int wanted = Host::Application::TargetFrameRate();
        const int rate = wanted > 0 ? wanted : Host::Application::UsualFrameRate();
        std::this_thread::sleep_until(m_lastFrame + Seconds(1.0 / rate));
    }
    const auto now = Clock::now();
    const Seconds passed = now - std::exchange(m_lastFrame, now);
    return std::min(sinceLast.value_or(passed.count()), LongestFrame);
}

void Program::TakePicture(const std::string& name) {
    if (m_options.pictureFolder.empty()) {
        return RunFramesOfPicture();  // so that a script takes the same course with and without pictures
    }
    std::filesystem::create_directories(m_options.pictureFolder);
    SavePicture(m_options.pictureFolder / (name + ".png"));
}

bool Program::ShowsOneColour() {
    constexpr int Tolerance = 8;  // of 255, in each channel
    if (m_options.device != Host::PictureDevice::Window) {
        return false;
    }
    const std::vector<std::uint32_t> pixels = Host::Picture::Capture().pixels;
    const auto isLikeFirst = [first = pixels.front()](std::uint32_t pixel) {
        const auto differs = [&](int bit) {
            return std::abs(int(pixel >> bit & 255) - int(first >> bit & 255)) > Tolerance;
        };
        return pixel == first || !(differs(0) || differs(8) || differs(16));
    };
    return std::ranges::all_of(pixels, isLikeFirst);
}

void Program::SavePicture(const std::filesystem::path& file) {
    Host::Picture::SetDrawing(true);
    RunFramesOfPicture();
    Host::Picture::SavePng(file);
    Host::Picture::SetDrawing(m_options.device == Host::PictureDevice::Window);
}

// The first frame fills the textures that passes leave for the next one.
void Program::RunFramesOfPicture() {
    RunFrame();
    RunFrame();
}

}  // namespace Fennic::Solvane
