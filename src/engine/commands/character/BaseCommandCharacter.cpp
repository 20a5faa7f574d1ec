/*
 * Gives the character commands their shared steps: picking usable characters, measuring the angle
 * to a point, and starting walks and turns. A command typically measures first and then passes the
 * angle to Turn or TurnUnseen. The motions are started without being awaited, so a caller that
 * wants to wait must time them itself.
 */
#include "engine/commands/character/BaseCommandCharacter.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/EntityCharacter.h"
#include "host/base/Math.h"

namespace Fennic::Velin {

Host::ScratchList<Host::Ref<EntityCharacter>> BaseCommandCharacter::GetTargetedCharacters(
    const SequenceProcessor& processor) const {
    Host::ScratchList<Host::Ref<EntityCharacter>> characters;
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Callers may use the controller of each returned character without checking it again.
        if (const auto character = entity.As<EntityCharacter>(); character && character->CharaAnimController()) {
            characters.push_back(character);
        }
    }
    return characters;
}

float BaseCommandCharacter::LookDegreeTo(const BaseEntity& entity, const glm::vec3& point) {
    constexpr float ShortestWay = 0.001f;
    // Height is taken out of both directions, so a point 2 to the side, 5 up and 2 ahead still
    // gives 45 degrees. A direction shorter than a millimetre has no usable angle and gives 0.
    const glm::vec3 facing = Host::ProjectOnPlane(entity.Place()->Forward(), Host::Axis::Up);
    const glm::vec3 way = Host::ProjectOnPlane(point - entity.Place()->Position(), Host::Axis::Up);
    const bool hasDirections = glm::length(facing) >= ShortestWay && glm::length(way) >= ShortestWay;
    return hasDirections ? Host::SignedAngle(facing, way, Host::Axis::Up) : 0;
}

void BaseCommandCharacter::Walk(BaseEntity& entity, const glm::vec3& goal, float seconds, Host::Ease ease) {
    // The start is captured once, and each step blends from it rather than from the current place:
    // from 0 to 4, an eased value of 0.25 gives 1.
    const auto show = [place = entity.Place(), start = entity.Place()->Position(), goal, ease](float progress) {
        place->SetPosition(glm::mix(start, goal, Host::EaseValue(ease, progress)));
    };
    entity.WalkAsync(seconds, show).Forget();
}

void BaseCommandCharacter::Turn(BaseEntity& entity, float degree, float seconds, Host::Ease ease) {
    const auto show = [place = entity.Place(), start = entity.Place()->LocalRotation(), degree, ease](float progress) {
        // The start rotation stands on the left, so the added angle turns about the entity's own
        // up axis, not its parent's.
        place->SetLocalRotation(start * Host::AxisRotation(degree * Host::EaseValue(ease, progress), Host::Axis::Up));
    };
    entity.TurnAsync(seconds, show).Forget();
}

void BaseCommandCharacter::TurnUnseen(const Host::Ref<BaseEntity>& entity, float degree) {
    // StartTurning is called right away, before the fade; only the inner function waits for it.
    entity->AddDitherAction(entity->StartTurning().WhileNewest([entity, degree] {
        entity->Place()->Turn({0, degree, 0});
        if (const auto character = entity.As<EntityCharacter>(); character && character->CharaAnimController()) {
            character->CharaAnimController()->WarpLookAt();
        }
    }));
}

}  // namespace Fennic::Velin
