#include "game/interaction/controls/HoverOnlyInteractable.h"

#include "game/interaction/hands/IReachHint.h"
#include "game/interaction/hands/OwnMotion.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Interaction {
namespace {

/// Whether a hand goes back to his side. It then leaves the control outwards, or moves down over it.
bool IsSinking(const glm::vec3& way, const Host::Transform& control) {
    constexpr float Clearly = 0.2f;  // share of its way
    return glm::dot(way, control.Forward() + control.Up()) < -Clearly * glm::length(way);
}

/// Whether a hand with this velocity only passes over a control that is pushed `inwards`.
bool IsPassing(const glm::vec3& velocity, const glm::vec3& inwards) {
    constexpr float Slow = 0.2f;  // metres per second
    return glm::length(Host::ProjectOnPlane(velocity, inwards)) > std::max(Slow, glm::dot(velocity, inwards));
}

}  // namespace

bool HoverOnlyInteractable::IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const {
    if (!SimpleInteractable::IsHoverableBy(interactor) || (m_isForEmptyHands && interactor->HasSelection())) {
        return false;
    }
    const auto hand = interactor.As<Host::TouchInteractor>();
    const bool isHovering = std::ranges::count(Hovering(), interactor) > 0;
    return !hand || PlayerHands::HasMouse() || (IsNearestTo(*hand) && (isHovering || IsReachedBy(*hand)));
}

void HoverOnlyInteractable::IgnorePresentHands(const Host::Ref<Host::Interactable>& zone) {
    if (const auto own = zone.As<HoverOnlyInteractable>()) {
        own->m_firstFrame = Host::Clock::FrameCount();
    }
}

const Host::Object* HoverOnlyInteractable::Control() const {
    const auto hint = Self()->GetAbove<IReachHint>();
    return hint ? hint.HostObject() : this;
}

// A neighbour counts also while it is switched off, as some are until the hand has left this control.
bool HoverOnlyInteractable::IsNearestTo(const Host::TouchInteractor& hand) const {
    constexpr float Clearly = 0.01f;  // metres by which a hand has to be beyond a control that it hovers
    float own = std::numeric_limits<float>::infinity();
    float others = own;
    for (const auto& contact : hand.Touched()) {
        if (const auto zone = contact.interactable.As<HoverOnlyInteractable>()) {
            float& least = zone->Control() == Control() ? own : others;
            const float lead = hand.IsHovering(zone) ? Clearly * Clearly : 0;
            least = std::min(least, contact.distance * contact.distance - lead);
        }
    }
    return own <= others;
}

bool HoverOnlyInteractable::IsReachedBy(const Host::TouchInteractor& hand) const {
    constexpr float LeastWay = 0.01f;  // metres; less than from the front of a button's hover zone to its face
    constexpr int Delay = 4;           // frames until a touch is noticed, where some have no physics step
    const auto motion = hand.Self()->Get<OwnMotion>();
    if (!motion) {
        return true;
    }
    std::int64_t firstTouch = Host::Clock::FrameCount();
    for (const auto& contact : hand.Touched()) {
        const auto zone = contact.interactable.As<HoverOnlyInteractable>();
        if (zone && zone->Control() == Control()) {
            firstTouch = std::min(firstTouch, contact.firstFrame);
        }
    }
    const glm::vec3 way = motion->WaySince(std::max(m_firstFrame, firstTouch - Delay));
    const bool isPush = !IsSinking(way, *Place()) && !IsPassing(motion->Velocity(), Place()->Forward());
    return glm::length(way) >= LeastWay && (isPush || !m_isPushed);
}

}  // namespace Fennic::Solvane::Interaction
