/*
 * Builds the records of the archive's papers from their tables and the save slot, then applies
 * changes to a paper or a release condition. ConvertAsync fills the catalogue; updates wait for
 * it, change the shared records first, then save, show notices and publish the records on the way
 * out. m_converted lets the updates begin, and m_catalogueLife ties them to the conversion whose
 * records they change.
 */
#include "game/inventory/archive/ArchiveDtoManager.h"

#include "engine/player/locomotion/HoldPlayer.h"
#include "game/inventory/Notice.h"
#include "host/frame/Finally.h"
#include "host/picture/materials/Texture.h"
#include "platform/media/AddressableRuntimeUtility.h"

namespace Fennic::Solvane::Archive::Domain::Service::Infra {
namespace {

using Velin::NotificationType;

/// Null if there is none.
ArchiveDtoPtr PaperWith(std::span<const ArchiveDtoPtr> papers, int archiveIndex) {
    const auto found =
        std::ranges::find(papers, archiveIndex, [](const ArchiveDtoPtr& each) { return each->Entity.Index(); });
    return found == papers.end() ? nullptr : *found;
}

/// The first slot of a normal paper that holds the condition.
std::optional<std::size_t> SlotOf(int condition, const ParamArchive& row) {
    const auto& slots = row.ReleaseConditionElements();
    const auto found = std::ranges::find(slots, condition, &Object::ReleaseConditionElement::Index);
    // Condition 0 never matches. With slots 4, 7, 0 a normal paper gives 1 for condition 7, and
    // nothing for 0 or 5.
    if (condition == 0 || found == slots.end() || row.GetArchiveType() == ArchiveType::EventArchive) {
        return std::nullopt;
    }
    return found - slots.begin();
}

}  // namespace

// ---- Conversion ----

Host::Task<ArchiveDtos> ArchiveDtoManager::ConvertAsync(ArchiveTables dataArchives) {
    // An unfinished signal is kept, because updates may already wait on it; a finished one is
    // replaced, so that later updates wait for this run.
    if (m_converted.IsDone()) {
        m_converted = {};
    }
    m_archiveDtos.clear();
    const auto run = m_conversion.Start(Lifetime());
    m_catalogueLife = run.Token();
    // This runs on failure too, or updates would go on waiting; they then find an empty catalogue
    // and log an error. An overtaken run leaves the signal to the newer one.
    const Host::Finally letUpdatesBegin([&] {
        if (run.IsNewest()) {
            m_converted.SetResult();
        }
    });

    std::vector<Host::Task<ArchiveDtoPtr>> papers;
    for (const Host::Ref<DataArchive>& table : dataArchives) {
        for (const ParamArchive& row : table->Params()) {
            papers.push_back(MakeDtoAsync(row));
        }
    }
    co_await Host::WhenAll(papers);
    // m_archiveDtos may belong to a newer run by now, so it is filled only after this check.
    // Results follow the order of tables and rows, whichever paper loaded first.
    run.Token().ThrowIfCancelled();
    std::ranges::transform(papers, std::back_inserter(m_archiveDtos), &Host::Task<ArchiveDtoPtr>::Result);
    co_return m_archiveDtos;
}

// The row is taken by value, because it is still read after the coroutine has been suspended.
Host::Task<ArchiveDtoPtr> ArchiveDtoManager::MakeDtoAsync(ParamArchive row) {
    using AddressableRuntimeUtility::LoadIfValidAsync;
    const auto detail = LoadIfValidAsync<Host::Texture>(row.DetailImageName());
    const auto normal = LoadIfValidAsync<Host::Texture>(row.NormalElementImageName());
    const auto grayOut = LoadIfValidAsync<Host::Texture>(row.GrayOutElementImageName());
    co_await Host::WhenAll(detail, normal, grayOut);
    Lifetime().ThrowIfCancelled();

    ArchiveDto paper{{row, detail.Result(), normal.Result(), grayOut.Result()}};
    const ArchiveState stored = co_await m_stateManager->LoadStateAsync(row.Index());
    // A stored Locked is worked out again like a paper never written, so conditions met since then
    // count. Flags true, true, false give Locked; three times true gives CanOpen. An event paper
    // stored as either enters neither branch and stays Unknown with its flags off.
    if (stored != ArchiveState::Unknown && stored != ArchiveState::Locked) {
        paper.ArchiveState = stored;
        paper.ReleaseConditionFlags.fill(IsReleased(stored));
    } else if (row.GetArchiveType() != ArchiveType::EventArchive) {
        for (std::size_t slot = 0; slot < ConditionSlots; ++slot) {
            const int condition = row.ReleaseConditionElements()[slot].Index();
            paper.ReleaseConditionFlags[slot] = co_await m_releaseConditionStateManager->LoadStateAsync(condition);
        }
        paper.ArchiveState = paper.AreAllConditionsMet() ? ArchiveState::CanOpen : ArchiveState::Locked;
    }
    co_return std::make_shared<ArchiveDto>(paper);
}

Host::Task<Host::CancellationToken> ArchiveDtoManager::WaitForCatalogueAsync(Host::CancellationToken token) {
    // A loop, since a new conversion may replace the signal before this coroutine resumes.
    while (!m_converted.IsDone()) {
        co_await m_converted.Async(token);
    }
    co_return Host::CancellationSource::Linked(token, m_catalogueLife).Token();
}

// ---- Updates ----

Host::Task<> ArchiveDtoManager::UpdateArchiveStateAsync(int archiveIndex, ArchiveState newArchiveState,
                                                        Host::CancellationToken cancellationToken) {
    const Host::CancellationToken token = co_await WaitForCatalogueAsync(cancellationToken);
    const ArchiveDtoPtr paper = PaperWith(m_archiveDtos, archiveIndex);
    if (!paper) {
        Host::Log::Error(fmt::format("The archive has no paper {}.", archiveIndex), this);
        co_return;
    }
    paper->ArchiveState = newArchiveState;
    if (IsReleased(newArchiveState)) {
        paper->ReleaseConditionFlags.fill(true);
    }
    co_await StoreAndAnnounceAsync(paper, token);
}

Host::Task<> ArchiveDtoManager::StoreAndAnnounceAsync(ArchiveDtoPtr paper, Host::CancellationToken token) {
    // Publishes on any way out, also when the save or the notice throws, as the record has already
    // changed.
    const Host::Finally emit([&] { Emit(paper); });
    const ArchiveState state = paper->ArchiveState;
    co_await m_stateManager->SaveStateAsync(paper->Entity.Index(), state);
    // Only CanOpen is announced; an Opened paper is saved without a notice. The save comes first,
    // so a cancelled notice loses no state.
    if (state == ArchiveState::CanOpen) {
        token.ThrowIfCancelled();
        const auto standing = Velin::HoldPlayer();
        co_await ShowNoticeAsync(NotificationType::Archive, m_canOpenSystemText, paper->Entity.TitleText(), token);
    }
}

Host::Task<> ArchiveDtoManager::UpdateReleaseConditionStateAsync(int condition, bool isReleased,
                                                                 Host::CancellationToken cancellationToken) {
    const Host::CancellationToken token = co_await WaitForCatalogueAsync(cancellationToken);

    // All records change before the first notice, so that a cancelled one leaves none of them behind.
    ArchiveDtos changed;
    ArchiveDtos released;
    for (const ArchiveDtoPtr& paper : m_archiveDtos) {
        if (const std::optional<std::size_t> slot = SlotOf(condition, paper->Entity)) {
            paper->ReleaseConditionFlags[*slot] = isReleased;
            changed.push_back(paper);
            // Only a Locked paper moves on: flags true, false, true with the condition in slot 1
            // become all true, and it turns CanOpen. A paper already released keeps its state.
            if (paper->ArchiveState == ArchiveState::Locked && paper->AreAllConditionsMet()) {
                paper->ArchiveState = ArchiveState::CanOpen;
                released.push_back(paper);
            }
        }
    }
    if (changed.empty()) {
        Host::Log::Error(fmt::format("No normal paper of the archive has the condition {}.", condition), this);
        co_return;
    }
    const Host::Finally emit([&] { std::ranges::for_each(changed, [this](const auto& paper) { Emit(paper); }); });

    if (!co_await m_releaseConditionStateManager->LoadStateAsync(condition)) {
        co_await m_releaseConditionStateManager->SaveStateAsync(condition, isReleased);
        token.ThrowIfCancelled();
        // SlotOf cannot be empty here, because a paper enters the changed list only with a slot
        // for this condition.
        const ParamArchive& row = changed.front()->Entity;
        const Host::TextRef& text = row.ReleaseConditionElements()[*SlotOf(condition, row)].ReleaseConditionText();
        co_await ShowNoticeAsync(NotificationType::Archive, m_releaseConditionOpenedSystemText, text, token);
    }
    // One after another, so that each notice closes before the next one opens.
    for (const ArchiveDtoPtr& paper : released) {
        token.ThrowIfCancelled();
        co_await StoreAndAnnounceAsync(paper, token);
    }
}

// A record of an earlier catalogue belongs to another game.
void ArchiveDtoManager::Emit(const ArchiveDtoPtr& paper) {
    // Compared by pointer, so a newer record of the same paper does not count as this one.
    if (std::ranges::find(m_archiveDtos, paper) != m_archiveDtos.end()) {
        m_archiveDtoUpdatedSubject.Publish(paper);
    }
}

}  // namespace Fennic::Solvane::Archive::Domain::Service::Infra
