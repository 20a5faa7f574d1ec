// The looks of a talk mark: one skin with its icon animations, and the component that chooses among four skins.
// `NPCTalkPanelController` plays them.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::NPC {

/// One skin. The animator on its object has a state "CMN_TalkIcon_…" for each motion from `FrameOut` to `UnSelect`.
class NPCTalkPanel final : public Host::Component {
    HOST_TYPE(NPCTalkPanel, Host::Component, HOST_FIELD(NullTransform))

public:
    /// `None` hides the icon. `Empty` stands for no request.
    HOST_INNER_ENUM(MotionName, None, FrameOut, FrameIn, Normal, Activate, Select, UnSelect, Empty)

    /// Plays a motion from its start; `Normal` goes on if it plays already.
    void PlayAnimation(MotionName name);

    /// A requested motion becomes the current one late in the frame.
    MotionName CurrentMotion() const { return m_currentMotion; }
    MotionName RequestedMotion() const { return m_requestedMotion; }

    /// Both are true without an animator. No motion has ended in the frame of a request.
    bool IsMotionEnd() const;
    bool IsLoop() const;

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Host::Ref<Host::SceneObject> NullTransform;  // holds the icon's visuals

    Host::Ref<Host::StateAnimator> m_animator;
    MotionName m_currentMotion = MotionName::None;
    MotionName m_requestedMotion = MotionName::Empty;
    bool m_motionRequestedFrame = false;
};

/// Shows one of the four skins, depending on the kind of partner that the mark belongs to.
class NPCTalkPanelSelecter final : public Host::Component {
    HOST_TYPE(NPCTalkPanelSelecter, Host::Component, HOST_FIELD(NormalPanel), HOST_FIELD(ExtendedDream),
              HOST_FIELD(LilyPanel), HOST_FIELD(SubQuestPanel), HOST_OPERATION(ChangePanel))

public:
    HOST_INNER_ENUM(TalkPanelRequest, Mob, Named, Drone, Lily, SubQuest)
    enum class TalkPanelType { Normal, ExtendedDream, Lily, SubQuest };

    void ChangePanel(TalkPanelRequest request);

    TalkPanelRequest CurrentPanelRequest() const { return m_currentPanelRequest; }

    /// Empty before the first change.
    const Host::Ref<NPCTalkPanel>& TargetPanel() const { return m_targetPanel; }

private:
    static TalkPanelType ChooseType(TalkPanelRequest request);

    Host::Ref<NPCTalkPanel> NormalPanel;    // for `Named` and `Drone`
    Host::Ref<NPCTalkPanel> ExtendedDream;  // for `Mob`
    Host::Ref<NPCTalkPanel> LilyPanel;
    Host::Ref<NPCTalkPanel> SubQuestPanel;

    TalkPanelRequest m_currentPanelRequest = TalkPanelRequest::Mob;
    Host::Ref<NPCTalkPanel> m_targetPanel;
};

using TalkPanelRequest = NPCTalkPanelSelecter::TalkPanelRequest;

}  // namespace Fennic::Solvane::NPC
