// The game: opens a window, or none, and runs frame after frame until the player has enough.
#include "app/CommandLine.h"
#include "app/playthrough/Playthrough.h"
#include "app/program/PlayerFolder.h"
#include "app/program/Program.h"
#include "host/base/Errors.h"
#include "host/base/ReadText.h"
#include "host/base/ScratchFolder.h"

#include <fmt/format.h>

#include <csignal>
#include <cstdio>
#include <filesystem>

namespace {

using Fennic::Solvane::PlayerFolder;
using Fennic::Solvane::Playthrough;
using Fennic::Solvane::Program;
using Fennic::Solvane::ProgramOptions;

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

/// Whether the run ends by itself, so that nobody may sit before it.
bool IsUnwatched(const CommandLine& line) {
    return line.frames || !line.playthrough.empty();
}

Host::PictureDevice DeviceFor(const CommandLine& line) {
    if (!line.isHeadless) {
        return Host::PictureDevice::Window;
    }
    return line.picture.empty() && line.pictureFolder.empty() ? Host::PictureDevice::None : Host::PictureDevice::Memory;
}

/// Takes the player's folder. Authors look at scenes and let scripts run beside the open game: those get a copy.
PlayerFolder TakeFolder(const CommandLine& line) {
    const std::string path =
        line.userFolder.empty() ? Host::Application::FactsOfThisMachine().userFolder : WholePath(line.userFolder);
    return PlayerFolder(path, IsUnwatched(line) || !line.scene.empty());
}

ProgramOptions OptionsFor(const CommandLine& line, const PlayerFolder& folder) {
    Host::ApplicationFacts facts = Host::Application::FactsOfThisMachine();
    facts.contentFolder = WholePath(line.contentFolder.empty() ? FindContent().string() : line.contentFolder);
    facts.userFolder = folder.Path();
    facts.keepsFocus = IsUnwatched(line);
    return {.application = facts,
            .device = DeviceFor(line),
            .pictureFolder = line.pictureFolder,
            .isHeard = !line.isHeadless,
            .wantsHeadset = !line.isDesktop && line.playthrough.empty(),
            .hasDebugTools = line.wantsDebugTools,
            .keepsAchievements = !line.playthrough.empty(),
            .isExact = line.isHeadless && IsUnwatched(line),
            .frameSeconds = line.frameRate ? 1.0 / *line.frameRate : ProgramOptions::ExactFrame,
            .slowMachine = line.slowMachine};
}

void Play(const CommandLine& line) {
    const PlayerFolder folder = TakeFolder(line);
    Program program(OptionsFor(line, folder));
    program.Open({.scene = line.scene});
    for (int frame = 0; Host::Application::IsRunning() && frame != line.frames; ++frame) {
        program.RunFrame();
    }
    if (!line.picture.empty()) {
        program.SavePicture(line.picture);
    }
}

void PlayScript(CommandLine line) {
    const Host::ScratchFolder emptySaves;
    if (line.userFolder.empty()) {
        line.userFolder = emptySaves.Path();
    }
    const PlayerFolder folder = TakeFolder(line);
    Program program(OptionsFor(line, folder));
    Playthrough playthrough(program);
    try {
        playthrough.Play(Host::ReadText(line.playthrough), line.body);
    } catch (const Fennic::Solvane::PlaythroughException&) {
        if (program.IsOpen() && !line.pictureFolder.empty()) {
            program.TakePicture("failure");
        }
        throw;
    }
    if (!line.picture.empty()) {
        program.SavePicture(line.picture);
    }
    program.Close();
    playthrough.CheckLog();
}

/// Returns why the program has failed, or an empty text. The terminal says so already.
std::string Run(const CommandLine& line) {
    try {
        line.playthrough.empty() ? Play(line) : PlayScript(line);
        return Host::Application::Failure();
    } catch (const std::exception& failure) {
        fmt::print(stderr, "{}\n", failure.what());
        return failure.what();
    }
}

}  // namespace

int main(int count, char** words) {
    std::signal(SIGXFSZ, SIG_IGN);  // a save file that is too large fails, and the game goes on
    CommandLine line;
    try {
        line = CommandLine::Parse(count, words);
    } catch (const Host::ArgumentException& mistake) {
        fmt::print(stderr, "{}\n", mistake.Message());
        return 1;
    }
    if (line.wantsHelp) {
        std::fputs(CommandLine::Help, stdout);
        return 0;
    }
    const std::string failure = Run(line);
    if (!failure.empty() && !line.isHeadless && !IsUnwatched(line)) {
        Host::ShowMessage("Solvane", failure);  // whoever has started the game by its icon sees no terminal
    }
    return failure.empty() ? 0 : 1;
}
