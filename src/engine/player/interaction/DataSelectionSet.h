// The table of choices for the engine's own selection controller, at "Velin/Data/SelectionSet". Each set lists its
// answers, called faces, and the changes that each answer makes in the save file:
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
    OperandType VariableOperand = OperandType::Add;  // the bitwise operands have no effect
    int FactorValue = 0;                             // for a switch, 0 is off and any other value is on
};

/// The effect of an answer on a relation. The engine's controller does not apply it.
struct ParamSelectionRelationEffect {
    HOST_TYPE(ParamSelectionRelationEffect, void, HOST_FIELD(RelationIndex), HOST_FIELD(Value))

public:
    int RelationIndex = 0;  // 0 or less for no effect
    int Value = 0;
};

/// One answer of a selection set.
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

    /// Returns the faces by their index. The dictionary is built at the first call, which throws
    /// `DuplicateKeyException` when two faces have the same index.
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

    /// The sets by their index, as of the last `MakeDictionary`. If several sets have the same index, the last one is
    /// used.
    const RowDictionary<ParamSelectionSet>& DictParams() const { return _dictParams; }
    void MakeDictionary() { _dictParams = {m_params, &ParamSelectionSet::Index}; }

private:
    std::vector<std::shared_ptr<ParamSelectionSet>> m_params;
    RowDictionary<ParamSelectionSet> _dictParams;
};

}  // namespace Fennic::Velin
