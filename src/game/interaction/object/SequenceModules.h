// The modules by which an `InteractableObject` starts sequences: when a hand rests on it, takes it, or lets it go.
//
//     "m_HasTouch": true, "m_TouchModule": {"m_DelayTime": 2, "m_Sequence": {"m_FixedSequence": "#purr"}}
//
// Each module chooses its sequence when it plays, and does not start another while that one is still playing.
#pragma once

#include "game/interaction/object/ConditionalSequenceList.h"
#include "game/interaction/object/PickupReaction.h"
#include "host/frame/Task.h"

#include <limits>

namespace Fennic::InteractableObject {

class InteractableObject;

/// Plays the current sequence of its list, and knows whether that is still playing.
class BaseSequenceModule {
    HOST_TYPE(BaseSequenceModule, void, HOST_FIELD(m_Sequence))

public:
    void Initialize(const Host::Ref<InteractableObject>& owner) { m_Owner = owner; }

    const ConditionalSequenceList& Sequence() const { return m_Sequence; }
    bool HasSequence() const { return m_Sequence.HasSequsnce(); }

    /// Whether the list has a sequence to play under the current conditions.
    bool HasActiveSequence() const { return static_cast<bool>(m_Sequence.GetCurrent()); }

    /// True from `Play` until the sequence has ended, failed or been cancelled.
    bool IsProcessing() const { return m_isProcessing; }
    void SetIsProcessing(bool isProcessing) { m_isProcessing = isProcessing; }

    /// Starts the current sequence, if there is one, and does not wait for it. A failure is logged.
    void Play();

private:
    Host::Task<> PlayAsync(Host::Pin owner, Host::Ref<Velin::BaseSequenceComponent> sequence);

    ConditionalSequenceList m_Sequence;

    Host::Ref<InteractableObject> m_Owner;
    bool m_isProcessing = false;
};

/// Plays once per touch, when the touch has lasted for `m_DelayTime`.
class TouchModule final : public BaseSequenceModule {
    HOST_TYPE(TouchModule, BaseSequenceModule, HOST_FIELD(m_DelayTime))

public:
    static constexpr float DelayTime = 1.2f;

    void OnTouchEnter();
    void OnTouchExit();
    void Update();

private:
    static constexpr double Never = std::numeric_limits<double>::infinity();

    float m_DelayTime = DelayTime;  // seconds of game time

    bool m_IsEntered = false;
    double m_TouchTime = Never;  // when the current touch began; `Never` when no touch is timed
};

/// Plays once for each grab. With `m_UseReaction` it first writes a reaction's numbers into local variables, and plays
/// nothing when there is no such reaction.
class PickupReactionModule final : public BaseSequenceModule, public Solvane::PickupReaction::ReactionSetting {
    HOST_TYPE(PickupReactionModule, BaseSequenceModule, HOST_FIELD(m_UseReaction), HOST_FIELD(m_AdvancedSetting),
              HOST_FIELD(m_reactionID), HOST_FIELD(m_reactionCountID), HOST_FIELD(m_reactionScenarioID),
              HOST_FIELD(m_reactionTextIDStart), HOST_FIELD(m_extraDataIndex))

public:
    void Play();
    void OnSelectEntering();
    void OnSelectExiting() { m_IsSelectEntered = false; }

private:
    bool m_UseReaction = false;
    bool m_AdvancedSetting = false;  // a mark for authors, which the game does not read

    bool m_IsSelectEntered = false;
};

/// Plays when a hand lets go of the object, and also when the object is taken from the hand.
class ReleaseSequenceModule final : public BaseSequenceModule {
    HOST_TYPE(ReleaseSequenceModule, BaseSequenceModule)

public:
    void OnSelectEntering() { m_IsSelectEntered = true; }
    void OnSelectExiting();

private:
    bool m_IsSelectEntered = false;
};

}  // namespace Fennic::InteractableObject
