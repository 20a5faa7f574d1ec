// The board of a trial. The player clicks a fact card or drags it, carries it to a target, and holds it there until it
// is judged. A sequence drives the board by `CommandFactTable`, and hears of each event in the block of a looping
// general interaction, as its value `Interaction`:
//
// | event                              | code                                     |
// |------------------------------------|------------------------------------------|
// | a card lay on a wrong target       | the card's index in the preset           |
// | a card has solved a target         | 100 + the target's `PositionIndex`       |
// | a phase is ready; its cards follow | 200 + the phase's index                  |
//
// The parent of each card is a slot. A carried card follows the avatar's hand, so a player with a mouse needs a
// collider on the layer "Prop" behind the cards, for his hand to reach. content/chapters/hearing/ shows all of it.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "game/investigation/trial/ICommandFactTable.h"
#include "host/frame/RunSlot.h"
#include "platform/VRDefine.h"

namespace Host {
class Particles;
}

namespace Fennic::Velin {
class EntityAvatarPart;
}

namespace Fennic::Velin::Props::Inspection {

class TrialHoloModelController;
class TrialSelectionItem;
class TrialSelectionTarget;
class TrialSelectPreset;
struct TargetAnchor;
struct TargetData;

class TrialSelectionProp final : public BaseEntityProp, public ICommandFactTable {
    HOST_TYPE(TrialSelectionProp, BaseEntityProp, HOST_FIELD(m_items), HOST_FIELD(m_targets),
              HOST_FIELD(m_trialHoloModelController), HOST_FIELD(m_hoverDistance), HOST_FIELD(m_hitDistance),
              HOST_FIELD(m_movableX), HOST_FIELD(m_movableY), HOST_FIELD(m_movableZ), HOST_FIELD(m_zOffset),
              HOST_FIELD(dummyTransform), HOST_FIELD(m_touchVibrationDuration), HOST_FIELD(m_touchVibrationAmplitude),
              HOST_FIELD(m_touchVibrationFrequency), HOST_FIELD(m_hitVibrationDuration),
              HOST_FIELD(m_hitVibrationAmplitude), HOST_FIELD(m_hitVibrationFrequency),
              HOST_FIELD(m_triggerVibrationDuration), HOST_FIELD(m_triggerVibrationAmplitude),
              HOST_FIELD(m_triggerVibrationFrequency), HOST_FIELD(m_particle))

    using Card = Host::Ref<TrialSelectionItem>;
    using Target = Host::Ref<TrialSelectionTarget>;
    using Token = Host::CancellationToken;

public:
    static constexpr int SuccessCode = 100;
    static constexpr int ReadyCode = 200;

    /// `Load` ends whatever the board was doing. It fails, and leaves the board as it was, when the preset cannot be
    /// loaded or names a card or a position that is not there. A `Step` beyond the last phase is logged.
    Host::Task<> ChangeModeAsync(FactTableMode mode, Token token = {}) override;

    /// The cards that have solved a target, in the order in which they did.
    const std::vector<Card>& CompleteItems() const { return m_placedCards; }

    bool isHolding() const { return static_cast<bool>(m_currentItem); }

protected:
    void OnEntityPropAwake() override;
    void OnEntityUpdate() override;

private:
    // The modes, the phases and the judgement: TrialSelectionProp.cpp
    Host::Task<> LoadAsync(Token token);
    void ResetBoard();
    void ResetHoloModels(std::string_view address);
    void SetupTarget();
    Host::Task<> StartAsync(Token token);
    void Complete();

    Host::Task<> SetupNextPhaseAsync(Token token);
    void ShowOpenTargets(const TargetData& phase) const;
    Host::Task<> OnHitAsync(Target target, Token token);
    Host::Task<> GoOnAfterSuccessAsync(std::shared_ptr<const TargetData> phase, Token token);
    void Retire(const Card& card);

    const Card& CardOf(std::string_view factId) const;
    bool IsSolved(const TargetAnchor& anchor) const;

    // Carrying: TrialSelectionPropCarry.cpp
    void AttachToHand(const Card& card, Platform::VRDefine::HandType hand);
    Card DetachFromHand();
    void DropCard();
    bool TryUpdateDummyPosition();
    Target GetNearTarget(float range) const;
    void Snap(const Target& target);
    void ChangeCurrentTarget(const Target& target);
    void Vibrate(float duration, float amplitude, float frequency) const;

    // ---- Authored. Distances are in metres ----

    std::vector<Card> m_items;      // in the order of a preset's cards
    std::vector<Target> m_targets;  // by `PositionIndex`
    Host::Ref<TrialHoloModelController> m_trialHoloModelController;

    // The carry point follows the hand, flattened to `m_zOffset` in the space of its parent. A card is dropped when the
    // hand leaves the box with these half extents round that parent.
    Host::Ref<Host::Transform> dummyTransform;
    float m_movableX = 0;
    float m_movableY = 0;
    float m_movableZ = 0;
    float m_zOffset = 0;
    float m_hoverDistance = 0;  // a target that is nearer to the carry point lights up
    float m_hitDistance = 0;    // the card snaps onto one that is nearer than this

    // The hand vibrates when it takes a card, when that snaps onto a target, and when it is judged correct.
    float m_touchVibrationDuration = 0;
    float m_touchVibrationAmplitude = 0;
    float m_touchVibrationFrequency = 0;
    float m_hitVibrationDuration = 0;
    float m_hitVibrationAmplitude = 0;
    float m_hitVibrationFrequency = 0;
    float m_triggerVibrationDuration = 0;
    float m_triggerVibrationAmplitude = 0;
    float m_triggerVibrationFrequency = 0;

    Host::Ref<Host::Particles> m_particle;  // trails the carried card

    // ---- The board that is loaded ----

    std::vector<Host::Ref<Host::Transform>> m_itemParents;  // the slots
    Host::RunSlot m_loading;
    Host::Ref<TrialSelectPreset> m_preset;
    Host::CancellationSource m_flows;
    Host::SubscriptionGroup m_compositeDisposable;
    std::vector<Target> m_shownTargets;  // in the order of their steps
    std::vector<Card> m_placedCards;
    int m_nextSetupTargetIndex = 0;
    int m_currentPhaseTargetIndex = 0;

    // ---- The card that is carried ----

    Card m_currentItem;
    Host::Ref<EntityAvatarPart> m_currentHand;
    Platform::VRDefine::HandType m_currentHandType = Platform::VRDefine::HandType::None;
    glm::vec3 m_handOffset{0};  // from the hand to the carry point
    bool m_isFirstFrameOnTouch = false;
    Target m_currentTarget;  // the one that is hovered or hit
    bool m_isHit = false;
};

}  // namespace Fennic::Velin::Props::Inspection
