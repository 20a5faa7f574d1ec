/*
 * Finds the option for an examination by its number, and adds up what the examinations so far have
 * cost. Numbers without an option of their own fall back to the default option, in the single
 * lookup as in the total. The count is read from the state on each call and not stored here.
 */
#include "engine/player/examine/ParamEntityInteractionExamine.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/base/ClampToInt.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {
namespace {

void CheckOptionIndex(int index) {
    if (index < 1) {
        throw Host::ArgumentOutOfRangeException("index", std::to_string(index), "Option index must be 1 or greater.");
    }
}

}  // namespace

const ParamExamineOption& ParamEntityInteractionExamine::GetOption(int index) const {
    CheckOptionIndex(index);
    const auto stored = m_examineOptions.find(index);
    return stored == m_examineOptions.end() ? GetDefaultOption() : stored->second;
}

void ParamEntityInteractionExamine::AddOption(int index, const ParamExamineOption& option) {
    CheckOptionIndex(index);
    m_examineOptions[index] = option;
}

const ParamExamineOption& ParamEntityInteractionExamine::GetDefaultOption() const {
    return m_defaultOption ? *m_defaultOption : DefaultOptionParameter;
}

int ParamEntityInteractionExamine::ExamineCountOnCurrentSequence() const {
    return VelinManager::States()->GetCurrentSequenceExamineCount(Index);
}

const ParamExamineOption& ParamEntityInteractionExamine::GetNextExamineOption() const {
    // The sum is made in 64 bits, so a count at the top of the int range is clamped and does not
    // overflow.
    return GetOption(Host::ClampToInt(std::int64_t{ExamineCountOnCurrentSequence()} + 1));
}

// The count comes from a save file and may be huge, so the examinations are not walked one by one.
int ParamEntityInteractionExamine::GetPowerConsumed() const {
    const int count = std::max(ExamineCountOnCurrentSequence(), 0);
    std::int64_t consumed = 0;
    // Starts with all examinations at the default cost, and takes out those with their own option.
    // With a count of 5, options 1 (cost 2) and 7 (cost 9) and a default cost of 1, option 7 is
    // not reached yet, and the total is 2 + 4 * 1 = 6.
    std::int64_t withDefaultOption = count;
    for (const auto& [number, option] : m_examineOptions) {
        if (number >= 1 && number <= count) {
            consumed += option.PowerConsumes;
            --withDefaultOption;
        }
    }
    return Host::ClampToInt(consumed + withDefaultOption * GetDefaultOption().PowerConsumes);
}

bool ParamEntityInteractionExamine::IsUsedUp() const {
    // The map is sorted, so its last key is the highest number. Options 1 and 3 require three
    // examinations, and no options at all require one.
    const int last = m_examineOptions.empty() ? 1 : std::max(m_examineOptions.rbegin()->first, 1);
    return ExamineCountOnCurrentSequence() >= last && GetDefaultOption().PowerConsumes == 0;
}

}  // namespace Fennic::Velin
