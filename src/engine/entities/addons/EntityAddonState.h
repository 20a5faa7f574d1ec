// Declares variables of an entity. They keep their default values, and are not part of any save file.
//
//     { "$type": "EntityAddonState", "m_stateInfos": [ { "DisplayName": "Charges", "DefaultValue": 3 } ] }
#pragma once

#include "engine/entities/ParamEntityStateVariableInfo.h"
#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class EntityAddonState final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonState, BaseEntityAddon, HOST_FIELD(m_stateInfos), HOST_OPERATION(LoadStatesFromFile),
              HOST_OPERATION(SaveStatesFromFile))

public:
    /// Content may call these two. They change nothing, because the variables are not saved.
    void LoadStatesFromFile() {}
    void SaveStatesFromFile() {}

private:
    void OnAwake() override {
        for (const ParamEntityStateVariableInfo& info : m_stateInfos) {
            m_savedVariables.push_back(info.DefaultValue);
        }
    }
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}

    std::vector<ParamEntityStateVariableInfo> m_stateInfos;
    std::vector<int> m_savedVariables;  // one for each entry above
};

}  // namespace Fennic::Velin
