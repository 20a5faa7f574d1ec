// Notices that a hand rests on a head long enough to count as patting it ("nadenade"):
//
//     if (m_nade->IsNadenade()) { Purr(); }
//
// The component belongs on the head's trigger. That object needs a kinematic `Body`, or no hand is noticed, and the
// layer "Prop", or the mouse does not reach it.
#pragma once

#include "game/stealth_npc/companion/patting/HandHold.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"

#include <array>

namespace Fennic::Solvane::Lily::NadeNade {

enum class NadeState {
    None,      // no contact
    Checking,  // touching, but not yet for long enough
    Nadenade,  // patting
};

/// Turns the touches of one hand, which come in physics steps, into a state for each frame.
class NadeHand {
public:
    NadeHand() = default;

    /// One touch counts for `stayTime` seconds. Contact becomes a pat after `maxHoldTime` seconds.
    NadeHand(float stayTime, float maxHoldTime) : k_stayTime(stayTime), k_checkHoldTime(maxHoldTime) {}

    void OnTouch() { m_stayCounter = k_stayTime; }

    /// To be called once in every frame.
    void Update();

    NadeState State() const { return m_state; }
    NadeState PrevState() const { return m_prevState; }

private:
    float k_stayTime = 0;
    float k_checkHoldTime = 0;
    float m_stayCounter = 0;   // seconds for which the last touch still counts
    float m_checkCounter = 0;  // seconds of contact so far
    NadeState m_state = NadeState::None;
    NadeState m_prevState = NadeState::None;
};

class LilyNadenadeManager final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(LilyNadenadeManager, Host::Component, HOST_FIELD(m_handNames), HOST_FIELD(m_nadeStayTime),
              HOST_FIELD(m_nadeMinTime))

public:
    /// Whether at least one hand is patting.
    bool IsNadenade() const;

    bool IsFoundHandColliders() const { return m_handColliderL && m_handColliderR; }

    void OnInside(const Host::Ref<Host::Collider>& other) override;

protected:
    void OnEnabled() override { m_hands.fill(NadeHand(m_nadeStayTime, m_nadeMinTime)); }
    void OnStarted() override { FindHandColliders(); }
    void OnFrame() override;

private:
    void FindHandColliders();

    std::vector<std::string> m_handNames = DefaultHandNames;  // looked for below the hand trackers
    float m_nadeStayTime = 0.1f;                              // seconds of the longest gap within a contact
    float m_nadeMinTime = 0.2f;                               // seconds of contact that make a pat

    std::array<NadeHand, HandSide::Length> m_hands;
    Host::Ref<Host::Collider> m_handColliderL;
    Host::Ref<Host::Collider> m_handColliderR;
};

}  // namespace Fennic::Solvane::Lily::NadeNade
