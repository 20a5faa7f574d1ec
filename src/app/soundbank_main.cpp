// Makes the game's sound banks, and the tables that list them, from the cue sheets of a content folder.
#include "app/soundbank/SoundProjectWriter.h"

#include <fmt/format.h>

#include <cstdio>
#include <exception>
#include <map>
#include <string>

int main(int count, char** words) {
    std::map<std::string, std::string> options{{"--keys", ""}, {"--cache", ""}};
    int next = 3;
    for (; next + 1 < count && options.contains(words[next]); next += 2) {
        options[words[next]] = words[next + 1];
    }
    if (next != count) {
        std::fputs("Usage: fennic-soundbank <content> <output> [--keys <file>] [--cache <folder>]\n", stderr);
        return 2;
    }
    try {
        const auto keys = options["--keys"].empty() ? Host::SoundKeys() : Host::SoundKeys::Read(options["--keys"]);
        SoundBank::WriteSoundProject(SoundBank::SoundSources(words[1], options["--cache"]), keys, words[2]);
        return 0;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "error: {}\n", failure.what());
        return 1;
    }
}
