/*
 * Changes the trial's file variables through the state controller, and narrows its stream of
 * variable changes to the values of one index. Relative changes share a helper that reads, adds
 * and clamps.
 */
#include "game/investigation/trial/TrialStateUtils.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Errors.h"

namespace Fennic::Velin::TrialStateUtils {
namespace {

// The sum is made in 64 bits, so a large amount cannot overflow before the clamp. With limits 0
// and 1000, 990 plus 25 gives 1015, which is stored as 1000.
void AddWithin(int variable, std::int64_t amount, std::int64_t least, std::int64_t most) {
    VelinStateController& states = *VelinManager::States();
    states.SetFileVariable(variable,
                           static_cast<int>(std::clamp(states.GetFileVariable(variable) + amount, least, most)));
}

}  // namespace

void UpdateRetryRate(int value) {
    AddWithin(StateFileDefine::INDEX_TRIAL_RETRY_RATE, value, 0, MaxRetryRate);
}

void UpdateMental(MentalType type, int value) {
    if (type == MentalType::Relative) {
        AddWithin(StateFileDefine::INDEX_TRIAL_MENTAL, value, -MaxMental, MaxMental);
    } else if (type == MentalType::Absolute) {
        VelinManager::States()->SetFileVariable(StateFileDefine::INDEX_TRIAL_MENTAL, value);
    } else {
        throw Host::ArgumentOutOfRangeException("type", std::to_underlying(type));
    }
}

// The filter holds its own copy of the index, so the stream can outlive this call.
Host::Observable<int> ChangesOf(int fileVariable) {
    return VelinManager::States()
        ->FileVariableAsObservable()
        .Where([fileVariable](const VariableChange& change) { return change.Index == fileVariable; })
        .Select([](const VariableChange& change) { return change.Value; });
}

}  // namespace Fennic::Velin::TrialStateUtils
