// The parts of a door panel: one look for each skin, their gauges and sounds, and the animator that moves them.
// `DoorPanelController` decides what is shown.
//
// The animator's states are named "DHP_<type>_<skin>", such as "DHP_Wait_to_Hover_Normal"; those of "Wait" and "Hover"
// loop. The animator's object is switched off while the panel is hidden, so it has to be a child.
#pragma once

#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "host/animation/states/StateAnimator.h"
#include "host/picture/visuals/Visual.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

class DoorPanelDataHolder final : public Host::Component {
    HOST_TYPE(DoorPanelDataHolder, Host::Component, HOST_FIELD(m_references))

public:
    HOST_INNER_ENUM(DoorPanelSkin, None, Normal, AR, Hotel)
    HOST_INNER_ENUM(AnimationType, None, FrameIn, FrameOut, Hover, HoverToWait, Unlocked, UnlockedToWait, Wait,
                    WaitToHover)

    struct Sounds {
        HOST_TYPE(Sounds, void, HOST_FIELD(Hover), HOST_FIELD(Completion))

    public:
        Host::Ref<FNSound::FNSSource> Hover;
        Host::Ref<FNSound::FNSSource> Completion;
    };

    /// The parts of the panel. Only the animator is required.
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(Animator), HOST_FIELD(Normal), HOST_FIELD(AR), HOST_FIELD(Hotel),
                  HOST_FIELD(NormalGauge), HOST_FIELD(ARGauge), HOST_FIELD(HotelGauge), HOST_FIELD(Indicator),
                  HOST_FIELD(Collision), HOST_FIELD(NormalSounds), HOST_FIELD(ARSounds), HOST_FIELD(HotelSounds))

    public:
        Host::Ref<Host::StateAnimator> Animator;
        Host::Ref<Host::SceneObject> Normal;  // the root objects of the three looks
        Host::Ref<Host::SceneObject> AR;
        Host::Ref<Host::SceneObject> Hotel;
        Host::Ref<Host::Visual> NormalGauge;  // the gauges' materials get the fill as "_FillAmount"
        Host::Ref<Host::Visual> ARGauge;
        Host::Ref<Host::Visual> HotelGauge;
        Host::Ref<Solvane::Indicator::TweenFillableIndicator> Indicator;
        Host::Ref<Host::SceneObject> Collision;  // the object that the hand touches
        Sounds NormalSounds;
        Sounds ARSounds;
        Sounds HotelSounds;
    };

    const auto& Indicator() const { return m_references.Indicator; }
    const Sounds& GetSound(DoorPanelSkin skin) const;
    void DisableCollision() const;
    void SetIndicatorGaugeRate(float rate) const;

    // ---- Animation. A request becomes the current state in the late update, when the animator has started it ----

    /// Shows the skin's look and plays its animation. The type `None` hides the panel, and becomes the current state
    /// immediately.
    void PlayAnimation(DoorPanelSkin skin, AnimationType type);
    /// Makes a pending request the current state.
    void UpdateState();

    AnimationType CurrentAnimationType() const { return m_current.type; }
    DoorPanelSkin CurrentSkin() const { return m_current.skin; }
    /// The requested state, or the current one if none is requested.
    AnimationType NextAnimationType() const { return m_requested.value_or(m_current).type; }
    DoorPanelSkin NextSkin() const { return m_requested.value_or(m_current).skin; }

    /// Whether the animator's state loops. A hidden panel counts as looping.
    bool IsLoop() const;
    /// Whether the animator is in the current state.
    bool IsTransition() const { return m_references.Animator->Current().Is(m_current.stateId); }
    /// Whether the current state has played to its end, and no other is requested.
    bool IsMotionEnd() const;
    /// The current state's name and its normalised time, for display.
    std::string CurrentMotionName() const;

    static std::string CreateAnimationName(DoorPanelSkin skin, AnimationType type);

protected:
    void OnCreated() override;
    void OnLateFrame() override { UpdateState(); }

private:
    struct Motion {
        DoorPanelSkin skin = DoorPanelSkin::None;
        AnimationType type = AnimationType::None;
        std::uint32_t stateId = 0;
    };

    References m_references;

    std::vector<Host::Ref<Host::Material>> m_gaugeMaterials;  // the gauges' own copies
    Motion m_current;
    std::optional<Motion> m_requested;
};

}  // namespace Fennic::Solvane
