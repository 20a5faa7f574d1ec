/*
 * Plays the icon motions of one talk mark skin, and picks which skin is active. A request starts
 * the animation at once, but becomes the current motion only in `OnLateFrame`, so callers can tell
 * the motion that was running from the one just asked for. The selecter keeps its chosen panel as
 * the target for later motions.
 */
#include "game/stealth_npc/npc/NPCTalkPanel.h"

#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"

#include <array>
#include <utility>

namespace Fennic::Solvane::NPC {

// ---- One skin ----

void NPCTalkPanel::OnCreated() {
    m_animator = Self()->Get<Host::StateAnimator>();
    PlayAnimation(MotionName::None);
}

void NPCTalkPanel::OnLateFrame() {
    m_motionRequestedFrame = false;
    if (m_requestedMotion != MotionName::Empty) {
        m_currentMotion = std::exchange(m_requestedMotion, MotionName::Empty);
    }
}

void NPCTalkPanel::PlayAnimation(MotionName name) {
    m_motionRequestedFrame = true;
    // Recorded even without a `NullTransform`, so the current motion still advances while nothing
    // is seen.
    m_requestedMotion = name;
    if (!NullTransform) {
        return;
    }
    NullTransform->SetActive(name != MotionName::None);
    if (!m_animator || name == MotionName::None || name == MotionName::Empty) {
        return;
    }
    const std::string state = "CMN_TalkIcon_" + Host::EnumText(name);
    // `Normal` is left alone when its state is already playing, or repeated requests would throw
    // it back to its start. Other motions restart at time 0.
    if (name != MotionName::Normal || !m_animator->Current().Is(state)) {
        m_animator->Play(state, 0, 0);
    }
}

bool NPCTalkPanel::IsMotionEnd() const {
    // The flag holds from a request until the late part of the frame, so the progress of the old
    // state is not taken for the end of the new motion.
    return !m_motionRequestedFrame && (!m_animator || m_animator->Current().time >= 1);
}

bool NPCTalkPanel::IsLoop() const {
    return !m_animator || m_animator->Current().loops;
}

// ---- The choice of skin ----

NPCTalkPanelSelecter::TalkPanelType NPCTalkPanelSelecter::ChooseType(TalkPanelRequest request) {
    switch (request) {
        case TalkPanelRequest::Mob:
            return TalkPanelType::ExtendedDream;
        case TalkPanelRequest::Lily:
            return TalkPanelType::Lily;
        case TalkPanelRequest::SubQuest:
            return TalkPanelType::SubQuest;
        default:
            return TalkPanelType::Normal;
    }
}

void NPCTalkPanelSelecter::ChangePanel(TalkPanelRequest request) {
    const std::array panels{NormalPanel, ExtendedDream, LilyPanel, SubQuestPanel};  // in the order of `TalkPanelType`
    m_currentPanelRequest = request;
    // The enum value is the index: `Lily` is 2 and picks `LilyPanel`. If that slot is empty, the
    // other panels are still switched off and no skin shows.
    m_targetPanel = panels[std::to_underlying(ChooseType(request))];
    for (const Host::Ref<NPCTalkPanel>& panel : panels) {
        if (panel) {
            panel->Self()->SetActive(panel == m_targetPanel);
        }
    }
}

}  // namespace Fennic::Solvane::NPC
