/*
 * Binds each exhibit to a pedestal once, and from then on switches both by episode. Setting up
 * waits for the engine, loads and places the exhibits, hides them, and only then listens to the
 * selected day and to pauses. Later changes go through `UpdateVisibility`, which combines the
 * request with the release state noted at placement and with the display-ready flag.
 */
#include "game/memory_room/room/MemoryStorageSystem.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/memory_room/chart/DezuzadViews.h"
#include "game/memory_room/room/MemoryStoragePedestal.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/objects/Destruction.h"
#include "host/streams/TimeStreams.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Solvane::MemoryStorage {
namespace {

using Velin::DayType;
using Velin::VelinManager;

constexpr EpisodeType Episodes[] = {EpisodeType::One, EpisodeType::Two, EpisodeType::Three};

// The id is compared first, so -1 is not looked up as a switch.
MemoryStorageState StateOf(const MemoryStorageObject& exhibit) {
    const bool isReleased = exhibit.Id() != -1 && VelinManager::States()->GetGlobalSwitch(exhibit.Id());
    return isReleased ? MemoryStorageState::Released : MemoryStorageState::NotReleased;
}

}  // namespace

EpisodeType MemoryStorageSystem::ConvertDayToEpisode(DayType dayType) {
    constexpr int DaysInEpisode = 3;
    const int day = std::to_underlying(dayType);
    // Keeps the index below within the three episodes. `Invalid` passes and gives an episode that
    // no placed exhibit has, so nothing is shown for it.
    if (dayType < DayType::Invalid || dayType > DayType::Day7) {
        throw Host::ArgumentOutOfRangeException("dayType", day);
    }
    // Days count from 1, hence the subtraction: day 3 gives 2 / 3 = 0, episode One; day 4 gives 3
    // / 3 = 1, episode Two; day 7 gives 6 / 3 = 2, episode Three.
    return dayType == DayType::Invalid ? EpisodeType::Invalid : Episodes[(day - 1) / DaysInEpisode];
}

// ---- Setting up ----

Host::Task<> MemoryStorageSystem::InitializeAsync(DayType currentDayType) {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    m_currentEpisodeType = ConvertDayToEpisode(currentDayType);
    const auto exhibits = co_await m_loader->LoadStorageObjectsAsync(Lifetime());

    // Pedestals turn before the exhibits become their children; a later turn would carry the
    // exhibits along.
    FaceOrigin(m_normalPedestals);
    FaceOrigin(m_importantPedestals);
    for (const Host::Ref<MemoryStorageObject>& exhibit : exhibits) {
        // Caught for each exhibit, so that one bad entry does not keep the others from their
        // places.
        try {
            PutOnPedestal(exhibit);
        } catch (const Host::Exception&) {
            Host::Log::Exception(std::current_exception(), exhibit.Get());
            Host::Destroy(exhibit->Self());
        }
    }
    // `PutOnPedestal` has switched the pedestals on, so they are hidden again before a selection
    // or a pause can arrive.
    HideAll(true);
    Listen();
}

void MemoryStorageSystem::FaceOrigin(const Pedestals& pedestals) const {
    for (const auto& pedestal : pedestals) {
        const glm::vec3 way = m_memoryStorageOrigin->Position() - pedestal->Place()->Position();
        // Flattening the way to the horizontal turns the pedestal without tilting it, even if the
        // origin is at another height.
        pedestal->Place()->SetRotation(Host::LookRotation(Host::ProjectOnPlane(way, Host::Axis::Up)));
    }
}

Host::Ref<MemoryStoragePedestal> MemoryStorageSystem::FindPedestal(const MemoryStorageObject& exhibit) const {
    const Pedestals& pedestals = exhibit.Kind() == MemoryStorageType::Normal ? m_normalPedestals : m_importantPedestals;
    const auto found = std::ranges::find_if(pedestals, [&](const auto& pedestal) {
        // The kind is compared as well, so a pedestal entered in the wrong list is not found.
        return pedestal->Id() == exhibit.PedestalId() && pedestal->GetMemoryStorageType() == exhibit.Kind();
    });
    return found == pedestals.end() ? nullptr : *found;
}

