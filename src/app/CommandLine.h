// The options of the program's command line. `Help` lists them.
#pragma once

#include <optional>
#include <string>

struct CommandLine {
    static const char* const Help;

    /// Throws `Host::ArgumentException` with a message for the user if an option is not understood.
    static CommandLine Parse(int count, const char* const* words);

    bool isHeadless = false;
    bool isDesktop = false;
    bool wantsDebugTools = false;
    bool wantsHelp = false;
    std::optional<int> frames;
    std::optional<int> frameRate;
    std::optional<int> slowMachine;
    std::string scene;
    std::string picture;
    std::string pictureFolder;
    std::string playthrough;
    std::string body;
    std::string contentFolder;
    std::string userFolder;
};
