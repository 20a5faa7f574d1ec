/*
 * Describes an interactor by casting it to the two kinds it knows, a laser or a hand collider;
 * others give no hand and no pivot. The hand is read once at construction and kept, while the
 * casts and the pivot are evaluated at each call.
 */
#include "engine/player/interaction/EventArgsInteract.h"

#include "host/objects/Identity.h"
#include "host/objects/Transform.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

#include <fmt/format.h>

namespace Fennic::Velin {

using Platform::HandObjectCollider;
using Platform::LaserController;

EventArgsInteract::EventArgsInteract(Host::Ref<Host::Component> interactor) : m_interactor(std::move(interactor)) {
    // Reads the member, which the initializer has already filled; the argument has been moved
    // from.
    m_handType = GetHandTypeFromComponent();
}

bool EventArgsInteract::IsLaser() const {
    return m_interactor.As<LaserController>() != nullptr;
}

bool EventArgsInteract::IsTouch() const {
    return m_interactor.As<HandObjectCollider>() != nullptr;
}

Platform::VRDefine::HandType EventArgsInteract::GetHandTypeFromComponent() const {
    if (const auto laser = m_interactor.As<LaserController>()) {
        return laser->TrackerHandType();
    }
    const auto hand = m_interactor.As<HandObjectCollider>();
    return hand ? hand->HandType() : Platform::VRDefine::HandType::None;
}

Host::Ref<Host::Transform> EventArgsInteract::GetGrabPivotTransformFromComponent() const {
    if (const auto laser = m_interactor.As<LaserController>()) {
        // A laser without a tracker gives an empty result.
        return laser->HasTracker() ? laser->Tracker()->Place() : nullptr;
    }
    const auto hand = m_interactor.As<HandObjectCollider>();
    return hand ? hand->PivotGrab() : nullptr;
}

std::string EventArgsInteract::ToString() const {
    // An empty interactor prints as "NULL", next to the hand kept from construction.
    return fmt::format("EventArgsInteract ({}, {})", Host::EnumText(m_handType),
                       m_interactor ? Host::Identity(m_interactor).ToText() : "NULL");
}

}  // namespace Fennic::Velin