void MemoryStorageSystem::PutOnPedestal(const Host::Ref<MemoryStorageObject>& exhibit) {
    const Host::Ref<MemoryStoragePedestal> pedestal = FindPedestal(*exhibit);
    if (!pedestal || std::ranges::count(Episodes, exhibit->GetEpisodeType()) == 0) {
        throw Host::InvalidOperationException(
            fmt::format("The exhibit \"{}\" has no {}.", exhibit->ObjectName(), pedestal ? "episode" : "pedestal"));
    }
    // The exhibit's modules set themselves up only on an active object.
    pedestal->UpdateVisibilityAsync(true, true, {}).Forget();
    // The order matters: the offset is relative to the new parent, `LookAt` needs the final
    // position, and `SettleDown` comes last, when the exhibit stands where it will stay.
    exhibit->Place()->SetParent(pedestal->Place());
    exhibit->Place()->SetLocalPosition({0, m_yOffset, 0});
    exhibit->Place()->LookAt(m_memoryStorageOrigin->Position());
    m_exhibits.push_back({pedestal, exhibit, StateOf(*exhibit)});
    exhibit->SettleDown();
}

void MemoryStorageSystem::Listen() {
    m_dezuzadDailyNodesViewer->OnSelectedAsObservable()
        .Subscribe([this](const MemoryRoom::DaySelection& selected) { Show(selected.day); })
        .AddTo(this);

    const auto onPauseChanged = [this](Pause::PauseType pause) {
        if (!m_isDisplayReady) {
            return;
        }
        if (pause == Pause::PauseType::System) {
            HideAll(true);
        } else {
            // A change to a type other than `System` ends up here, not just the end of a pause.
            ShowCurrentDay(true);
        }
    };
    const auto pauses = Host::Watch([] { return Pause::PauseSystem::Instance()->CurrentPauseType(); });
    pauses.SkipCurrent().Subscribe(onPauseChanged).AddTo(this);
}

// ---- Showing and hiding ----

void MemoryStorageSystem::ShowCurrentDay(bool isForce) {
    UpdateVisibility(m_currentEpisodeType, true, isForce);
}

void MemoryStorageSystem::Show(DayType dayType) {
    const EpisodeType episode = ConvertDayToEpisode(dayType);
    // The new episode is stored even if nothing may be shown yet, and a later `ShowCurrentDay`
    // uses it. Going from day 1 to day 3 stays in episode One and changes nothing; going on to day
    // 4 swaps the exhibits.
    if (std::exchange(m_currentEpisodeType, episode) != episode) {
        HideAll(false);
        ShowCurrentDay(false);
    }
}

void MemoryStorageSystem::HideAll(bool isForce) {
    for (const EpisodeType episode : Episodes) {
        UpdateVisibility(episode, false, isForce);
    }
}

void MemoryStorageSystem::UpdateVisibility(EpisodeType episodeType, bool isVisible, bool isForce) {
    const auto run = m_changing.Start();
    for (const auto& [pedestal, exhibit, state] : m_exhibits) {
        if (exhibit && exhibit->GetEpisodeType() == episodeType) {
            const bool isReleased = state == MemoryStorageState::Released;
            // A request to show that comes before the display is ready therefore hides instead.
            const bool isShown = isReleased && isVisible && m_isDisplayReady;
            // The pedestal of an unreleased exhibit is switched off without its effect, which
            // would otherwise play for something the player has never seen there.
            pedestal->UpdateVisibilityAsync(isShown, isForce || !isReleased, run.Token()).Forget();
            exhibit->UpdateVisibility(isShown);
        }
    }
}

}  // namespace Fennic::Solvane::MemoryStorage
