// Adds text tables to the content of a rig:
//
//     Platform::RigOptions options;
//     AddTable(options, "Scenario/7/English", "DataScenarioText", R"({"m_index": 1, "m_text": "Hello."})");
#pragma once

#include "engine/EngineRig.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin {

/// `name` is the address below "Velin/Text".
inline void AddTable(Platform::RigOptions& options, const std::string& name, const std::string& type,
                     const std::string& rows) {
    const std::string file = "texts/" + name + ".json";
    options.files.emplace_back(file, R"({"Params": [)" + rows + "]}");
    options.catalogue +=
        fmt::format(R"(, {{"address": "Velin/Text/{}", "file": "{}", "type": "{}"}})", name, file, type);
}

inline StateConfig& PlayerOptions() {
    return *VelinManager::States()->Config();
}

}  // namespace Fennic::Velin
