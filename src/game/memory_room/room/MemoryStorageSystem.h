// Puts the exhibits on their pedestals, and shows those of the episode whose day the player has selected:
//
//     co_await m_exhibits->InitializeAsync(currentDay);
//     m_exhibits->SetDisplayReady(true);
//     m_exhibits->ShowCurrentDay(false);
//
// Whether the story has released an exhibit is read only once, by `InitializeAsync`. All exhibits are hidden when a
// pause of the type `PauseType::System` begins.
#pragma once

#include "engine/state/ParamStoryline.h"
#include "game/memory_room/room/MemoryStorageObject.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Solvane::MemoryRoom {
class IDezuzadDailyNodesViewer;
}

namespace Fennic::Solvane::MemoryStorage {

class MemoryStoragePedestal;

HOST_ENUM(MemoryStorageState, Released, NotReleased)

struct MemoryStorageDto {
    Host::Ref<MemoryStoragePedestal> Pedestal;
    Host::Ref<MemoryStorageObject> Object;
    MemoryStorageState State;
};

class MemoryStorageSystem final : public Host::Component {
    HOST_TYPE(MemoryStorageSystem, Host::Component, HOST_FIELD(m_memoryStorageOrigin), HOST_FIELD(m_normalPedestals),
              HOST_FIELD(m_importantPedestals), HOST_FIELD(m_yOffset), HOST_INJECT(m_dezuzadDailyNodesViewer),
              HOST_INJECT(m_loader))

public:
    static EpisodeType ConvertDayToEpisode(Velin::DayType dayType);

    /// Loads the exhibits and places them on their pedestals, hidden. An exhibit without a pedestal or an episode is
    /// logged and destroyed.
    Host::Task<> InitializeAsync(Velin::DayType currentDayType);

    /// While this is false, which is the default, no exhibits are shown.
    void SetDisplayReady(bool isDisplayReady) { m_isDisplayReady = isDisplayReady; }
    /// Shows the released exhibits of the current episode. With `isForce`, the pedestals appear without their effect.
    void ShowCurrentDay(bool isForce);

private:
    using Pedestals = std::vector<Host::Ref<MemoryStoragePedestal>>;

    void FaceOrigin(const Pedestals& pedestals) const;
    Host::Ref<MemoryStoragePedestal> FindPedestal(const MemoryStorageObject& exhibit) const;
    void PutOnPedestal(const Host::Ref<MemoryStorageObject>& exhibit);
    void Listen();
    void Show(Velin::DayType dayType);
    void HideAll(bool isForce);
    void UpdateVisibility(EpisodeType episodeType, bool isVisible, bool isForce);

    Host::Ref<Host::Transform> m_memoryStorageOrigin;  // pedestals and exhibits face it
    Pedestals m_normalPedestals;
    Pedestals m_importantPedestals;
    float m_yOffset = 0;  // the height of an exhibit above its pedestal's origin, in metres
    Host::Ref<MemoryRoom::IDezuzadDailyNodesViewer> m_dezuzadDailyNodesViewer;
    Host::Ref<IMemoryStorageObjectLoader> m_loader;

    std::vector<MemoryStorageDto> m_exhibits;
    EpisodeType m_currentEpisodeType = EpisodeType::Invalid;
    bool m_isDisplayReady = false;
    Host::RunSlot m_changing;  // the effects that the pedestals play for the latest change
};

}  // namespace Fennic::Solvane::MemoryStorage
