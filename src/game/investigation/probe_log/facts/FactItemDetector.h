// Checks whether the fact that the player holds to a subject's popup belongs to that subject. Each item in its zone, of
// which he can hold one in either hand, goes through these steps:
//
//     hovering  <->  combined  ->  accepted: the subject lacks this fact; the hand lets go, and the item goes home
//                              ->  rejected: it is back in the hand, and has to leave the zone before it tries again
//
// It is combined while it is near the slot and that is free, and a ring fills meanwhile. The zone is that of the
// `HoverOnlyInteractor` on the same object. The animator needs the states "CD_GaugeRing_Correct",
// "CD_GaugeRing_Correct_End" and "CD_GaugeRing_Miss", and gets the ring's share as "MotionTime".
#pragma once

#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

#include <memory>
#include <string>
#include <vector>

namespace Host {
class Interactable;
class Interactor;
class SpriteVisual;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::UI::CorrelationDiagram {

class FactItemInfo;
class SubjectState;

class FactItemDetector final : public Host::Component {
    HOST_TYPE(FactItemDetector, Host::Component, HOST_FIELD(m_holdGuage), HOST_FIELD(m_holdCompleteGuage),
              HOST_FIELD(m_factItemInfo), HOST_FIELD(m_guage), HOST_FIELD(m_animator), HOST_FIELD(m_combineDistance),
              HOST_FIELD(m_cancelTime), HOST_FIELD(m_completeTime), HOST_FIELD(m_combineHapticAmplitude),
              HOST_FIELD(m_combineHapticDuration), HOST_FIELD(m_detectHapticAmplitude),
              HOST_FIELD(m_detectHapticDuration), HOST_FIELD(m_onFactItemDetected),
              HOST_FIELD(m_onOtherFactItemDetected))

public:
    /// Sets the subject, frees the slot and empties the ring.
    void Initialize(std::shared_ptr<const SubjectState> subjectState);

    /// Raised with the item's id when it is accepted, and when it is rejected. The popup listens to both by itself.
    Host::AuthoredEvent<std::string>& OnFactItemDetected() { return m_onFactItemDetected; }
    Host::AuthoredEvent<std::string>& OnOtherFactItemDetected() { return m_onOtherFactItemDetected; }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    enum class Step { Hovering, Combined, Accepted, Rejected };

    /// An item that is in the zone now.
    struct Entry {
        Host::Ref<Host::Interactable> interactable;
        Host::Ref<FactItemInfo> info;
        Host::Ref<Host::Interactor> hand;  // feels the vibrations; empty if nobody held the item when it came
        std::string id;
        Step step = Step::Hovering;
    };

    void OnHoverEnter(const Host::Ref<Host::Interactable>& interactable);
    void OnHoverExit(const Host::Ref<Host::Interactable>& interactable);
    void Forget(Entry& entry);

    void FollowDistance(Entry& entry);
    void Combine(Entry& entry);
    void Divide(Entry& entry);
    void Hold(Entry& entry);
    void Reject(Entry& entry);
    void Accept(Entry& entry);
    Host::Task<> ReleaseAsync(Entry item);

    void Decay();
    void SetHoldTime(float seconds);

    Host::Ref<Host::SpriteVisual> m_holdGuage;          // the ring that fills
    Host::Ref<Host::SpriteVisual> m_holdCompleteGuage;  // the full ring of an accepted fact; not below `m_guage`
    Host::Ref<FactItemInfo> m_factItemInfo;             // the popup's slot
    Host::Ref<Host::SceneObject> m_guage;               // is active while the hold time is above 0
    Host::Ref<Host::StateAnimator> m_animator;
    float m_combineDistance = 0.08f;  // metres between slot and item
    float m_cancelTime = 0.6f;        // seconds until a wrong item is rejected
    float m_completeTime = 1.2f;      // seconds until the right one is accepted, and the ring is full

    // Amplitudes are from 0 to 1, and durations in seconds.
    float m_combineHapticAmplitude = 0.5f;
    float m_combineHapticDuration = 0.1f;
    float m_detectHapticAmplitude = 0.8f;
    float m_detectHapticDuration = 0.2f;

    Host::AuthoredEvent<std::string> m_onFactItemDetected;
    Host::AuthoredEvent<std::string> m_onOtherFactItemDetected;

    std::shared_ptr<const SubjectState> m_subjectState;
    std::vector<Entry> m_entries;
    float m_holdTimeCounter = 0;  // seconds; runs back while the slot is free
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
