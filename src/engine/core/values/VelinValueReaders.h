// Functions that read a switch or a variable from one of many sources. Content names the source in a
// `ParamVelinValueTarget`; code can name it directly:
//
//     VelinVariableReader::GetValueSystemState(VelinVariableReader::SourceSystemType::PlatformID, 0, 0);
//
// Each source has several kinds of values. An unknown kind throws an `ArgumentOutOfRangeException`; other values that
// cannot be read throw exceptions of their own. The processor may be null for all sources but `Processor`.
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"

namespace Host {
struct DateTime;
}

namespace Fennic::Velin {

class SequenceProcessor;

namespace VelinSwitchReader {

using SourceType = ValueSourceType;
HOST_ENUM(SourceProcessorType, Values, SequenceIndex, Input, ReturnValue, NestedSequenceResult)
HOST_ENUM(SourceGlobalStateType, Values, Readed)
HOST_ENUM(SourceFileStateType, Values)
HOST_ENUM(SourceSequenceStateType, Values)
HOST_ENUM(SourceSystemType, Constant, IsVR, IsVRDesktop, IsVRMobile, IsTrackerAvailable, Reserved, IsHead6DoF,
          IsHand6DoF)
HOST_ENUM(SourceStorylineStateType, Values, IsInProgress)
HOST_ENUM(SourceLocalStateType, Values)
HOST_ENUM(SourceEvtStateType, Values)

bool GetValue(SequenceProcessor* processor, const ParamVelinValueTarget& target);
bool GetValue(SequenceProcessor* processor, SourceType type, int typeSecond, int index, int indexSecondary);

bool GetValueProcessor(SequenceProcessor* processor, SourceProcessorType type, int index);
bool GetValueGlobalState(SourceGlobalStateType type, int index);
bool GetValueFileState(SourceFileStateType type, int index);
bool GetValueSequenceState(SourceSequenceStateType type, int index, int indexSecondary);
bool GetValueSystemState(SourceSystemType type, int index, int indexSecondary);
bool GetValueStorylineState(SourceStorylineStateType type, int index, int indexSecondary);
bool GetValueLocalState(SourceLocalStateType type, int index);
bool GetValueEvtState(SourceEvtStateType type, int index);

/// For debug texts: "G-Sw[5]".
std::string GetLabel(const ParamVelinValueTarget& target);
std::string GetLabel(SourceType type, int typeSecond, int index, int indexSecondary);

}  // namespace VelinSwitchReader

namespace VelinVariableReader {

using SourceType = ValueSourceType;
HOST_ENUM(SourceProcessorType, Values, SequenceIndex, Input, ReturnValue, NestedSequenceResult, Interaction, Selection,
          ExaminedIndex, ExamineCountIndex, ExaminePowerRemain)
HOST_ENUM(SourceGlobalStateType, Values, PlayTimeSecond)
HOST_ENUM(SourceFileStateType, Values, PlayTimeSecond)
HOST_ENUM(SourceSequenceStateType, Values, Result, CalledFrom)
HOST_ENUM(SourceConfigStateType, VoiceLanguage, TextLanguage, StickManipulateMode)
HOST_ENUM(SourceSystemType, Constant, NowLocalDateTime, NowUTCDateTime, SecondsInGameSession, PlatformID,
          ControllerType, DegreeOfFreedomHead, DegreeOfFreedomHand)
HOST_ENUM(SourceStorylineStateType, Values, CurrentSequenceIndex, InputValue)
HOST_ENUM(SourceLocalStateType, Values)
HOST_ENUM(SourceEvtStateType, Values)

/// The meaning of a constant. Only the constant's label depends on it.
HOST_ENUM(SourceSystemConstantType, PlatformID, ControllerID, HandID, Language)

HOST_ENUM(SourceDateTimeStateType, DaysInYear, YYYYMMDD, MMDD, Year, Month, Day, Week, SecondsInDay, Hour, Minute,
          Second, OffsetHoursFromUTC)

HOST_ENUM(SourceHandType, Primary, Secondary, Left, Right)

int GetValue(SequenceProcessor* processor, const ParamVelinValueTarget& target);
int GetValue(SequenceProcessor* processor, SourceType type, int typeSecond, int index, int indexSecondary);

/// `Interaction` and the kinds after it need no processor.
int GetValueProcessor(SequenceProcessor* processor, SourceProcessorType type, int index);
int GetValueGlobalState(SourceGlobalStateType type, int index);
int GetValueFileState(SourceFileStateType type, int index);
int GetValueSequenceState(SourceSequenceStateType type, int index, int indexSecondary);
int GetValueConfigState(SourceConfigStateType type, int index, int indexSecondary);
int GetValueSystemState(SourceSystemType type, int index, int indexSecondary);
int GetValueStorylineState(SourceStorylineStateType type, int index, int indexSecondary);
int GetValueLocalState(SourceLocalStateType type, int index);
int GetValueEvtState(SourceEvtStateType type, int index);

int GetConstantValue(SourceSystemConstantType type, int index);
int GetNowDateTime(const Host::DateTime& timeOffset, SourceDateTimeStateType type);
int GetConrtollerType(SourceHandType type);

/// For debug texts: "G-Val[5]".
std::string GetLabel(const ParamVelinValueTarget& target);
std::string GetLabel(SourceType type, int typeSecond, int index, int indexSecondary);

}  // namespace VelinVariableReader

}  // namespace Fennic::Velin
