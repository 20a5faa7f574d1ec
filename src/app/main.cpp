// The game: opens a window, or none, and runs frame after frame until the player has enough.
#include "app/CommandLine.h"
#include "app/playthrough/Playthrough.h"
#include "game/GameTypes.h"
#include "game/visit/Visit.h"
#include "host/World.h"
#include "host/base/Errors.h"
#include "host/base/ReadText.h"
#include "host/content/Assets.h"
#include "host/frame/Worker.h"
#include "host/picture/Picture.h"

#include <fmt/format.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <thread>

namespace {

using Clock = std::chrono::steady_clock;

constexpr double LongestFrame = 1.0 / 3;  // after a pause of the whole machine the game does not leap
constexpr double HeadlessFrame = 1.0 / 60;

/// The folder "content" beside the program, or beside a folder that it lies in.
std::filesystem::path FindContent() {
    const auto program = std::filesystem::canonical("/proc/self/exe");
    for (auto folder = program.parent_path(); folder != folder.root_path(); folder = folder.parent_path()) {
        if (std::filesystem::is_directory(folder / "content")) {
            return folder / "content";
        }
    }
    throw Host::MissingFolderException("The story was not found. --content FOLDER says where it is.");
}

std::string WholePath(const std::filesystem::path& path) {
    return std::filesystem::absolute(path).lexically_normal().string();
}

Host::ApplicationFacts FactsFor(const CommandLine& line) {
    Host::ApplicationFacts facts = Host::Application::FactsOfThisMachine();
    facts.contentFolder = WholePath(line.contentFolder.empty() ? FindContent().string() : line.contentFolder);
    facts.streamingFolder = facts.contentFolder + "/streaming";
    if (!line.userFolder.empty()) {
        facts.userFolder = WholePath(line.userFolder);
    }
    std::filesystem::create_directories(facts.userFolder);
    return facts;
}

Host::PictureDevice DeviceFor(const CommandLine& line) {
    if (!line.isHeadless) {
        return Host::PictureDevice::Window;
    }
    return line.picture.empty() ? Host::PictureDevice::None : Host::PictureDevice::Memory;
}

/// Measures how long the last frame took. Keeps to the frame rate that the game asks for.
class FrameTimer {
public:
    double Next() {
        const int rate = Host::Application::TargetFrameRate();
        if (rate > 0) {
            std::this_thread::sleep_until(
                m_last + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1.0 / rate)));
        }
        const auto now = Clock::now();
        const double seconds = std::chrono::duration<double>(now - std::exchange(m_last, now)).count();
        return std::min(seconds, LongestFrame);
    }

private:
    Clock::time_point m_last = Clock::now();
};

void Play(const CommandLine& line) {
    Host::World world({.application = FactsFor(line),
                       .picture = {.device = DeviceFor(line)},
                       .types = {Fennic::Solvane::RegisterGameTypes}});
    const bool isScripted = !line.playthrough.empty();
    const bool isExact = line.isHeadless && (line.frames || isScripted);
    if (isExact) {
        Host::Assets::SetLoadBudget(std::nullopt);  // nothing depends on how fast the machine is
    }
    const auto playthrough =
        isScripted ? Fennic::Solvane::PlayThroughAsync(Host::ReadText(line.playthrough)) : Host::Task<>();
    Fennic::Solvane::Visit::BeginAsync({.isHeard = !line.isHeadless, .room = line.scene}).Forget();

    const auto isOver = [&](int frame) {
        return !Host::Application::IsRunning() || frame == line.frames || (isScripted && playthrough.IsDone());
    };
    FrameTimer timer;
    for (int frame = 0; !isOver(frame); ++frame) {
        world.Run(isExact ? HeadlessFrame : timer.Next());
        if (isExact) {
            Host::FinishWork();
        }
    }
    if (!line.picture.empty()) {
        Host::Picture::SavePng(line.picture);
    }
    if (!playthrough.IsDone()) {
        throw Fennic::Solvane::PlaythroughException("The program ended before its playthrough did.");
    }
    playthrough.Result();
}

}  // namespace

int main(int count, char** words) {
    std::signal(SIGXFSZ, SIG_IGN);  // a save file that is too large fails, and the game goes on
    try {
        const auto line = CommandLine::Parse(count, words);
        if (line.wantsHelp) {
            std::fputs(CommandLine::Help, stdout);
            return 0;
        }
        Play(line);
        return 0;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "{}\n", failure.what());
        return 1;
    }
}
