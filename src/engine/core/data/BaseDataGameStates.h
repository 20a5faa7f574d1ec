// The tables that declare the story's switches and variables: their names and initial values. What no table declares
// can be used all the same; it begins as off or 0.
//
//     const int index = database->FileSwitches->FindIndexByName("MetGuide");
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/MergeableData.h"
#include "host/objects/types/Type.h"

#include <fmt/format.h>

#include <memory>
#include <string>

namespace Fennic::Velin {

/// Declares one switch or variable.
template <class T>
class BaseParamGameStateData : public IMergeableDataParam {
    HOST_TYPE(BaseParamGameStateData, void, HOST_FIELD(Index), HOST_FIELD(Status), HOST_FIELD(Name),
              HOST_FIELD(DisplayName), HOST_FIELD(GroupName), HOST_FIELD(InitialValue), HOST_FIELD(SaveType))

public:
    int MergeIndex() const override { return Index; }
    std::string ToString() const { return fmt::format("ID:{}({},{})", Index, GroupName, Name); }

    int Index = 0;
    DataStatusType Status = DataStatusType::FromExternalObsolete;
    std::string Name;
    std::string DisplayName;  // for debug texts
    std::string GroupName;
    T InitialValue{};
    StateSaveType SaveType = StateSaveType::Normal;
};

class ParamGameStateBoolData : public BaseParamGameStateData<bool> {
    HOST_TYPE(ParamGameStateBoolData, BaseParamGameStateData<bool>)
};
class ParamGameStateIntData : public BaseParamGameStateData<int> {
    HOST_TYPE(ParamGameStateIntData, BaseParamGameStateData<int>)
};

template <class TParam>
class BaseDataGameStates : public MergeableData<TParam> {
    HOST_TYPE(BaseDataGameStates, MergeableData<TParam>)

public:
    /// The first row with the name; empty when there is none.
    std::shared_ptr<TParam> FindByName(const std::string& name) const {
        return FindFirstRow(this->Params, &TParam::Name, name);
    }
    int FindIndexByName(const std::string& name) const {
        const auto row = FindByName(name);
        return row ? row->Index : VelinDefine::InvalidIndex;
    }
};

class DataGameSwitches : public BaseDataGameStates<ParamGameStateBoolData> {
    HOST_TYPE(DataGameSwitches, BaseDataGameStates<ParamGameStateBoolData>)
};
class DataGameVariables : public BaseDataGameStates<ParamGameStateIntData> {
    HOST_TYPE(DataGameVariables, BaseDataGameStates<ParamGameStateIntData>)
};

}  // namespace Fennic::Velin
