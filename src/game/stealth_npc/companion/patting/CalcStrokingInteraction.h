// Holds one hand of the avatar on a head and counts its strokes, for `StrokingInteractionProp`:
//
//     calc.InteractionStart(HandType::Right);         // the hand has come
//     calc.CalcStroking();                            // in every frame, after animation
//     if (calc.CheckInteractionState() == CalcStrokingInteraction::InteractionState::Success) { ... }
//
// The hand is eased onto the head, is counted while it is held, and is eased off when it leaves or has succeeded.
// Distances are those of the held hand, which moves about a third as far as the real one.
#pragma once

#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <glm/vec3.hpp>

#include <optional>

namespace Host {
class Transform;
}

namespace Fennic::Velin {

class EntityCharacter;

class CalcStrokingInteraction {
    using HandType = Platform::VRDefine::HandType;
    using TransformRef = Host::Ref<Host::Transform>;

public:
    enum class InteractionState { Progress, Failed, Success };

    struct Setting {
        int targetCharaId = 0;
        TransformRef interactionRightHandPivot;  // both pivots are children of `myTransform`
        TransformRef interactionLeftHandPivot;
        TransformRef colliderTransform;
        TransformRef myTransform;                    // the space in which the hand is measured
        glm::vec3 colliderInteractionSpaceScale{1};  // the collider's local scale while a hand is held
        float standbySetupTime = 0;                  // seconds of each easing
        int strokeCompleteCount = 0;
        float strokeCountDistance = 0;      // metres
        std::optional<float> completeTime;  // seconds of holding that succeed without strokes
        std::optional<float> failedTime;    // seconds after which it fails unless a hand has come
    };

    explicit CalcStrokingInteraction(Setting setting);

    /// Starts over: no strokes, no time passed, no result.
    void InitParamaters();

    /// Takes this hand, unless another is held or still being eased off. One that has only just slipped off is taken
    /// again.
    void InteractionStart(HandType handType);

    /// Lets go of this hand, if it is the held one.
    void InteractionEnd(HandType handType);

    void CalcStroking();
    InteractionState CheckInteractionState() const { return m_interactionState; }

    /// The stroked character. Empty when it was not loaded at construction.
    const Host::Ref<EntityCharacter>& TargetCharacter() const { return m_targetCharacter; }

private:
    enum class Phase { Idle, EasingOn, Holding, EasingOff };

    void UpdateFailureWait();
    void UpdateEasing();
    void Release();
    void Hold(Host::Transform& hand) const;
    void DecisionCount(const glm::vec3& heldPosition);
    void DecisionTimerCount();
    void Succeed();

    Setting m_setting;
    Host::Ref<EntityCharacter> m_targetCharacter;
    glm::vec3 m_baseHandPosition;  // the right pivot's authored local position
    glm::vec3 m_colliderOriginalScale;

    InteractionState m_interactionState = InteractionState::Progress;
    Phase m_phase = Phase::Idle;
    HandType m_selectHandType = HandType::None;
    float m_standbyTimer = 0;  // from 0, free, to `standbySetupTime`, held
    int m_strokeCount = 0;
    std::optional<glm::vec3> m_lastHandPosition;  // the mark from which the next stroke is measured
    float m_interactionTimer = 0;
    bool m_isCheckHoverdHand = false;  // no hand has come yet, so the failure time runs
    float m_waitFailedTimer = 0;
};

}  // namespace Fennic::Velin
