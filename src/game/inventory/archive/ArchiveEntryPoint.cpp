/*
 * Builds the archive in a fixed chain: wait for a loaded slot, get the tables, convert them
 * through the manager, then hand the papers to the window. Startup, the start of the storyline's
 * main process and a reverted file all enter through `InitializeAsync`, so they share one run slot
 * and one kept set of tables. Subscriptions to the engine's parts are made only after the engine
 * has reported that it is ready.
 */
#include "game/inventory/archive/ArchiveEntryPoint.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/inventory/archive/window/ArchiveWindow.h"

namespace Fennic::Solvane::Archive::EntryPoint {

using Velin::VelinManager;

ArchiveEntryPoint::ArchiveEntryPoint(Host::Ref<Domain::Repository::IArchiveDataRepository> dataRepository,
                                     Host::Ref<Domain::Service::IArchiveDtoManager> dtoManager,
                                     Host::Ref<Presentation::UIView::Infra::ArchiveWindow> archiveWindow)
    : m_dataRepository(std::move(dataRepository)),
      m_dtoManager(std::move(dtoManager)),
      m_archiveWindow(std::move(archiveWindow)) {}

void ArchiveEntryPoint::Initialize() {
    InitializeAsync({}).Forget();
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { RebuildAtEachGame(); }).AddTo(m_following);
}

void ArchiveEntryPoint::Dispose() {
    // The subscriptions go first, so that no event can start a new run after the cancel below.
    m_following.Clear();
    m_run.Cancel();
}

void ArchiveEntryPoint::RebuildAtEachGame() {
    const auto rebuild = [this] {
        VelinManager::Busy()->ProcessBusyForget(InitializeAsync({}), Velin::BusyPriorityType::MinorRoutine,
                                                m_archiveWindow);
    };
    VelinManager::Storyline()->OnBeforeStartMainProcessAsObservable().Subscribe(rebuild).AddTo(m_following);
    VelinManager::States()->FileRevertedAsObservable().Subscribe(rebuild).AddTo(m_following);
}

Host::Task<> ArchiveEntryPoint::InitializeAsync(Host::CancellationToken token) {
    const auto run = m_run.Start(token);
    // The states are read from the current slot, so converting before a file is loaded would give
    // the wrong ones. The test for the engine has to stay first: it keeps `States()` from being
    // asked before the engine exists.
    co_await Velin::CommandUtility::WaitWhileAsync(
        [] { return !VelinManager::IsExistAndInitialized() || !VelinManager::States()->IsFileLoaded(); }, run.Token());
    // An empty set of tables counts as found too, so a game without papers is not searched again
    // at each rebuild.
    if (!m_tables) {
        co_await FindTablesAsync(run.Token());
    }
    const ArchiveDtos papers = co_await m_dtoManager->ConvertAsync(*m_tables);
    // `ConvertAsync` takes no token, so a run that was replaced meanwhile is stopped here, before
    // it can fill the window with outdated papers.
    run.Token().ThrowIfCancelled();
    co_await m_archiveWindow->InitializeAsync(papers);
}

// Tables that cannot be loaded count as none: releases wait for a conversion, so there has to be one.
Host::Task<> ArchiveEntryPoint::FindTablesAsync(Host::CancellationToken token) {
    ArchiveTables tables;
    try {
        tables = co_await m_dataRepository->FindAll();
    } catch (const Host::CancelledException&) {
        // A cancelled search must not pass for an empty result. `m_tables` stays unset, and the
        // next run searches again.
        throw;
    } catch (...) {
        Host::Log::Exception(std::current_exception());
    }
    token.ThrowIfCancelled();
    m_tables = std::move(tables);
}

}  // namespace Fennic::Solvane::Archive::EntryPoint
