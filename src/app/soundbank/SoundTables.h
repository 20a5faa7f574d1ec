// The tables by which the game finds its cues, as data assets.
#pragma once

#include "app/soundbank/SoundSources.h"

#include <string>
#include <vector>

namespace SoundBank {

struct Table {
    std::string type;     // the class of the asset
    std::string address;  // under which the game asks for it
    std::string json;
};

std::vector<Table> MakeTables(const SoundSources& sources);

}  // namespace SoundBank
