// The table of the engine's own selection controller, at "Velin/Data/SelectionSet". Each set lists its answers, called
// faces, and what each of them writes to the save file:
//
//     { "Index": 1, "Faces": [
//         { "FaceIndex": 1, "StateSetters": [ { "TargetType": "Variable", "TargetIndex": 5, "FactorValue": 2 } ] },
//         { "FaceIndex": 2 } ] }
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/BaseDataSelectionSet.h"
#include "engine/core/data/RowDictionary.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// Changes one switch or variable of the save file.
struct ParamSelectionStateSetter {
    HOST_TYPE(ParamSelectionStateSetter, void, HOST_FIELD(TargetType), HOST_FIELD(TargetIndex),
              HOST_FIELD(VariableOperand), HOST_FIELD(FactorValue))

public:
    StateParameterType TargetType = StateParameterType::Switch;
    int TargetIndex = 0;
    OperandType VariableOperand = OperandType::Add;  // the bit operands leave the variable as it is
    int FactorValue = 0;                             // a switch goes on for anything but 0
};

/// What an answer does to a relation. The controller does not apply it.
struct ParamSelectionRelationEffect {
    HOST_TYPE(ParamSelectionRelationEffect, void, HOST_FIELD(RelationIndex), HOST_FIELD(Value))

public:
    int RelationIndex = 0;  // above 0 when there is an effect
    int Value = 0;
};

/// One answer.
struct ParamSelectionFace {
    HOST_TYPE(ParamSelectionFace, void, HOST_FIELD(FaceIndex), HOST_FIELD(TextIndex), HOST_FIELD(StateSetters),
              HOST_FIELD(RelationEffectUp), HOST_FIELD(RelationEffectDown))

public:
    bool HasRelationEffectUp() const { return RelationEffectUp.RelationIndex > 0; }
    bool HasRelationEffectDown() const { return RelationEffectDown.RelationIndex > 0; }
    bool HasAnyRelationEffect() const { return HasRelationEffectUp() || HasRelationEffectDown(); }

    int FaceIndex = 0;  // the answer's number, from 1
    int TextIndex = 0;
    std::vector<ParamSelectionStateSetter> StateSetters;  // applied in this order
    ParamSelectionRelationEffect RelationEffectUp;
    ParamSelectionRelationEffect RelationEffectDown;
};

class ParamSelectionSet final : public BaseParamSelectionSet {
    HOST_TYPE(ParamSelectionSet, BaseParamSelectionSet, HOST_FIELD(Index), HOST_FIELD(IdendityName), HOST_FIELD(Status),
              HOST_FIELD(Faces))

public:
    int ID() const override { return Index; }

    /// The faces by their index, as they were at the first call. Throws `DuplicateKeyException` when two share one.
    const RowDictionary<ParamSelectionFace>& DictFaces();

    int Index = 0;
    std::string IdendityName;
    DataStatusType Status = DataStatusType::FromEditor;
    std::vector<std::shared_ptr<ParamSelectionFace>> Faces;

private:
    std::optional<RowDictionary<ParamSelectionFace>> _dictFaces;
};

class DataSelectionSet final : public BaseDataSelectionSet {
    HOST_TYPE(DataSelectionSet, BaseDataSelectionSet, HOST_FIELD(m_params))

public:
    std::vector<std::shared_ptr<BaseParamSelectionSet>> Params() const override {
        return {m_params.begin(), m_params.end()};
    }

    /// The sets by their index, as of the last `MakeDictionary`. Of several with one index the last counts.
    const RowDictionary<ParamSelectionSet>& DictParams() const { return _dictParams; }
    void MakeDictionary() { _dictParams = {m_params, &ParamSelectionSet::Index}; }

private:
    std::vector<std::shared_ptr<ParamSelectionSet>> m_params;
    RowDictionary<ParamSelectionSet> _dictParams;
};

}  // namespace Fennic::Velin
