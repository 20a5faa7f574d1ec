/*
 * Decides by distance and time whether an item held to the popup's slot is a fact that the subject
 * lacks. Hover events add and remove entries, and each frame first runs a free ring back, then
 * joins or parts items by distance, and last advances the hold of the joined one. The slot's
 * `IsCombined` flag is the shared lock: while it is set, no other item can join and the ring does
 * not run back. `Initialize` has to come first, since items that enter without a subject are
 * ignored. Letting go of an accepted item runs on as a task of its own.
 */
#include "game/investigation/probe_log/facts/FactItemDetector.h"

#include "foundation/math/Ramp.h"
#include "game/interaction/controls/HoverOnlyInteractor.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/inventory/items/ItemQueries.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "game/investigation/probe_log/facts/FactItemInfo.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/interaction/ControllerInteractor.h"
#include "host/interaction/InteractionManager.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Interaction::PlayerHands::Vibrate;

constexpr float HoldAmplitude = 0.5f;  // of the vibration while the ring is empty; it fades as the ring fills
// A new impulse goes out in each frame of the hold, so it has to outlast a frame for the vibration
// to feel continuous.
constexpr float HoldImpulseSeconds = 0.1f;

Host::Ref<Host::Interactor> HandThatHolds(const Host::Interactable& item) {
    Host::Ref<Host::Interactor> hand;
    for (const auto& holder : item.Selecting()) {
        // Other interactors can select the item too, but only a controller counts. If two hold it,
        // the last one wins.
        hand = holder.As<Host::ControllerInteractor>() ? holder : hand;
    }
    return hand;
}

}  // namespace

void FactItemDetector::OnCreated() {
    const auto zone = Self()->Get<Interaction::HoverOnlyInteractor>();
    if (!zone) {
        throw Host::EmptyReferenceException("hoverOnlyInteractor is null");
    }
    zone->HoverEntered()
        .Add([this](const Host::InteractionArgs& args) { OnHoverEnter(args.interactable); })
        .AddTo(this);
    zone->HoverExited().Add([this](const Host::InteractionArgs& args) { OnHoverExit(args.interactable); }).AddTo(this);
    m_guage->SetActive(false);
}

void FactItemDetector::Initialize(std::shared_ptr<const SubjectState> subjectState) {
    m_subjectState = std::move(subjectState);
    m_factItemInfo->IsCombined = false;
    SetHoldTime(0);
}

void FactItemDetector::OnDisabled() {
    for (Entry& entry : m_entries) {
        // A joined item is hidden, so it has to be shown again before its entry is dropped.
        Forget(entry);
    }
    m_entries.clear();
    m_holdGuage->SetEnabled(false);
    m_holdCompleteGuage->SetEnabled(false);
    SetHoldTime(0);
}

// ---- Coming and going ----

void FactItemDetector::OnHoverEnter(const Host::Ref<Host::Interactable>& interactable) {
    const auto item = Item::ItemOf(interactable->Self());
    const auto info = interactable->Self()->Get<FactItemInfo>();
    if (item && info && interactable.As<Host::CarryInteractable>() && m_subjectState) {
        // The hand is noted once, on entry. If the item changes hands inside the zone, the
        // vibrations still go to the first.
        m_entries.push_back({interactable, info, HandThatHolds(*interactable), item->Id()});
    }
}

void FactItemDetector::OnHoverExit(const Host::Ref<Host::Interactable>& interactable) {
    const auto entry = std::ranges::find(m_entries, interactable, &Entry::interactable);
    if (entry != m_entries.end()) {
        Forget(*entry);
        m_entries.erase(entry);
    }
}

/// Frees the slot if this item is in it.
void FactItemDetector::Forget(Entry& entry) {
    // Hovering and rejected items do not occupy the slot, so nothing is to be undone for them.
    // After `Divide` the ring runs back by itself, whereas the full ring of an accepted item is
    // emptied at once.
    if (entry.step == Step::Combined) {
        Divide(entry);
    } else if (entry.step == Step::Accepted) {
        m_factItemInfo->IsCombined = false;
        SetHoldTime(0);
    }
}

// ---- Each frame ----

void FactItemDetector::OnFrame() {
    Decay();
    for (Entry& entry : m_entries) {
        FollowDistance(entry);
    }
    // The slot's flag lets only one entry be combined at a time, so the first match is enough. The
    // hold stays outside the loop above, because a listener may disable the detector and so clear
    // the entries.
    const auto combined = std::ranges::find(m_entries, Step::Combined, &Entry::step);
    if (combined != m_entries.end()) {
        Hold(*combined);
    }
}

void FactItemDetector::FollowDistance(Entry& entry) {
    const float distance = glm::distance(m_factItemInfo->Place()->Position(), entry.info->Place()->Position());
    // The item's own flag is checked as well, so an item that is already joined elsewhere cannot
    // join here.
    const bool isEitherCombined = m_factItemInfo->IsCombined || entry.info->IsCombined;
    if (entry.step == Step::Hovering && distance < m_combineDistance && !isEitherCombined) {
        Combine(entry);
    } else if (entry.step == Step::Combined && distance > m_combineDistance) {
        Divide(entry);
    }
}

