/*
 * Tells a resting hand from a passing one. Contact callbacks refill a short countdown for the hand
 * they belong to, and the frame update turns that countdown into a state. The hand colliders are
 * searched for below the trackers until both are found, and until then a hand without one goes
 * unnoticed.
 */
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"

#include "engine/player/TrackingSpace.h"
#include "foundation/math/TransformExtension.h"
#include "host/frame/Clock.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"

#include <algorithm>
#include <utility>

namespace Fennic::Solvane::Lily::NadeNade {
namespace {

Host::Ref<Host::Collider> ColliderBelow(const Host::Transform& tracker, std::string_view name) {
    const auto found = TransformExtension::FindDeep(*tracker.Self(), name, true);
    return found ? found->Self()->Get<Host::Collider>() : nullptr;
}

}  // namespace

void NadeHand::Update() {
    const float seconds = Host::Clock::FrameTime();
    m_prevState = m_state;
    // A touch counts for the frame in which it came, however long that was.
    if (std::exchange(m_stayCounter, std::max(m_stayCounter - seconds, 0.0f)) == 0) {
        // The countdown's value from before this frame decides: with 0.1 s left, a frame of 0.25 s
        // still counts as contact, and the next one without a touch ends it and clears the contact
        // time.
        m_state = NadeState::None;
        m_checkCounter = 0;
        return;
    }
    m_checkCounter += seconds;
    // With a hold time of 0.2 s and frames of 0.06 s, the fourth frame of contact, at 0.24 s, is
    // the first to count as a pat.
    m_state = m_checkCounter >= k_checkHoldTime ? NadeState::Nadenade : NadeState::Checking;
}

bool LilyNadenadeManager::IsNadenade() const {
    // A disabled component reports no pat, whatever state its hands were left in.
    return IsActiveAndEnabled() && std::ranges::count(m_hands, NadeState::Nadenade, &NadeHand::State) > 0;
}

void LilyNadenadeManager::OnInside(const Host::Ref<Host::Collider>& other) {
    if (other == m_handColliderL) {
        m_hands[HandSide::L].OnTouch();
    } else if (other == m_handColliderR) {
        m_hands[HandSide::R].OnTouch();
    }
}

void LilyNadenadeManager::OnFrame() {
    if (!IsFoundHandColliders()) {
        FindHandColliders();
    }
    for (NadeHand& hand : m_hands) {
        hand.Update();
    }
}

void LilyNadenadeManager::FindHandColliders() {
    if (Platform::VRPlatformManager::HasInstance()) {
        // `at` throws if fewer than two names are configured.
        m_handColliderL = ColliderBelow(Velin::TrackingSpace::LeftHand(), m_handNames.at(HandSide::L));
        m_handColliderR = ColliderBelow(Velin::TrackingSpace::RightHand(), m_handNames.at(HandSide::R));
    }
}

}  // namespace Fennic::Solvane::Lily::NadeNade
