/*
 * Turns lists of save switches into released subjects and infos, then saves and shows a notice.
 * Each switch is looked up in its table, and an info leads on to its subject, which ObtainSubject
 * releases with its ancestors and diagram. A failed lookup is logged where it happens and passed
 * on as null, which the release functions ignore, so one bad entry does not stop the rest.
 */
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/Notice.h"
#include "game/investigation/probe_log/ObtainSubject.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::ProbeLog::ReleaseNotifier {
namespace {

using Velin::VelinManager;
using Subject = Velin::DataSubject::Subject;
using SubjectInfo = Velin::DataSubjectInfo::SubjectInfo;

void LogMissing(std::string_view what, const auto& value) {
    Host::Log::Error(fmt::format("The probe log has no {} {}, so that is not released.", what, value));
}

/// Returns the first row of the table whose `member` is `value`. Logs an error if there is none.
template <class Table, class Row, class Value>
std::shared_ptr<Row> FindOrLog(const Host::Ref<Table>& table, Value Row::* member, const Value& value,
                               std::string_view what) {
    const auto row = FindRow(table, [&](const Row& each) { return each.*member == value; });
    if (!row) {
        LogMissing(what, value);
    }
    return row;
}

const Velin::InteractionExamineController& Tables() {
    return *VelinManager::Interaction()->Examine();
}

void ReleaseSubject(const std::shared_ptr<Subject>& subject) {
    if (subject && !ObtainSubject(*subject)) {
        LogMissing("diagram", subject->DiagramId);
    }
}

void ReleaseSubjectInfo(const std::shared_ptr<SubjectInfo>& info) {
    if (info) {
        // The info's own switch comes first, so it stays on even if its subject is not found.
        VelinManager::States()->SetFileSwitch(info->ObtainSaveIndex, true);
        ReleaseSubject(FindOrLog(Tables().Subject(), &Subject::Id, info->SubjectId, "subject"));
    }
}

}  // namespace

Host::Task<> ProbeLogReleaseNotifier::ReleaseProbeAndNotifyAsync(Host::TextRef secondLineString,
                                                                 std::vector<int> releaseSubjectObtainSaveIndices,
                                                                 std::vector<int> releaseSubjectInfoObtainSaveIndices,
                                                                 Host::CancellationToken token) {
    // The tables and the save state are reached through the manager, so nothing may be looked up
    // before it is ready. IsReleasing is still false during this wait.
    co_await Velin::CommandUtility::WaitWhileAsync([] { return !VelinManager::IsExistAndInitialized(); }, token);
    ++m_releaseCount;
    // Lowers the count however the coroutine ends, also on cancellation. A count, unlike a flag,
    // stays above zero until the last of several overlapping releases has ended.
    const Host::Finally endRelease([this] { --m_releaseCount; });

    for (const int index : releaseSubjectObtainSaveIndices) {
        ReleaseSubject(FindOrLog(Tables().Subject(), &Subject::ObtainSaveIndex, index, "subject with the switch"));
    }
    for (const int index : releaseSubjectInfoObtainSaveIndices) {
        ReleaseSubjectInfo(
            FindOrLog(Tables().SubjectInfo(), &SubjectInfo::ObtainSaveIndex, index, "info with the switch"));
    }
    // The save runs beside the notice, and the end of this task does not mean that the save has
    // finished.
    VelinManager::States()->AutoSaveFileAsync().Forget();
    co_await ShowNoticeAsync(Velin::NotificationType::Subject, m_firstLineString, secondLineString, token);
}

}  // namespace Fennic::Solvane::ProbeLog::ReleaseNotifier
