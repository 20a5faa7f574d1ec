// fennic-soundbank <sources> <output> [--keys <file>]: makes the game's sound banks and the tables that list them.
#include "app/soundbank/SoundProjectWriter.h"

#include <fmt/format.h>

#include <cstdio>
#include <exception>
#include <string>
#include <vector>

int main(int count, char** words) {
    const std::vector<std::string> arguments(words + 1, words + count);
    const bool hasKeys = arguments.size() == 4 && arguments[2] == "--keys";
    if (arguments.size() != 2 && !hasKeys) {
        std::fputs("Usage: fennic-soundbank <sources> <output> [--keys <file>]\n", stderr);
        return 2;
    }
    try {
        const auto keys = hasKeys ? Host::SoundKeys::Read(arguments[3]) : Host::SoundKeys();
        SoundBank::WriteSoundProject(SoundBank::SoundSources(arguments[0]), keys, arguments[1]);
        return 0;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "error: {}\n", failure.what());
        return 1;
    }
}
