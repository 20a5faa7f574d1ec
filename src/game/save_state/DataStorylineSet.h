// The state with which a chapter begins, as presets that content defines. A preset belongs to a sequence and lists file
// switches or file variables with their values. A game that starts at that sequence gets the values that the story
// before it would have left.
//
//     { "m_params": [ { "ID": 200, "FlagIDList": [1, 4], "FlagValues": [true, false] } ] }
#pragma once

#include "engine/core/data/RowDictionary.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <utility>
#include <vector>

namespace Fennic::Solvane::Data {

/// The values of file switches. Other code calls this class `DataStorylineFlagSet::Param`.
struct DataStorylineFlagSetParam {
    HOST_TYPE(DataStorylineFlagSetParam, void, HOST_FIELD(ID), HOST_FIELD(FlagIDList), HOST_FIELD(FlagValues))

    int ID = 0;  // the sequence that it belongs to
    std::vector<int> FlagIDList;
    std::vector<bool> FlagValues;  // in the order of the list
};

/// The values of file variables. Other code calls this class `DataStorylineVariableSet::Param`.
struct DataStorylineVariableSetParam {
    HOST_TYPE(DataStorylineVariableSetParam, void, HOST_FIELD(ID), HOST_FIELD(VariableIDList),
              HOST_FIELD(VariableValues))

    int ID = 0;  // the sequence that it belongs to
    std::vector<int> VariableIDList;
    std::vector<int> VariableValues;  // in the order of the list
};

template <class TParam>
class BaseDataStorylineSet : public Host::Object {
    HOST_TYPE(BaseDataStorylineSet, Host::Object, HOST_FIELD(m_params))

public:
    using Param = TParam;

    const std::vector<std::shared_ptr<Param>>& Params() const { return m_params; }

    void AddParam(std::shared_ptr<Param> param) { m_params.push_back(std::move(param)); }

    /// Returns the first preset with this id, or null.
    std::shared_ptr<Param> FindByID(int id) const { return Velin::FindFirstRow(m_params, &Param::ID, id); }

    void Clear() { m_params.clear(); }

private:
    std::vector<std::shared_ptr<Param>> m_params;
};

class DataStorylineFlagSet final : public BaseDataStorylineSet<DataStorylineFlagSetParam> {
    HOST_TYPE(DataStorylineFlagSet, BaseDataStorylineSet<DataStorylineFlagSetParam>)
};
class DataStorylineVariableSet final : public BaseDataStorylineSet<DataStorylineVariableSetParam> {
    HOST_TYPE(DataStorylineVariableSet, BaseDataStorylineSet<DataStorylineVariableSetParam>)
};

}  // namespace Fennic::Solvane::Data
