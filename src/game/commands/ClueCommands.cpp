/*
 * Switches the player's ownership of diagrams, subjects and subject descriptions, and announces
 * the change. Each command first finds its row in the tables, then sets the row's file switch, and
 * goes on only if the switch really changed. Gaining a subject or a description also runs
 * `ObtainSubject`, and the notice comes last. Its second line is a number from the row, turned
 * into a text key.
 */
#include "game/commands/ClueCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"
#include "game/investigation/probe_log/ObtainSubject.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"

namespace Fennic::Velin {
namespace {

using enum LocalizeTableType;
using Solvane::ProbeLog::FindDiagram;
using Solvane::ProbeLog::FindRow;
using Solvane::ProbeLog::ObtainSubject;

// The first lines of the notices, in "SystemText".
constexpr auto CaseKey = "ProbeLog_Case_Get";
constexpr auto CharacterKey = "ProbeLog_Chr_Get";
constexpr auto SubjectKey = "ProbeLog_Subject_Get";
constexpr auto SubjectInfoKey = "ProbeLog_Subject_Koushin";
constexpr auto UpdateKey = "ProbeLog_Koushin";

const InteractionExamineController& Tables() {
    return *VelinManager::Interaction()->Examine();
}

DataSubject::Row FindSubject(std::string_view id) {
    return FindRow(Tables().Subject(), [id](const auto& subject) { return subject.Id == id; });
}

/// Returns whether the switch has changed.
bool SetOwned(int fileSwitch, bool isOwned) {
    return VelinManager::States()->SetFileSwitch(fileSwitch, isOwned);
}

// With `SubjectKey`, `Single` gives "ProbeLog_Subject_Get", while `SubjectSet` and `DiagramSet`
// both give "ProbeLog_Koushin".
const char* FirstLineKey(ProbeLogNotificationUnit unit, const char* singleKey) {
    return unit == ProbeLogNotificationUnit::Single ? singleKey : UpdateKey;
}

}  // namespace

using ProbeLogNotificationUnitExteinsion::GetProbeLogKey;

std::string ProbeLogNotificationUnitExteinsion::GetProbeLogKey(ProbeLogNotificationUnit unit,
                                                               const DataSubjectRow& subject) {
    // Only `DiagramSet` looks for a diagram. The other units, and a subject whose diagram is not
    // found, fall through to the subject's own text.
    const auto diagram = unit == ProbeLogNotificationUnit::DiagramSet ? FindDiagram(subject.DiagramId) : nullptr;
    if (!diagram) {
        return std::to_string(subject.TextId);
    }
    using Solvane::UI::CorrelationDiagram::IsSecondImageUsed;
    return std::to_string(IsSecondImageUsed(*diagram) ? diagram->TextId2 : diagram->TextId);
}

Host::Task<> CommandSetDiagramItem::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto diagram = FindDiagram(DiagramId);
    if (!diagram) {
        Host::Log::Warning(fmt::format("There is no diagram \"{}\".", DiagramId));
        return {};
    }
    // A `SaveIndex2` of 0 means that there is no second form. Without this check, the command
    // would go on to set file switch 0.
    if (UseExtraIcon && diagram->SaveIndex2 == 0) {
        Host::Log::Warning(fmt::format("The diagram \"{}\" has no second form.", DiagramId));
        return {};
    }
    // The switch is set before `ShowHUDMessage` is read, so a silent command still changes what
    // the player owns. Giving a diagram twice announces it once, because the second call changes
    // nothing.
    if (!SetOwned(UseExtraIcon ? diagram->SaveIndex2 : diagram->SaveIndex, ShouldAdd) || !ShowHUDMessage) {
        return {};
    }
    return NotifyAsync(
        NotificationType::Diagram, Line(SystemText, diagram->Type == DiagramType::Character ? CharacterKey : CaseKey),
        Line(Ch01_ProbeLog, std::to_string(UseExtraIcon ? diagram->TextId2 : diagram->TextId)), std::move(token));
}

Host::Task<> CommandSetSubjectItem::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto subject = FindSubject(SubjectId);
    if (!subject) {
        Host::Log::Warning(fmt::format("There is no subject \"{}\".", SubjectId));
        return {};
    }
    if (!SetOwned(subject->ObtainSaveIndex, ShouldAdd)) {
        return {};
    }
    // Withdrawing skips this step, so whatever else came with the subject stays.
    if (ShouldAdd) {
        ObtainSubject(*subject);
    }
    if (!ShowHUDMessage) {
        return {};
    }
    return NotifyAsync(NotificationType::Subject, Line(SystemText, FirstLineKey(Unit, SubjectKey)),
                       Line(Ch01_ProbeLog, GetProbeLogKey(Unit, *subject)), std::move(token));
}

Host::Task<> CommandSetSubjectInfoItem::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    // Both ids must match: an info that exists but belongs to another subject counts as missing.
    const auto info = FindRow(Tables().SubjectInfo(), [this](const auto& row) {
        return row.Id == SubjectInfoId && row.SubjectId == SubjectId;
    });
    if (!info) {
        Host::Log::Warning(fmt::format("The subject \"{}\" has no info \"{}\".", SubjectId, SubjectInfoId));
        return {};
    }
    if (!SetOwned(info->ObtainSaveIndex, ShouldAdd)) {
        return {};
    }
    // A missing subject row does not undo the grant of the info; it only leaves out this step.
    if (const auto subject = FindSubject(SubjectId); subject && ShouldAdd) {
        ObtainSubject(*subject);
    }
    // `DiagramId` is compared only here, after the switch has changed. With the row's diagram
    // "moon" and the command's "sun", the player still gets the info, but sees no notice.
    const auto announced = FindRow(
        Tables().Subject(), [this](const auto& row) { return row.DiagramId == DiagramId && row.Id == SubjectId; });
    if (!announced || !ShowHUDMessage) {
        return {};
    }
    return NotifyAsync(NotificationType::SubjectInfo, Line(SystemText, FirstLineKey(Unit, SubjectInfoKey)),
                       Line(Ch01_ProbeLog, GetProbeLogKey(Unit, *announced)), std::move(token));
}

}  // namespace Fennic::Velin
