/*
 * Reads the tables as assets by label, and keeps each paper's state in a file variable and each
 * condition's in a file switch, numbered by its index. The loaders wait until the engine exists.
 * The savers use it at once, so they may be called only when it is ready.
 */
#include "game/inventory/archive/ArchiveStores.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/state/VelinStateController.h"
#include "host/content/Assets.h"

namespace Fennic::Solvane::Archive::Domain {
namespace {

using Velin::VelinManager;

Host::Task<> WaitForEngineAsync() {
    return Velin::CommandUtility::WaitWhileAsync([] { return !VelinManager::IsExistAndInitialized(); }, {});
}

}  // namespace

Host::Task<ArchiveTables> Repository::Infra::AddressableArchiveDataRepository::FindAll() {
    const auto handle = Host::Assets::LoadByLabelAsync<DataArchive>(std::string(ArchiveConst::ADDRESSABLE_LABEL));
    try {
        ArchiveTables tables = co_await handle.Async();
        handle.Release();
        co_return tables;
    } catch (const Host::MissingAssetException&) {
        // Only a missing asset ends as an empty result. Other failures go on to the caller.
        co_return {};  // a game without papers
    }
}

Host::Task<ArchiveState> Repository::Infra::VelinArchiveStateManager::LoadStateAsync(int index) {
    co_await WaitForEngineAsync();
    co_return static_cast<ArchiveState>(VelinManager::States()->GetFileVariable(index));
}

Host::Task<> Repository::Infra::VelinArchiveStateManager::SaveStateAsync(int index, ArchiveState newArchiveState) {
    // This is no coroutine: the variable is set during the call itself, before the save begins,
    // even if the caller does not await the task.
    VelinManager::States()->SetFileVariable(index, static_cast<int>(newArchiveState));
    return VelinManager::States()->AutoSaveFileAsync();
}

Host::Task<bool> Service::Infra::VelinReleaseConditionStateManager::LoadStateAsync(int index) {
    co_await WaitForEngineAsync();
    // The test for 0 comes first, so no switch is read for an empty slot. A paper with the
    // conditions 110395 and 110396 has 0 in its third slot, which loads as met and does not hold
    // the paper back.
    co_return index == 0 || VelinManager::States()->GetFileSwitch(index);
}

Host::Task<> Service::Infra::VelinReleaseConditionStateManager::SaveStateAsync(int index, bool isReleased) {
    VelinManager::States()->SetFileSwitch(index, isReleased);
    return VelinManager::States()->AutoSaveFileAsync();
}

}  // namespace Fennic::Solvane::Archive::Domain
