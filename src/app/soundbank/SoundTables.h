// The tables by which the game finds its cues, and the lip movements of its spoken lines, as data assets.
#pragma once

#include "app/soundbank/SoundSources.h"

#include <string>
#include <vector>

namespace SoundBank {

struct Table {
    std::string type;     // the class of the asset
    std::string name;     // of its file, without ".json"
    std::string address;  // under which the game asks for it
    std::string json;
};

std::vector<Table> MakeTables(const SoundSources& sources);

/// The entries by which the game's assets list the tables, each in a file of its name beside the catalogue.
std::string MakeCatalogue(const std::vector<Table>& tables);

}  // namespace SoundBank
