// The base of the commands that direct characters. They start a change and end at once; its fade continues even if the
// sequence is cancelled. A hard skip leaves these commands out, and they ignore targets that are not characters.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/commands/entity/BaseCommandEntity.h"
#include "host/tweens/Ease.h"

namespace Fennic::Velin {

class EntityCharacter;

class BaseCommandCharacter : public BaseCommandEntity {
    HOST_TYPE(BaseCommandCharacter, BaseCommandEntity)

public:
    int CommandVersion() const override { return 0; }

protected:
    /// The flags with which clips are preloaded.
    static constexpr ReferenceFlag ClipReference = ReferenceFlag::Referenced | ReferenceFlag::LoadRequested;

    /// Returns the targeted characters that have a `CharaAnimController`, in the order of the list.
    Host::ScratchList<Host::Ref<EntityCharacter>> GetTargetedCharacters(const SequenceProcessor& processor) const;

    /// Returns the horizontal angle from the entity's forward direction to a point in world space: from -180 to 180
    /// degrees, positive to the right. A point straight above or below gives 0.
    static float LookDegreeTo(const BaseEntity& entity, const glm::vec3& point);

    /// Moves the entity straight to a point in the world.
    static void Walk(BaseEntity& entity, const glm::vec3& goal, float seconds, Host::Ease ease);

    /// Turns the entity to the right about its own up axis. `Turn` does so visibly, `TurnUnseen` at once after the
    /// entity has faded out.
    static void Turn(BaseEntity& entity, float degree, float seconds, Host::Ease ease);
    static void TurnUnseen(const Host::Ref<BaseEntity>& entity, float degree);
};

}  // namespace Fennic::Velin
