#include "engine/commands/character/LookCommands.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/VelinObjectController.h"
#include "host/base/Math.h"

#include <cmath>
#include <optional>

namespace Fennic::Velin {
namespace {

constexpr float LookMotionLimitDegree = 15;  // smaller turns are not worth a motion
constexpr float Change90LimitDegree = 90;    // from here on, the motion for 90 degrees is preferred
constexpr float DitherLimitDegree = 160;     // larger turns are made unseen

/// The two motions for turns of one size.
struct TurnMotions {
    AnimationKey left;
    AnimationKey right;
};

/// Returns the motions for turns of 90 degrees or of 45, or nothing if the character lacks one of the two.
std::optional<TurnMotions> FindTurns(const CharaAnimController& anim, bool is90) {
    const auto& animations = *VelinManager::Objects()->CharacterAnimations();
    const int id = anim.CharaID();
    const auto key = [id](std::string name) { return AnimationKey{id, MotionConst::MotionType::Motion, name}; };
    if (is90 && animations.ExistTurn90MotionClip(id)) {
        return TurnMotions{key(animations.GetLeftTurn90MotionName(id)), key(animations.GetRightTurn90MotionName(id))};
    }
    if (!is90 && animations.ExistTurn45MotionClip(id)) {
        return TurnMotions{key(animations.GetLeftTurn45MotionName(id)), key(animations.GetRightTurn45MotionName(id))};
    }
    return std::nullopt;
}

/// Returns the turns of the size that suits the angle or, if the character has none, those of the other size.
std::optional<TurnMotions> ChooseTurns(const CharaAnimController& anim, float angle) {
    const bool is90 = angle >= Change90LimitDegree;
    const auto suited = FindTurns(anim, is90);
    return suited ? suited : FindTurns(anim, !is90);
}

/// Empty for an entity that is no character.
Host::Ref<CharaAnimController> AnimOf(const Host::Ref<BaseEntity>& entity) {
    const auto character = entity.As<EntityCharacter>();
    return character ? character->CharaAnimController() : nullptr;
}

/// The preset that the target stands for when there is nothing to look at. The index of an entity that is not there may
/// be no preset, and means straight ahead.
int PresetOf(const ParamEntityTarget& target) {
    const int index = target.PrimaryIndex;
    return index >= 0 && index < std::ssize(MotionConst::m_offsetLookatTargetPosition) ? index : 0;
}

/// Plays the motion for the turn, and returns the left motion's length in seconds, whichever of the two it plays.
float StepRound(CharaAnimController& anim, const TurnMotions& turns, float degree) {
    const auto left = VelinManager::Objects()->CharacterAnimations()->GetAnimationClip(turns.left);
    anim.BlendNextMotion(MotionConst::MotionType::Motion, degree >= 0 ? turns.right.Name : turns.left.Name);
    return left ? left->Length() : 0;
}

}  // namespace

// ---- The gaze ----

Host::Task<> CommandCharacterLookAt::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& character : GetTargetedCharacters(processor)) {
        CharaAnimController& anim = *character->CharaAnimController();
        anim.SetNextLookAtTarget(ParamEntityTargetHelper::FindTransform(TargetLookAt, &processor),
                                 PresetOf(TargetLookAt), TransitionDuration.GetDuration());
        anim.SetNextLookAtWeight(BodyLookAtWeight, NeckLookAtWeight, HeadLookAtWeight, EyeLookAtWeight,
                                 TransitionWeightTime);
    }
    return {};
}

// ---- The whole body ----

// A character that is not loaded yet adds nothing to the preload. Its turns play only if the rows of its motions hold
// their clips themselves, and do not just name an address.
void CommandLookToTargetCharacter::InternalOnSequenceLoadedEntity(SequenceReader& reader) {
    for (const auto& entity : ParamEntityTargetHelper::GetEntities(TargetEntities, nullptr)) {
        const auto anim = AnimOf(entity);
        for (const bool is90 : {false, true}) {
            if (const auto turns = anim ? FindTurns(*anim, is90) : std::nullopt) {
                reader.PreloadSet()->AddPreloadAnimationKey({turns->left, ClipReference});
                reader.PreloadSet()->AddPreloadAnimationKey({turns->right, ClipReference});
            }
        }
    }
}

float CommandLookToTargetCharacter::CalculateLookDegree(const BaseEntity& entity,
                                                        const Host::Ref<Host::Transform>& target) {
    const glm::vec3 goal =
        target ? target->Position() : VelinManager::Objects()->GetEntity(EntityType::Player, 0)->Place()->Position();
    return LookDegreeTo(entity, goal);
}

Host::Task<> CommandLookToTargetCharacter::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    co_await UntilInPlaceAsync(processor, AnyTarget ? DestinationEntity : ParamEntityTarget{EntityTargetType::Player},
                               token);
    for (const auto& entity : GetTargetedEntities(processor)) {
        const auto target = AnyTarget ? ParamEntityTargetHelper::FindTransform(DestinationEntity, &processor) : nullptr;
        const float degree = CalculateLookDegree(*entity, target);
        const float angle = std::abs(degree);
        const auto anim = AnimOf(entity);
        const auto turns = anim && angle <= DitherLimitDegree ? ChooseTurns(*anim, angle) : std::nullopt;
        if (!turns) {
            TurnUnseen(entity, degree);
        } else if (angle >= LookMotionLimitDegree) {
            Turn(*entity, degree, StepRound(*anim, *turns, degree), Host::Ease::Linear);
        }
    }
}

}  // namespace Fennic::Velin
