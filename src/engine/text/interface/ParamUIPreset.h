// Settings of the interface for each `VelinPreset::InterfaceType`. The rig and the text window controller have lists of
// these records, with one entry for each type in the order of the enumeration.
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

/// The local position and scale of the text window controller, and how its texts appear.
struct ParamUIPresetText {
    HOST_TYPE(ParamUIPresetText, void, HOST_FIELD(Position), HOST_FIELD(Scale), HOST_FIELD(IsFadeText))

public:
    glm::vec3 Position{0};
    glm::vec3 Scale{1};
    bool IsFadeText = true;  // if false, body texts appear at once
};

/// The look of each text window, and how it disappears.
struct ParamUIPresetTextWindow {
    HOST_TYPE(ParamUIPresetTextWindow, void, HOST_FIELD(HasBack), HOST_FIELD(PositionToDisappear))

public:
    bool HasBack = true;               // whether the back plate is visible
    glm::vec3 PositionToDisappear{0};  // the local position to which a window slides when it disappears
};

/// Looks up presets in an authored list. For a missing entry it returns a default record, and logs one error with the
/// name of the list.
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