void FactItemDetector::Combine(Entry& entry) {
    entry.step = Step::Combined;
    // The slot takes on the item's appearance while the item itself is hidden, so the fact is seen
    // only once.
    m_factItemInfo->Override(*entry.info);
    m_factItemInfo->Show();
    entry.info->Hide();
    m_factItemInfo->IsCombined = entry.info->IsCombined = true;

    Vibrate(entry.hand, {.intensity = m_combineHapticAmplitude, .duration = m_combineHapticDuration});
    m_holdGuage->SetEnabled(true);
    m_animator->Play("CD_GaugeRing_Correct", 0, 0);
    // Each joining starts from an empty ring, even if the last attempt was still running back.
    SetHoldTime(0);
}

void FactItemDetector::Divide(Entry& entry) {
    entry.step = Step::Hovering;
    m_factItemInfo->Restore();
    entry.info->Show();
    m_factItemInfo->IsCombined = entry.info->IsCombined = false;
}

void FactItemDetector::Hold(Entry& entry) {
    const bool isTarget = m_subjectState->LacksFact(entry.id);
    // With the default times a wrong item is turned away when the ring is half full, and until
    // then it looks the same as a right one. Both verdicts return at once, because the entry may
    // no longer exist after the event.
    if (!isTarget && m_holdTimeCounter > m_cancelTime) {
        return Reject(entry);
    }
    if (isTarget && m_holdTimeCounter >= m_completeTime) {
        return Accept(entry);
    }
    SetHoldTime(m_holdTimeCounter + Host::Clock::FrameTime());
    const float remaining = 1 - Ramp(0, m_completeTime, m_holdTimeCounter);
    // Halfway through the complete time, half of the amplitude is left: 0.25.
    Vibrate(entry.hand, {.intensity = HoldAmplitude * remaining, .duration = HoldImpulseSeconds});
}

// ---- The verdict. A listener may switch the detector off, so the events get a copy of the entry ----

void FactItemDetector::Reject(Entry& entry) {
    Divide(entry);
    // Has to follow `Divide`, which sets the step back to hovering and would let the item join
    // again in the next frame.
    entry.step = Step::Rejected;
    m_animator->Play("CD_GaugeRing_Miss", 0, 0);
    m_animator->Set("MotionTime", 0);
    m_onOtherFactItemDetected.Invoke(std::string(entry.id));
}

void FactItemDetector::Accept(Entry& entry) {
    entry.step = Step::Accepted;
    // Only the item's flag is cleared. The slot's stays set, so the ring remains full and the slot
    // taken until the item leaves the zone.
    entry.info->IsCombined = false;
    m_holdGuage->SetEnabled(false);
    m_holdCompleteGuage->SetEnabled(true);
    m_animator->Play("CD_GaugeRing_Correct_End", 0, 0);
    Vibrate(entry.hand, {.intensity = m_detectHapticAmplitude, .duration = m_detectHapticDuration});

    const Entry accepted = entry;
    m_onFactItemDetected.Invoke(accepted.id);
    ReleaseAsync(accepted).Forget();
}

// The hand's checker brings what the hand has lost back to its box, and the box gives the item its layers again.
Host::Task<> FactItemDetector::ReleaseAsync(Entry item) {
    const auto fact = item.interactable.As<FactItemInteractable>();
    // Runs on every way out, also when the wait is cancelled, so the item cannot stay hidden or
    // locked.
    const Host::Finally giveBack([&] {
        if (fact) {
            fact->SetIsSelectable(true);
        }
        if (item.info) {
            item.info->Show();
        }
    });
    if (!fact) {
        co_return;
    }
    // Comes before the selection is cancelled, so that the hand cannot take the item again at
    // once.
    fact->SetIsSelectable(false);
    if (const auto manager = fact->Manager(); manager && fact->IsSelected()) {
        manager->CancelSelection(item.interactable);
        // Empty layers are the mark that the wait below watches. An item that nobody held keeps
        // its layers and does not wait for the box.
        fact->SetInteractionLayers(Host::InteractionLayers());
    }
    // The item may be destroyed during the wait, so the reference is tested each time.
    co_await Host::WaitWhile([fact] { return fact && fact->GetInteractionLayers() == Host::InteractionLayers(); },
                             Lifetime());
    co_await Host::NextFrame(Host::FramePoint::Fixed, Lifetime());
}

// ---- The ring ----

void FactItemDetector::Decay() {
    // The flag is also set for an accepted item, whose ring must not run back.
    if (m_factItemInfo->IsCombined || m_holdTimeCounter <= 0) {
        return;
    }
    SetHoldTime(std::max(m_holdTimeCounter - Host::Clock::FrameTime(), 0.0f));
    // The clamp above yields exactly 0, so this comparison is reliable.
    if (m_holdTimeCounter == 0) {
        m_holdGuage->SetEnabled(false);
    }
}

// The only place that writes the hold time, so the counter, the ring's object and the animator
// stay in step.
void FactItemDetector::SetHoldTime(float seconds) {
    m_holdTimeCounter = seconds;
    const float share = seconds > 0 ? Ramp(0, m_completeTime, seconds) : 0;
    m_guage->SetActive(share > 0);
    m_animator->Set("MotionTime", share);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
