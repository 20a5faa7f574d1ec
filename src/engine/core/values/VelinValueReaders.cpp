/*
 * Fetches a flag or a number from a source that is chosen at run time. Both `GetValue` dispatchers
 * switch on the source, cast the plain `typeSecond` to that source's own enum and pass the indices
 * on to the matching function. The values then come from the running processor, the state
 * controller, the interaction controller, the VR platform or the clock at the moment of the call;
 * nothing is cached here. The switch and variable halves have separate enums, so the same kind
 * number can mean different things in each. A kind that no branch handles ends in an exception,
 * not in a default value.
 */
#include "engine/core/values/VelinValueReaders.h"

#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StateSequence.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/base/DateTime.h"
#include "host/base/Errors.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/TrackerController.h"

#include <algorithm>
#include <cmath>

namespace Fennic::Velin {
namespace {

using Platform::VRPlatformManager;

// Builds the exception but leaves the `throw` to the caller, so the compiler sees that a function
// ending in `throw Unsupported(...)` needs no return value. The default texts fit an unknown kind;
// the dispatchers pass another parameter name for an unknown source.
template <class E>
Host::ArgumentOutOfRangeException Unsupported(E value, std::string parameter = "SourceTypeSecond",
                                              std::string message = "Unsupported source type.") {
    return {std::move(parameter), Host::EnumText(value), std::move(message)};
}

/// Returns a random number between the two, which are both included and may come in either order.
int DrawRandom(std::int64_t one, std::int64_t other) {
    // The upper bound of the draw is exclusive, so 1 is added to the greater number: 6 and 1
    // become a draw from 1 up to but not including 7. The 64-bit parameters keep that addition
    // from overflowing when the greater number is the largest `int`.
    return Host::Random::Int(std::min(one, other), std::max(one, other) + 1);
}

/// Throws when there is no run, or when it has no nested result yet.
int LastNestedResult(SequenceProcessor* processor) {
    // A missing result is not the same as a result of 0. A 0 is returned as it is, but asking
    // before a nested sequence has left a result throws, also when the caller only wants a switch.
    const auto& result = Host::Ref(processor)->LastNestedSequenceResult();
    if (!result) {
        throw Host::InvalidOperationException("LastNestedSequenceResult value is not defined");
    }
    return *result;
}

}  // namespace

// ---- Switches ----

namespace VelinSwitchReader {

bool GetValue(SequenceProcessor* processor, const ParamVelinValueTarget& target) {
    return GetValue(processor, target.SourceType, target.SourceTypeSecondary, target.Index, target.IndexSecondary);
}

// The meaning of the indices depends on the source: the constant itself for `Value`, the two
// bounds for `Random`, and a slot plus a sequence for `StateSequence`. Only `Processor` passes the
// processor on, which is why the others accept null.
bool GetValue(SequenceProcessor* processor, SourceType type, int typeSecond, int index, int indexSecondary) {
    switch (type) {
        case SourceType::Value:
            return index != 0;
        case SourceType::Random:
            // True when the drawn number is positive. The bounds 0 and 3 give 0, 1, 2 or 3, of
            // which three are true; bounds that are both 0 or less can never give true.
            return DrawRandom(indexSecondary, index) > 0;
        case SourceType::Processor:
            return GetValueProcessor(processor, static_cast<SourceProcessorType>(typeSecond), index);
        case SourceType::StateGlobal:
            return GetValueGlobalState(static_cast<SourceGlobalStateType>(typeSecond), index);
        case SourceType::StateFile:
            return GetValueFileState(static_cast<SourceFileStateType>(typeSecond), index);
        case SourceType::StateSequence:
            return GetValueSequenceState(static_cast<SourceSequenceStateType>(typeSecond), index, indexSecondary);
        case SourceType::System:
            return GetValueSystemState(static_cast<SourceSystemType>(typeSecond), index, indexSecondary);
        case SourceType::Storyline:
            return GetValueStorylineState(static_cast<SourceStorylineStateType>(typeSecond), index, indexSecondary);
        case SourceType::StateLocal:
            return GetValueLocalState(static_cast<SourceLocalStateType>(typeSecond), index);
        case SourceType::StateEvt:
            return GetValueEvtState(static_cast<SourceEvtStateType>(typeSecond), index);
        // Options can be read only as variables. This case leaves the switch and meets the same
        // exception as a number outside the enum.
        case SourceType::Config:
            break;
    }
    throw Unsupported(type, "SwitchSourceType");
}

// `Host::Ref` is applied inside each case, so an unknown kind is reported as such even when the
// processor is null. Only `Values` uses the index.
bool GetValueProcessor(SequenceProcessor* processor, SourceProcessorType type, int index) {
    switch (type) {
        case SourceProcessorType::Values:
            return Host::Ref(processor)->GetSwitch(index);
        case SourceProcessorType::SequenceIndex:
            // Sequence numbers count from 1 for this test; 0 and below mean that there is no valid
            // sequence.
            return Host::Ref(processor)->SequenceIndex() > 0;
        case SourceProcessorType::Input:
            return Host::Ref(processor)->InputValue() != 0;
        case SourceProcessorType::ReturnValue:
            return Host::Ref(processor)->ReturnValue() != 0;
        case SourceProcessorType::NestedSequenceResult:
            return LastNestedResult(processor) != 0;
    }
    throw Unsupported(type);
}

bool GetValueGlobalState(SourceGlobalStateType type, int index) {
    switch (type) {
        case SourceGlobalStateType::Values:
            return VelinManager::States()->GetGlobalSwitch(index);
        case SourceGlobalStateType::Readed:
            return VelinManager::States()->GetGlobalSequenceReaded(index);
    }
    throw Unsupported(type);
}

bool GetValueFileState(SourceFileStateType type, int index) {
    // The enum names a single kind, but `GetValue` casts whatever number the content holds to it,
    // so other values can arrive and must be turned away.
    if (type != SourceFileStateType::Values) {
        throw Unsupported(type);
    }
    return VelinManager::States()->GetFileSwitch(index);
}

bool GetValueSequenceState(SourceSequenceStateType type, int index, int indexSecondary) {
    if (type != SourceSequenceStateType::Values) {
        throw Unsupported(type);
    }
    // A positive secondary index names a sequence whose switches are kept in the file; 0 or less
    // means the current one. The sequence goes first in the call: index 3 with secondary index 12
    // reads switch 3 of sequence 12, and with 0 it reads switch 3 of the current sequence.
    return indexSecondary > 0 ? VelinManager::States()->GetFileSequenceSwitch(indexSecondary, index)
                              : VelinManager::States()->GetCurrentSequenceSwitch(index);
}

bool GetValueSystemState(SourceSystemType type, int /*index*/, int /*indexSecondary*/) {
    switch (type) {
        case SourceSystemType::IsVR:
            return VRPlatformManager::Instance()->IsVRLoaded();
        case SourceSystemType::IsHead6DoF:
            // The platform reports a count, and the switch is on from 6 upwards; a head with 3
            // degrees of freedom reads as false. `VelinVariableReader` returns the count itself.
            return VRPlatformManager::Platform()->DegreeOfFreedomHead() > 5;
        case SourceSystemType::IsHand6DoF:
            return VRPlatformManager::Platform()->DegreeOfFreedomHand() > 5;
        case SourceSystemType::IsVRDesktop:
        case SourceSystemType::IsVRMobile:
        case SourceSystemType::IsTrackerAvailable:
            throw Host::NotImplementedException(Host::EnumText(type) + " cannot be read.");
        case SourceSystemType::Constant:
        case SourceSystemType::Reserved:
            break;
    }
    throw Unsupported(type);
}

bool GetValueStorylineState(SourceStorylineStateType type, int index, int /*indexSecondary*/) {
    switch (type) {
        case SourceStorylineStateType::Values:
            // This is the same switch that `StateSequence` reads with a secondary index of 0, so
            // the two ways of naming it cannot disagree.
            return VelinManager::States()->GetCurrentSequenceSwitch(index);
        case SourceStorylineStateType::IsInProgress:
            return VelinManager::States()->CurrentSequenceIndex() > 0;
    }
    throw Unsupported(type);
}

bool GetValueLocalState(SourceLocalStateType type, int index) {
    if (type != SourceLocalStateType::Values) {
        throw Unsupported(type);
    }
    return VelinManager::States()->LocalState().GetSwitch(index);
}

// Reads from `EvtState()`, which is reached apart from the `LocalState()` used above; the same
// index in the two is not the same switch.
bool GetValueEvtState(SourceEvtStateType type, int index) {
    if (type != SourceEvtStateType::Values) {
        throw Unsupported(type);
    }
    return VelinManager::States()->EvtState().GetSwitch(index);
}

}  // namespace VelinSwitchReader

// ---- Variables ----

namespace VelinVariableReader {

int GetValue(SequenceProcessor* processor, const ParamVelinValueTarget& target) {
    return GetValue(processor, target.SourceType, target.SourceTypeSecondary, target.Index, target.IndexSecondary);
}

// Follows the same path as the switch dispatcher but returns numbers unconverted, and also accepts
// `Config`.
int GetValue(SequenceProcessor* processor, SourceType type, int typeSecond, int index, int indexSecondary) {
    switch (type) {
        case SourceType::Value:
            return index;
        case SourceType::Random:
            // Each call draws again, so two reads of the same target may differ. Code that needs
            // one number twice has to keep the first result.
            return DrawRandom(indexSecondary, index);
        case SourceType::Processor:
            return GetValueProcessor(processor, static_cast<SourceProcessorType>(typeSecond), index);
        case SourceType::StateGlobal:
            return GetValueGlobalState(static_cast<SourceGlobalStateType>(typeSecond), index);
        case SourceType::StateFile:
            return GetValueFileState(static_cast<SourceFileStateType>(typeSecond), index);
        case SourceType::StateSequence:
            return GetValueSequenceState(static_cast<SourceSequenceStateType>(typeSecond), index, indexSecondary);
        case SourceType::Config:
            return GetValueConfigState(static_cast<SourceConfigStateType>(typeSecond), index, indexSecondary);
        case SourceType::System:
            return GetValueSystemState(static_cast<SourceSystemType>(typeSecond), index, indexSecondary);
        case SourceType::Storyline:
            return GetValueStorylineState(static_cast<SourceStorylineStateType>(typeSecond), index, indexSecondary);
        case SourceType::StateLocal:
            return GetValueLocalState(static_cast<SourceLocalStateType>(typeSecond), index);
        case SourceType::StateEvt:
            return GetValueEvtState(static_cast<SourceEvtStateType>(typeSecond), index);
    }
    throw Unsupported(type, "SourceType");
}

int GetValueProcessor(SequenceProcessor* processor, SourceProcessorType type, int index) {
    // The controller is looked up only when one of the interaction kinds calls this lambda, so the
    // kinds that read the processor do not depend on it being there. The explicit return type
    // keeps the result a reference; without it the lambda would return a copy.
    const auto interaction = []() -> const auto& { return Neighbours::Need<IVelinInteractionController>(); };
    switch (type) {
        case SourceProcessorType::Values:
            return Host::Ref(processor)->GetVariable(index);
        case SourceProcessorType::SequenceIndex:
            return Host::Ref(processor)->SequenceIndex();
        case SourceProcessorType::Input:
            return Host::Ref(processor)->InputValue();
        case SourceProcessorType::ReturnValue:
            return Host::Ref(processor)->ReturnValue();
        case SourceProcessorType::NestedSequenceResult:
            return LastNestedResult(processor);
        case SourceProcessorType::Interaction:
            return interaction().GeneralAsContract()->LastInteractedIndex();
        case SourceProcessorType::Selection:
            return interaction().SelectionAsContract()->LastInteractedIndex();
        case SourceProcessorType::ExaminedIndex:
            return interaction().ExamineAsContract()->LastInteractedIndex();
        case SourceProcessorType::ExamineCountIndex:
            return interaction().ExamineAsContract()->LastExaminedCount();
        case SourceProcessorType::ExaminePowerRemain:
            return interaction().ExamineAsContract()->RemainingExamine();
    }
    throw Unsupported(type);
}

int GetValueGlobalState(SourceGlobalStateType type, int index) {
    switch (type) {
        case SourceGlobalStateType::Values:
            return VelinManager::States()->GetGlobalVariable(index);
        // The index has no meaning for play time. Whole seconds are narrowed to `int`, which has
        // room for about 68 years.
        case SourceGlobalStateType::PlayTimeSecond:
            return static_cast<int>(VelinManager::States()->GlobalTimePlayed().WholeSeconds());
    }
    throw Unsupported(type);
}

int GetValueFileState(SourceFileStateType type, int index) {
    switch (type) {
        case SourceFileStateType::Values:
            return VelinManager::States()->GetFileVariable(index);
        case SourceFileStateType::PlayTimeSecond:
            return static_cast<int>(VelinManager::States()->FileTimePlayed().WholeSeconds());
    }
    throw Unsupported(type);
}

int GetValueSequenceState(SourceSequenceStateType type, int index, int indexSecondary) {
    const auto& states = VelinManager::States();
    // The same rule as in the switch reader: 0 or less is the current sequence, a positive number
    // is a sequence kept in the file. All three kinds below follow it, and only `Values` also uses
    // `index`.
    const bool isCurrent = indexSecondary <= 0;
    switch (type) {
        case SourceSequenceStateType::Values:
            return isCurrent ? states->GetCurrentSequenceVariable(index)
                             : states->GetFileSequenceVariable(indexSecondary, index);
        case SourceSequenceStateType::Result:
            return isCurrent ? states->GetCurrentSequenceLastResult() : states->GetFileSequenceResult(indexSecondary);
        case SourceSequenceStateType::CalledFrom:
            return isCurrent ? states->GetCurrentSequenceLastCalledIndex()
                             : states->GetFileSequenceLastCalledIndex(indexSecondary);
    }
    throw Unsupported(type);
}

int GetValueConfigState(SourceConfigStateType type, int /*index*/, int /*indexSecondary*/) {
    const std::shared_ptr<StateConfig>& config = VelinManager::States()->Config();
    // Tested before the switch because the cases read through this pointer. As a result, an
    // unknown kind also reports the missing options first while there are none.
    if (!config) {
        throw Host::EmptyReferenceException("There are no options before the engine is initialised.");
    }
    switch (type) {
        case SourceConfigStateType::VoiceLanguage:
            // Content handles only `int`, so the options are returned as the numbers of their enum
            // values. Renumbering one of those enums would change what existing comparisons mean.
            return static_cast<int>(config->LanguageVoice);
        case SourceConfigStateType::TextLanguage:
            return static_cast<int>(config->LanguageText);
        case SourceConfigStateType::StickManipulateMode:
            return static_cast<int>(config->Locomotion->StickManipulationMode);
    }
    throw Unsupported(type);
}

int GetValueSystemState(SourceSystemType type, int index, int indexSecondary) {
    switch (type) {
        case SourceSystemType::Constant:
            // Here `index` says what the constant stands for and `indexSecondary` is the value.
            // With `index` 3 (`Language`) and `indexSecondary` 1 the result is 1.
            return GetConstantValue(static_cast<SourceSystemConstantType>(index), indexSecondary);
        case SourceSystemType::NowLocalDateTime:
            // The clock is sampled for each call. Reading the date and then the seconds of the day
            // takes two moments, which may lie on either side of midnight.
            return GetNowDateTime(Host::DateTime::Now(), static_cast<SourceDateTimeStateType>(index));
        case SourceSystemType::NowUTCDateTime:
            return GetNowDateTime(Host::DateTime::UtcNow(), static_cast<SourceDateTimeStateType>(index));
        case SourceSystemType::SecondsInGameSession:
            // Rounds down to seconds that have fully passed: 12.9 gives 12.
            return static_cast<int>(std::floor(Host::Clock::Time()));
        case SourceSystemType::PlatformID:
            return static_cast<int>(VRPlatformManager::Instance()->LoadedVR());
        case SourceSystemType::ControllerType:
            return GetConrtollerType(static_cast<SourceHandType>(index));
        case SourceSystemType::DegreeOfFreedomHead:
            return VRPlatformManager::Platform()->DegreeOfFreedomHead();
        case SourceSystemType::DegreeOfFreedomHand:
            return VRPlatformManager::Platform()->DegreeOfFreedomHand();
    }
    throw Unsupported(type);
}

int GetValueStorylineState(SourceStorylineStateType type, int index, int /*indexSecondary*/) {
    switch (type) {
        case SourceStorylineStateType::Values:
            // Reads the same variable as `StateSequence` with a secondary index of 0.
            return VelinManager::States()->GetCurrentSequenceVariable(index);
        case SourceStorylineStateType::CurrentSequenceIndex:
            return VelinManager::States()->CurrentSequenceIndex();
        case SourceStorylineStateType::InputValue:
            // The input belongs to the storyline controller, while the other two kinds come from
            // the state controller.
            return VelinManager::Storyline()->CurrentInputValue();
    }
    throw Unsupported(type);
}

int GetValueLocalState(SourceLocalStateType type, int index) {
    if (type != SourceLocalStateType::Values) {
        throw Unsupported(type);
    }
    return VelinManager::States()->LocalState().GetVariable(index);
}

int GetValueEvtState(SourceEvtStateType type, int index) {
    if (type != SourceEvtStateType::Values) {
        throw Unsupported(type);
    }
    return VelinManager::States()->EvtState().GetVariable(index);
}

// Checks only that the meaning is a known one and returns the number untouched. It does not check
// that the number is a valid platform, controller, hand or language.
int GetConstantValue(SourceSystemConstantType type, int index) {
    switch (type) {
        case SourceSystemConstantType::PlatformID:
        case SourceSystemConstantType::ControllerID:
        case SourceSystemConstantType::HandID:
        case SourceSystemConstantType::Language:
            return index;
    }
    throw Unsupported(type, "SetterType", "Unsupported SourceSystemConstantType.");
}

// Splits the time once, so the parts combined in one result belong to the same moment. The caller
// decides between local time and UTC by the time it passes in.
int GetNowDateTime(const Host::DateTime& timeOffset, SourceDateTimeStateType type) {
    const Host::DateTime::Parts now = timeOffset.ToParts();
    switch (type) {
        case SourceDateTimeStateType::DaysInYear:
            return now.dayOfYear;
        case SourceDateTimeStateType::YYYYMMDD:
            // Puts the parts in decimal places so that later dates are greater numbers: 7 March
            // 2024 is 20240000 + 300 + 7 = 20240307.
            return now.year * 10000 + now.month * 100 + now.day;
        case SourceDateTimeStateType::MMDD:
            // There is no leading zero in a number, so 7 March is 307 and 25 December is 1225. The
            // order holds within one year only.
            return now.month * 100 + now.day;
        case SourceDateTimeStateType::Year:
            return now.year;
        case SourceDateTimeStateType::Month:
            return now.month;
        case SourceDateTimeStateType::Day:
            return now.day;
        case SourceDateTimeStateType::Week:
            return now.dayOfWeek;
        case SourceDateTimeStateType::SecondsInDay:
            // 13:45:30 is (13 * 60 + 45) * 60 + 30 = 49530. The last second of a day, 23:59:59,
            // gives 86399.
            return (now.hour * 60 + now.minute) * 60 + now.second;
        case SourceDateTimeStateType::Hour:
            return now.hour;
        case SourceDateTimeStateType::Minute:
            return now.minute;
        case SourceDateTimeStateType::Second:
            return now.second;
        case SourceDateTimeStateType::OffsetHoursFromUTC:
            // Taken from `timeOffset` itself, not from its parts. The integer division drops the
            // minutes towards zero: 330 minutes gives 5, and -210 gives -3.
            return timeOffset.offsetMinutes / 60;
    }
    throw Unsupported(type, "SetterType", "Unsupported GetNowDateTime type.");
}

// The primary and secondary hands are resolved by the trackers, while left and right are asked of
// the platform directly. `using enum` supplies the bare `Left` and `Right` of `HandType` for those
// calls; the case labels are qualified because they belong to `SourceHandType`, a different enum.
int GetConrtollerType(SourceHandType type) {
    using enum Platform::VRDefine::HandType;
    switch (type) {
        case SourceHandType::Primary:
            return static_cast<int>(VRPlatformManager::Trackers()->GetPrimaryControllerType());
        case SourceHandType::Secondary:
            return static_cast<int>(VRPlatformManager::Trackers()->GetSecondaryControllerType());
        case SourceHandType::Left:
            return static_cast<int>(VRPlatformManager::Platform()->GetHandControllerType(Left));
        case SourceHandType::Right:
            return static_cast<int>(VRPlatformManager::Platform()->GetHandControllerType(Right));
    }
    throw Unsupported(type, "SetterType");
}

}  // namespace VelinVariableReader

}  // namespace Fennic::Velin
