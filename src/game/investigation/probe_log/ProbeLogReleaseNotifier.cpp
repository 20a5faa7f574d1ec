#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataSubject.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/Notice.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::ProbeLog::ReleaseNotifier {
namespace {

using Velin::VelinManager;
using Diagram = Velin::DataDiagram::Diagram;
using Subject = Velin::DataSubject::Subject;
using SubjectInfo = Velin::DataSubjectInfo::SubjectInfo;

/// The first row of the table whose `member` is `value`. Logs an error and returns null when there is none.
template <class Table, class Row, class Value>
const Row* FindRow(const Host::Ref<Table>& table, Value Row::* member, const Value& value, std::string_view what) {
    if (table) {
        for (const std::shared_ptr<Row>& row : table->Data) {
            if ((*row).*member == value) {
                return row.get();
            }
        }
    }
    Host::Log::Error(fmt::format("The probe log has no {} {}, so that is not released.", what, value));
    return nullptr;
}

const Velin::InteractionExamineController& Tables() {
    return *VelinManager::Interaction()->Examine();
}

void TurnOn(int fileSwitch) {
    VelinManager::States()->SetFileSwitch(fileSwitch, true);
}

/// Releases the subject with its ancestors and its diagram.
void ReleaseSubject(const Subject* subject) {
    if (!subject) {
        return;
    }
    TurnOn(subject->ObtainSaveIndex);
    for (const auto& ancestor : Velin::DataSubject::GetAncestors(*subject)) {
        TurnOn(ancestor->ObtainSaveIndex);
    }
    if (const Diagram* const diagram = FindRow(Tables().Diagram(), &Diagram::Id, subject->DiagramId, "diagram")) {
        TurnOn(diagram->SaveIndex);
    }
}

void ReleaseSubjectInfo(const SubjectInfo* info) {
    if (info) {
        TurnOn(info->ObtainSaveIndex);
        ReleaseSubject(FindRow(Tables().Subject(), &Subject::Id, info->SubjectId, "subject"));
    }
}

}  // namespace

Host::Task<> ProbeLogReleaseNotifier::ReleaseProbeAndNotifyAsync(Host::TextRef secondLineString,
                                                                 std::vector<int> releaseSubjectObtainSaveIndices,
                                                                 std::vector<int> releaseSubjectInfoObtainSaveIndices,
                                                                 Host::CancellationToken token) {
    co_await Velin::CommandUtility::WaitWhileAsync([] { return !VelinManager::IsExistAndInitialized(); }, token);
    ++m_releaseCount;
    const Host::Finally endRelease([this] { --m_releaseCount; });

    for (const int index : releaseSubjectObtainSaveIndices) {
        ReleaseSubject(FindRow(Tables().Subject(), &Subject::ObtainSaveIndex, index, "subject with the switch"));
    }
    for (const int index : releaseSubjectInfoObtainSaveIndices) {
        ReleaseSubjectInfo(
            FindRow(Tables().SubjectInfo(), &SubjectInfo::ObtainSaveIndex, index, "info with the switch"));
    }
    VelinManager::States()->AutoSaveFileAsync().Forget();
    co_await ShowNoticeAsync(Velin::NotificationType::Subject, m_firstLineString, secondLineString, token);
}

}  // namespace Fennic::Solvane::ProbeLog::ReleaseNotifier
