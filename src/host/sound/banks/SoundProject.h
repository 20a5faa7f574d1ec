// The sound project as authors wrote it: the categories, selectors, controls and bus settings that all cue sheets
// share.
#pragma once

#include "host/sound/mixer/SoundBuses.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// One effect of a control: it changes a volume, a pitch, a filter or a send, by a curve over the control's value.
struct ControlAct {
    enum class Target { Volume, Pitch, Low, High, Send };

    Target on = Target::Volume;
    std::string bus;  // the bus that it changes; empty: the cue, player or category that has the control
    std::string to;   // for `Send`, the later bus
    std::vector<std::pair<float, float>> curve{};  // points (control's value, result), joined by straight lines

    float At(float value) const;
};

struct SoundControl {
    float preset = 1;  // its value until the game sets one
    std::vector<ControlAct> acts;
};

struct SoundCategory {
    std::string name;
    std::vector<std::string> controls;
};

struct BusSetting {
    std::vector<BusPlan> buses;
    std::map<std::string, std::vector<BusSound>, std::less<>> snapshots;  // for each, the sound of all buses

    /// Returns the index of a bus, or -1.
    int Find(std::string_view bus) const;
};

struct SoundProject {
    std::vector<SoundCategory> categories;
    std::map<std::string, std::vector<std::string>, std::less<>> selectors;  // each selector with its labels
    std::map<std::string, SoundControl, std::less<>> controls;
    std::map<std::string, BusSetting, std::less<>> busSettings;
    std::vector<std::string> tags;
};

}  // namespace Host
