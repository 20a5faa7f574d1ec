// One day on the carousel: its picture, and a target for the carousel's selection zone. A day that the story has not
// reached shows nothing. A day that it has reached fades out while it is in the zone, because its panel is shown
// instead.
#pragma once

#include "game/memory_room/chart/DezuzadPool.h"
#include "game/memory_room/progress/DezuzadDtos.h"
#include "host/frame/RunSlot.h"
#include "host/interaction/CarryInteractable.h"

namespace Host {
class SpriteVisual;
}

namespace Fennic::Solvane::MemoryRoom {

/// The target for the selection zone. It can be hovered, but never grabbed.
class DezuzadHoverInteractable final : public Host::CarryInteractable {
    HOST_TYPE(DezuzadHoverInteractable, Host::CarryInteractable)

public:
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }
};

class DezuzadDailyNode final : public PoolableComponent {
    HOST_TYPE(DezuzadDailyNode, PoolableComponent, HOST_FIELD(m_dezuzadImageRenderer), HOST_FIELD(m_hoverInteractable),
              HOST_FIELD(m_fadeInDuration), HOST_FIELD(m_fadeOutDuration))

public:
    void Initialize(const DezuzadDailyDto& dailyDto);

    const DezuzadDailyDto& GetDezuzadDailyDto() const { return m_dailyDto; }
    DezuzadOpenState OpenState() const { return m_dailyDto.DezuzadOpenState; }
    /// Whether the story has reached the day, so that it can be selected.
    bool IsOpened() const { return OpenState() >= DezuzadOpenState::OpenedAndUnsatisfied; }

    /// Fade the day in or out. A new request cancels the one that still runs, and starts from the alpha it has reached.
    Host::Task<> ShowAsync(bool playAnimation, Host::CancellationToken token);
    Host::Task<> HideAsync(bool playAnimation, Host::CancellationToken token);

    void ControlHoverAbility(bool isInteractable) { m_hoverInteractable->SetEnabled(isInteractable); }

protected:
    void OnCreated() override;

private:
    Host::Task<bool> FadeAsync(float alpha, float seconds, const Host::CancellationToken& token);

    Host::Ref<Host::SpriteVisual> m_dezuzadImageRenderer;
    Host::Ref<DezuzadHoverInteractable> m_hoverInteractable;  // needs an interaction layer that no hand uses
    float m_fadeInDuration = 0.5f;                            // seconds
    float m_fadeOutDuration = 0.1f;

    DezuzadDailyDto m_dailyDto;
    Host::RunSlot m_fading;
};

class DezuzadDailyPool final : public DezuzadPool<DezuzadDailyNode> {
    HOST_TYPE(DezuzadDailyPool, DezuzadPool, HOST_FIELD(m_dezuzadDailyNode), HOST_FIELD(m_poolCount))

protected:
    void OnCreated() override;

private:
    const Host::Ref<DezuzadDailyNode>& Template() const override { return m_dezuzadDailyNode; }
    void HideNew(DezuzadDailyNode& node) const override { node.HideAsync(false, {}).Forget(); }

    Host::Ref<DezuzadDailyNode> m_dezuzadDailyNode;
    int m_poolCount = 10;  // how many nodes are created in advance
};

}  // namespace Fennic::Solvane::MemoryRoom
