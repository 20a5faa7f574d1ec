// How the interface behaves under each `VelinPreset::InterfaceType`. The rig and the text window controller keep lists
// of these records, with one entry for each type in the order of their values.
#pragma once

#include "engine/core/data/VelinPreset.h"
#include "host/objects/types/Type.h"

#include <glm/vec3.hpp>

#include <string_view>
#include <vector>

namespace Fennic::Velin {

/// Which axes of the interface rig follow the head.
struct ParamUIPresetMain {
    HOST_TYPE(ParamUIPresetMain, void, HOST_FIELD(MainPivotPitchRotatable), HOST_FIELD(MainPivotYawRotatable))

public:
    bool MainPivotPitchRotatable = true;
    bool MainPivotYawRotatable = true;
};

/// Where the text window controller stands in its parent, and how its texts appear.
struct ParamUIPresetText {
    HOST_TYPE(ParamUIPresetText, void, HOST_FIELD(Position), HOST_FIELD(Scale), HOST_FIELD(IsFadeText))

public:
    glm::vec3 Position{0};
    glm::vec3 Scale{1};
    bool IsFadeText = true;  // off, a body text is there at once
};

/// How each text window looks and leaves.
struct ParamUIPresetTextWindow {
    HOST_TYPE(ParamUIPresetTextWindow, void, HOST_FIELD(HasBack), HOST_FIELD(PositionToDisappear))

public:
    bool HasBack = true;               // whether the back plate is shown
    glm::vec3 PositionToDisappear{0};  // the local offset to which a window slides on its way out
};

/// Looks presets up in one authored list. A missing entry gives the default record, and one error that names the list.
class PresetLookup {
public:
    explicit PresetLookup(std::string_view listName) : m_listName(listName) {}

    template <class Preset>
    Preset Find(const std::vector<Preset>& presets, VelinPreset::InterfaceType type) {
        if (const auto index = static_cast<std::size_t>(type); index < presets.size()) {
            return presets[index];
        }
        ReportOnce(type);
        return {};
    }

private:
    void ReportOnce(VelinPreset::InterfaceType type);

    std::string_view m_listName;
    bool m_hasReported = false;
};

}  // namespace Fennic::Velin
