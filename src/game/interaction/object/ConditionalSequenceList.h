// Says which sequence an object plays: a fixed one, or the first of a list whose condition holds.
//
//     "m_Sequence": {"m_IsFixed": false, "m_FixedSequence": "#otherwise",
//                    "m_ConditionalSequenceList": [{"m_EvaluateCondition": {...}, "m_Sequence": "#atNight"}]}
//
// With `m_IsFixed` the conditions are ignored. Otherwise they are evaluated at each call, outside of any sequence.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/objects/Ref.h"

#include <algorithm>
#include <vector>

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::InteractableObject {

class ConditionalSequence {
    HOST_TYPE(ConditionalSequence, void, HOST_FIELD(m_EvaluateCondition), HOST_FIELD(m_Sequence))

public:
    const Host::Ref<Velin::BaseSequenceComponent>& Sequence() const { return m_Sequence; }
    bool HasSequence() const { return static_cast<bool>(m_Sequence); }
    bool Evaluate() const { return m_EvaluateCondition.CalculateConditions(nullptr); }

private:
    Velin::ParamConditionsNestable m_EvaluateCondition;
    Host::Ref<Velin::BaseSequenceComponent> m_Sequence;  // may be empty: then nothing plays while the condition holds
};

/// `TEntry` is `ConditionalSequence`, or derived from it.
template <class TEntry>
class ConditionalSequenceListOf {
    HOST_TYPE(ConditionalSequenceListOf, void, HOST_FIELD(m_IsFixed), HOST_FIELD(m_FixedSequence),
              HOST_FIELD(m_ConditionalSequenceList))

public:
    /// Returns the sequence of the first entry whose condition holds, or else the fixed one. Either may be empty.
    const Host::Ref<Velin::BaseSequenceComponent>& GetCurrent() const {
        const TEntry* const entry = CurrentEntry();
        return entry ? entry->Sequence() : m_FixedSequence;
    }

    /// Whether any sequence is named, whatever `IsFixed()` and the conditions say.
    bool HasSequsnce() const {
        return m_FixedSequence || std::ranges::any_of(m_ConditionalSequenceList, &TEntry::HasSequence);
    }

    bool IsFixed() const { return m_IsFixed; }
    const std::vector<TEntry>& ConditionalSequenceListInstance() const { return m_ConditionalSequenceList; }

protected:
    const Host::Ref<Velin::BaseSequenceComponent>& FixedSequence() const { return m_FixedSequence; }

    /// Returns the first entry whose condition holds. Null when the list is fixed or no condition holds.
    const TEntry* CurrentEntry() const {
        if (m_IsFixed) {
            return nullptr;
        }
        const auto found = std::ranges::find_if(m_ConditionalSequenceList, &TEntry::Evaluate);
        return found != m_ConditionalSequenceList.end() ? &*found : nullptr;
    }

private:
    bool m_IsFixed = true;
    Host::Ref<Velin::BaseSequenceComponent> m_FixedSequence;
    std::vector<TEntry> m_ConditionalSequenceList;
};

using ConditionalSequenceList = ConditionalSequenceListOf<ConditionalSequence>;

}  // namespace Fennic::InteractableObject
