// The talk mark that floats before somebody who can be talked to. It circles him to stay on the player's side, opens
// when the player looks at it, and can be touched only while it is open. "Townspeople/TalkMark" wires it like this:
//
//     hover entered   ->  the gauge's Play,   and OnSelectStart
//     hover exited    ->  the gauge's Cancel, and OnSelectEnd
//     gauge complete  ->  OnDecide,           and the talk processor's RequestTalk
//
// The canvas points at the player, but sprites are seen along their forward axis: turn its first child by 180 degrees.
#pragma once

#include "foundation/math/MoveHelper.h"
#include "game/stealth_npc/npc/NPCTalkPanel.h"
#include "host/interaction/InteractionLayers.h"

namespace Host {
class Interactable;
}

namespace Fennic::Solvane::Indicator {
class TweenFillableIndicator;
}

namespace Fennic::Solvane::NPC {

class NPCTalkPanelController final : public Host::Component {
    HOST_TYPE(NPCTalkPanelController, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_indicator),
              HOST_FIELD(m_baseTransform), HOST_FIELD(m_areaTransform), HOST_FIELD(m_disabledMask),
              HOST_FIELD(m_talkMarkHeight), HOST_FIELD(m_talkMarkDistance), HOST_FIELD(m_talkableRange),
              HOST_FIELD(m_talkableGazeDegree), HOST_FIELD(m_talkableGazeOffsetDegree), HOST_FIELD(m_canvasParent),
              HOST_FIELD(m_lookAtTime), HOST_FIELD(m_talkPanelSelecter), HOST_FIELD(TalkTargetLoaded),
              HOST_FIELD(IndicaterTalkable), HOST_FIELD(m_talkableNormalPlayingDelay), HOST_OPERATION(SetTalkPanelSkin),
              HOST_OPERATION(EnableIndicator), HOST_OPERATION(DisableIndicator), HOST_OPERATION(ResetIndicator),
              HOST_OPERATION(SetTalkableRange), HOST_OPERATION(OnSelectStart), HOST_OPERATION(OnDecide),
              HOST_OPERATION(OnSelectEnd))

public:
    enum class FadeState { Opened, Closed };

    /// A player who is more metres away than this sees no mark, and the mark does no work.
    static constexpr float VisibleDistance = 15;

    FadeState State() const { return m_state; }

    /// An icon that shows goes on in the new skin.
    void SetTalkPanelSkin(TalkPanelRequest request);

    /// The full width in degrees of the sector before the base in which the mark may stand. Negative means all around.
    void SetTalkableRange(float degree) { m_talkableRange = degree; }

    void EnableIndicator() { IndicaterTalkable = true; }
    void DisableIndicator() { IndicaterTalkable = false; }

    /// Makes the gauge idle and empty.
    void ResetIndicator();

    // ---- Tell the icon that a hand has come, has filled the gauge, or has left ----

    void OnSelectStart();
    void OnDecide() { m_activateTrigger = m_mustLetGo = true; }
    void OnSelectEnd();

    /// Whether the partner has loaded. Until then the mark is hidden and cannot be touched.
    bool TalkTargetLoaded = true;

    /// Whether the mark may open. A talk processor writes this in every frame.
    bool IndicaterTalkable = true;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    using MotionName = NPCTalkPanel::MotionName;

    bool IsTalkable(const Host::Transform& head) const;
    bool IsLookedAt(const Host::Transform& head) const;
    bool IsTouchable(const Host::Transform& head) const;
    bool HasLetGo() const;

    void ShowCanvas(bool isShown);
    void PlayRest() const { PlayMotion(m_isShowUI ? MotionName::Normal : MotionName::None); }
    void UpdateState(bool isTalkable);
    void UpdatePlacement(const glm::vec3& player, const glm::vec3& head);
    void Face(const glm::vec3& direction);
    void PlayMotion(MotionName name) const;

    Host::Ref<Host::Interactable> m_interactable;
    Host::Ref<Indicator::TweenFillableIndicator> m_indicator;
    Host::Ref<Host::Transform> m_baseTransform;  // the feet that the mark circles
    Host::Ref<Host::Transform> m_areaTransform;  // optional; is kept at the base
    Host::InteractionLayers m_disabledMask;      // the interactable's layers while the mark must not react
    float m_talkMarkHeight = 1.4f;               // metres above the base
    float m_talkMarkDistance = 0.67f;            // metres out from the base; a head that is nearer closes the mark
    float m_talkableRange = -1;
    float m_talkableGazeDegree = 43;            // the greatest angle between the gaze and the mark that opens it
    float m_talkableGazeOffsetDegree = 15;      // the angle of the gaze below the head's forward axis
    Host::Ref<Host::Transform> m_canvasParent;  // is turned to the player; its first child is switched on and off
    float m_lookAtTime = 0.15f;                 // seconds that the turn to the player takes
    Host::Ref<NPCTalkPanelSelecter> m_talkPanelSelecter;
    float m_talkableNormalPlayingDelay = 0.1f;  // seconds after a normal sequence in which the mark stays closed

    Host::InteractionLayers m_defaultMask;
    FadeState m_state = FadeState::Opened;
    float m_notNormalPlayingTime = 0;  // seconds since a normal sequence played
    bool m_activateTrigger = false;    // the next closing shows that the player has decided
    bool m_mustLetGo = false;          // after a talk, or a hand that rests in the mark would start it over and over
    bool m_selectRequested = false;
    bool m_isShowUI = false;
    LookAtBlender m_lookAt;
};

}  // namespace Fennic::Solvane::NPC
