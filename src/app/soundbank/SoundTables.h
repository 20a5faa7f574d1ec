// Creates the data assets by which the game finds its sound cues, and the lip movements of its spoken lines.
#pragma once

#include "app/soundbank/SoundSources.h"

#include <string>
#include <vector>

namespace SoundBank {

struct Table {
    std::string type;     // the class of the asset
    std::string name;     // the name of its file, without ".json"
    std::string address;  // the address by which the game loads it
    std::string json;
};

std::vector<Table> MakeTables(const SoundSources& sources);

/// Returns the text of the catalogue, which lists the tables. Each table is in a file with its name beside the
/// catalogue.
std::string MakeCatalogue(const std::vector<Table>& tables);

}  // namespace SoundBank
