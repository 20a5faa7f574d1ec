// Names an entity or a transform in the parameters of a command. `ParamEntityTargetHelper` finds it each time the
// command runs.
//
//     "Target": {"Type": "Character", "PrimaryIndex": 1, "SecondaryIndex": 0}     // the head of character 1
#pragma once

#include "engine/entities/EntityType.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

struct ParamEntityTarget {
    HOST_TYPE(ParamEntityTarget, void, HOST_FIELD(Type), HOST_FIELD(PrimaryIndex), HOST_FIELD(SecondaryIndex),
              HOST_FIELD(DirectTarget))

    using TargetType = EntityTargetType;

    static const ParamEntityTarget InvalidTarget;
    static const ParamEntityTarget NoneTarget;

    bool IsWorld() const { return Type == TargetType::World; }
    bool IsSelf() const { return Type == TargetType::Self; }

    /// Whether the target is the entity itself instead of one of its pivots.
    bool IsBasePivot() const { return SecondaryIndex < 0; }

    /// Returns the kind of entity that `Type` addresses, or the number -1 if it addresses none.
    EntityType GetEntityType() const;

    /// Returns a text such as "Target[Character.1.0]".
    std::string ToText() const;

    TargetType Type = TargetType::PropGlobal;
    int PrimaryIndex = 0;                       // which character, prop, avatar part or object reference
    int SecondaryIndex = -1;                    // which pivot of the entity; -1 is its own transform
    Host::Ref<Host::Transform> DirectTarget{};  // used only with the type `Direct`
};

inline const ParamEntityTarget ParamEntityTarget::InvalidTarget{EntityTargetType::Invalid};
inline const ParamEntityTarget ParamEntityTarget::NoneTarget{EntityTargetType::None};

}  // namespace Fennic::Velin
