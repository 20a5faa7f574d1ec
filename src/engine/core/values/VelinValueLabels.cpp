// How debug texts name the values that `VelinValueReaders.h` and `VelinValueWriters.h` read and write.
#include "engine/core/values/VelinValueReaders.h"
#include "engine/core/values/VelinValueWriters.h"
#include "host/base/Text.h"
#include "platform/VRDefine.h"

#include <map>
#include <vector>

namespace Fennic::Velin {
namespace {

/// The texts of a source, with {0} for the index and {1} for the secondary one.
struct Labels {
    std::string_view other;               // for kinds that have none of their own
    std::vector<std::string_view> kinds;  // the index is the number of the kind
};

using SourceLabels = std::map<ValueSourceType, Labels>;
using SetterLabels = std::map<ValueSetterType, std::string_view>;

std::string TextOf(const SourceLabels& labels, ValueSourceType type, int typeSecond, int index, int indexSecondary) {
    const auto found = labels.find(type);
    if (found == labels.end()) {
        return "???";
    }
    const auto& [other, kinds] = found->second;
    // `std::ssize` is signed, so a negative kind is not turned into a huge unsigned number by the
    // comparison. An empty list makes each kind unknown, which is how sources with a single text,
    // such as `Random`, reach `other`.
    const bool isKnown = typeSecond >= 0 && typeSecond < std::ssize(kinds);
    // The placeholders may stand in either order: "S-Sw[{1}, {0}]" with index 3 and secondary
    // index 2 becomes "S-Sw[2, 3]", so the sequence comes first.
    return Host::Format(isKnown ? kinds[typeSecond] : other, index, indexSecondary);
}

std::string TextOf(const SetterLabels& labels, ValueSetterType type, int index) {
    const auto found = labels.find(type);
    return found == labels.end() ? "???" : Host::Format(found->second, index);
}

}  // namespace

namespace VelinSwitchReader {

std::string GetLabel(const ParamVelinValueTarget& target) {
    return GetLabel(target.SourceType, target.SourceTypeSecondary, target.Index, target.IndexSecondary);
}

std::string GetLabel(SourceType type, int typeSecond, int index, int indexSecondary) {
    static const SourceLabels labels = {
        {SourceType::Random, {"RND({1} - {0}) > 0", {}}},
        {SourceType::Processor,
         {"Last ???",
          {"Sq.S[{0}]", "Sq.ID is Valid", "Processor Input ! 0", "Return Value ! 0", "Last Nested Seq. Result ! 0"}}},
        {SourceType::StateGlobal, {"G-???", {"G-Sw[{0}]", "G-Readed[{0}]"}}},
        {SourceType::StateFile, {"F-???", {"F-Sw[{0}]"}}},
        {SourceType::StateSequence, {"S-???[{1}, {0}]", {"S-Sw[{1}, {0}]"}}},
        {SourceType::System,
         {"[???]",
          {"[???]", "Sys[Is VR]", "Sys[Is Desktop VR]", "Sys[Is Movile VR]", "Sys[Is Tracker Available]", "[???]",
           "Sys[Head is 6DoF]", "Sys[Hand is 6DoF]"}}},
        {SourceType::Storyline, {"Cfg[???]", {"Stry-V[{0}]", "Stry is Progress"}}},
        {SourceType::StateLocal, {"F-???", {"ローカル-フラグ[{0}]"}}},
    };
    if (type == SourceType::Value) {
        return index > 0 ? "True" : "False";
    }
    return TextOf(labels, type, typeSecond, index, indexSecondary);
}

}  // namespace VelinSwitchReader

namespace VelinVariableReader {
namespace {

// `index` is the constant itself, which `GetLabel` passes in from its secondary index. `type`
// decides which enum the number is shown as, so the same 1 can read as a platform, a controller, a
// hand or a language.
std::string GetConstantLabel(SourceSystemConstantType type, int index) {
    using namespace Platform;
    switch (type) {
        case SourceSystemConstantType::PlatformID:
            return Host::EnumText(static_cast<VRDefine::PlatformType>(index));
        case SourceSystemConstantType::ControllerID:
            return Host::EnumText(static_cast<VRDefine::ControllerType>(index));
        case SourceSystemConstantType::HandID:
            return Host::EnumText(static_cast<VRDefine::HandType>(index));
        case SourceSystemConstantType::Language:
            return Host::EnumText(static_cast<Language>(index));
    }
    return "Sys[???]";
}

}  // namespace

std::string GetLabel(const ParamVelinValueTarget& target) {
    return GetLabel(target.SourceType, target.SourceTypeSecondary, target.Index, target.IndexSecondary);
}

// Uses the table for the other sources but a switch for `System`, because several of its texts
// contain enum values that must first be cast from the plain indices.
std::string GetLabel(SourceType type, int typeSecond, int index, int indexSecondary) {
    // The lists follow the enums of `VelinVariableReader`, not those of the switch reader. Kind 1
    // of `StateGlobal` is the play time here but "G-Readed" there, so the two tables cannot be
    // shared.
    static const SourceLabels labels = {
        {SourceType::Value, {"{0}", {}}},
        {SourceType::Random, {"RND({1} - {0})", {}}},
        {SourceType::Processor,
         {"Last ???",
          {"Sq.V[{0}]", "Sq. ID", "Processor Input", "Return Value", "Last Nested Seq. Result", "Last Intr. ID",
           "Last Sel. ID", "Last Exam. ID", "Last ExamCnt[{0}]", "Remaining Exam Power"}}},
        {SourceType::StateGlobal, {"G-???", {"G-Val[{0}]", "Global Play Time"}}},
        {SourceType::StateFile, {"File-???", {"F-Val[{0}]", "File Play Time"}}},
        {SourceType::StateSequence, {"S-???[{1}, {0}]", {"S-V[{1}, {0}]", "S-Result[{1}]", "S-FromID[{1}]"}}},
        {SourceType::Config, {"Cfg[???]", {"Cfg[VoiceLang]", "Cfg[TextLang]", "Cfg[MoveMode]"}}},
        {SourceType::Storyline, {"Cfg[???]", {"Stry-V[{0}]", "Stry[SqID]", "Stry[Input]"}}},
        {SourceType::StateLocal, {"Local-???", {"ローカル-変数[{0}]"}}},
    };
    if (type != SourceType::System) {
        return TextOf(labels, type, typeSecond, index, indexSecondary);
    }
    switch (static_cast<SourceSystemType>(typeSecond)) {
        case SourceSystemType::Constant:
            // For constants the indices change roles: `index` is the meaning and `indexSecondary`
            // the value. `GetValueSystemState` reads them the same way, so both must change
            // together.
            return GetConstantLabel(static_cast<SourceSystemConstantType>(index), indexSecondary);
        case SourceSystemType::NowLocalDateTime:
            return Host::Format("Sys[{0} in Local]", static_cast<SourceDateTimeStateType>(index));
        case SourceSystemType::NowUTCDateTime:
            return Host::Format("Sys[{0} in UTC]", static_cast<SourceDateTimeStateType>(index));
        case SourceSystemType::SecondsInGameSession:
            return "Sys[Second in game session]";
        case SourceSystemType::PlatformID:
            return "Sys[Platform ID]";
        case SourceSystemType::ControllerType:
            return Host::Format("Sys[Cont.Type {0}]", static_cast<SourceHandType>(index));
        case SourceSystemType::DegreeOfFreedomHead:
            return "Sys[Head DoF]";
        case SourceSystemType::DegreeOfFreedomHand:
            return "Sys[Hand DoF]";
    }
    return "Sys[???]";
}

}  // namespace VelinVariableReader

namespace VelinSwitchWriter {

std::string GetLabel(const ParamVelinValueWriteTarget& target) {
    return GetLabel(target.SourceType, target.Index);
}

std::string GetLabel(SetterType type, int index) {
    static const SetterLabels labels = {
        {SetterType::StateGlobal, "G-Sw[{0}]"}, {SetterType::StateFile, "F-Sw[{0}]"},
        {SetterType::Processor, "p-Sw[{0}]"},   {SetterType::StateLocal, "Local-Sw[{0}]"},
        {SetterType::StateEvt, "Evt-Sw[{0}]"},
    };
    return TextOf(labels, type, index);
}

}  // namespace VelinSwitchWriter

namespace VelinVariableWriter {

std::string GetLabel(const ParamVelinValueWriteTarget& target) {
    return GetLabel(target.SourceType, target.Index);
}

std::string GetLabel(SetterType type, int index) {
    // "Return Value" has no placeholder, since there is only one to write; the index does not show
    // in its label.
    static const SetterLabels labels = {
        {SetterType::StateGlobal, "G-Val[{0}]"},        {SetterType::StateFile, "F-Val[{0}]"},
        {SetterType::Processor, "p-Val[{0}]"},          {SetterType::ReturnValue, "Return Value"},
        {SetterType::StateLocal, "ローカル-変数[{0}]"}, {SetterType::StateEvt, "Evt-変数[{0}]"},
    };
    return TextOf(labels, type, index);
}

}  // namespace VelinVariableWriter

}  // namespace Fennic::Velin
