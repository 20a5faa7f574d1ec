// The tables by which the game finds its cues, as data assets.
#pragma once

#include "app/soundbank/SoundSources.h"

#include <string>
#include <vector>

namespace SoundBank {

struct Table {
    std::string type;  // the class of the asset
    std::string name;
    std::string json;

    /// Under which the game asks for it.
    std::string Address() const;
};

std::vector<Table> MakeTables(const SoundSources& sources);

/// The entries by which the game's assets list the tables, each in a file of its name beside the catalogue.
std::string MakeCatalogue(const std::vector<Table>& tables);

}  // namespace SoundBank
