// A thing whose memory the player can read by laying a hand on it.
#pragma once

#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {
class Transform;
}

namespace Fennic::Solvane::Psychometry {

class IPsychometryIndicator;

class IMovable {
public:
    virtual ~IMovable() = default;

    /// In the world.
    virtual glm::vec3 Position() const = 0;
};

class IPsychometryObject : public IMovable {
public:
    /// Whether it may be read now.
    virtual bool Available() const = 0;

    /// Whether it stays where it is while it is read, instead of going with the hand.
    virtual bool IsStatic() const = 0;

    /// Fires its reaction.
    virtual void Run() = 0;

    /// Where the reading hand lies. May be empty.
    virtual Host::Ref<Host::Transform> AttachTransform() const = 0;

    virtual Host::Ref<IPsychometryIndicator> Indicator() const = 0;
};

}  // namespace Fennic::Solvane::Psychometry
