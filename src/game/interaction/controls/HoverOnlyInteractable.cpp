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

// What the hand has done before it touched the control does not count: the control may have come to it.
std::int64_t HoverOnlyInteractable::FirstFrameWith(const Host::TouchInteractor& hand) const {
    std::int64_t firstTouch = Host::Clock::FrameCount();
    for (const auto& contact : hand.Touched()) {
        const auto zone = contact.interactable.As<HoverOnlyInteractable>();
        if (zone && zone->Control() == Control()) {
            firstTouch = std::min(firstTouch, contact.firstFrame);
        }
    }
    return std::max(m_firstFrame, firstTouch - OwnMotion::TouchDelay);
}

// He pushes it inwards, or reaches up to it. A hand that goes back to his side moves down over it, or outwards.
bool HoverOnlyInteractable::IsReachedBy(const Host::TouchInteractor& hand) const {
    const auto motion = hand.Self()->Get<OwnMotion>();
    if (!motion) {
        return true;
    }
    const std::int64_t firstFrame = FirstFrameWith(hand);
    if (!m_isPushed) {
        return motion->Way(firstFrame) >= OwnMotion::LeastWay;
    }
    const glm::vec3 inwards = Place()->Forward();
    return !IsPassing(motion->Velocity(), inwards) &&
           motion->WayTowards(Host::Normalised(inwards + Place()->Up()), firstFrame) >= OwnMotion::LeastWay;
}

}  // namespace Fennic::Solvane::Interaction
