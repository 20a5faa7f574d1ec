#include "app/CommandLine.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <charconv>

const char* const CommandLine::Help =
    R"(solvane [options]

  --desktop           plays with mouse and keyboard, even when a headset is connected
  --debug             brings the debug screen (F4), the debug keys and the log overlay
  --headless          runs without a window
  --frames N          ends after N frames
  --frame-rate N      how many frames make a second in a run without a window; 60 when not given
  --slow-machine SEED plays without a window as on a slow machine: loads go on for many frames, and frames last
                      unevenly long, up to a third of a second; each seed from 1 on is another machine
  --scene NAME        skips splash and logo, and begins in this scene instead of the title
  --playthrough FILE  plays by a script, such as each .txt file below content/, and fails unless it comes true
  --body CHANGE       plays a script for a headset with another body, such as "seated" or "aside 0.8"
  --pictures FOLDER   saves the pictures that the script names, and failure.png if it fails
  --picture FILE      saves the last picture as a PNG file
  --content FOLDER    the story as the build puts it together; found beside or above the program when not given
  --user FOLDER       the player's saves, settings and logs; a script has empty ones when not given
  --help              shows this text

Without a window, --frames and --playthrough take the same course in every run: the time in the game does not depend on
how long a frame really takes.
)";

namespace {

int ToCount(std::string_view option, std::string_view word) {
    int count = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), count);
    if (error != std::errc() || end != word.data() + word.size() || count < 1) {
        throw Host::ArgumentException(fmt::format("{} needs a number from 1 on, not \"{}\".", option, word));
    }
    return count;
}

}  // namespace

CommandLine CommandLine::Parse(int count, const char* const* words) {
    CommandLine result;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = words[i];
        const auto next = [&]() -> std::string_view {
            if (++i == count) {
                throw Host::ArgumentException(fmt::format("Something is missing behind {}.", option));
            }
            return words[i];
        };
        if (option == "--headless") {
            result.isHeadless = true;
        } else if (option == "--desktop") {
            result.isDesktop = true;
        } else if (option == "--debug") {
            result.wantsDebugTools = true;
        } else if (option == "--help") {
            result.wantsHelp = true;
        } else if (option == "--frames") {
            result.frames = ToCount(option, next());
        } else if (option == "--frame-rate") {
            result.frameRate = ToCount(option, next());
        } else if (option == "--slow-machine") {
            result.slowMachine = ToCount(option, next());
        } else if (option == "--scene") {
            result.scene = next();
        } else if (option == "--playthrough") {
            result.playthrough = next();
        } else if (option == "--body") {
            result.body = next();
        } else if (option == "--picture") {
            result.picture = next();
        } else if (option == "--pictures") {
            result.pictureFolder = next();
        } else if (option == "--content") {
            result.contentFolder = next();
        } else if (option == "--user") {
            result.userFolder = next();
        } else {
            throw Host::ArgumentException(fmt::format("There is no option \"{}\". --help lists them.", option));
        }
    }
    if (result.isHeadless && !result.picture.empty() && !result.frames && result.playthrough.empty()) {
        throw Host::ArgumentException("Without a window, --picture needs an end: --frames or --playthrough.");
    }
    if (result.playthrough.empty() && !result.body.empty()) {
        throw Host::ArgumentException("--body needs a script: --playthrough.");
    }
    if (!result.playthrough.empty() && (result.frames || !result.scene.empty())) {
        throw Host::ArgumentException("A script says where it starts and ends: it takes neither --scene nor --frames.");
    }
    if (result.slowMachine &&
        (result.frameRate || !result.isHeadless || (!result.frames && result.playthrough.empty()))) {
        throw Host::ArgumentException(
            "--slow-machine needs --headless and an end, --frames or --playthrough, and makes its own --frame-rate.");
    }
    return result;
}
