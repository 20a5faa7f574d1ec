// An object whose memory the player can read by touching it.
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

    /// The position in world space.
    virtual glm::vec3 Position() const = 0;
};

class IPsychometryObject : public IMovable {
public:
    /// Whether the object can be read now.
    virtual bool Available() const = 0;

    /// Whether the object stays in its place while it is read, instead of moving with the hand.
    virtual bool IsStatic() const = 0;

    /// Starts what happens when the object has been read.
    virtual void Run() = 0;

    /// The place of the hand while it reads the object; may be empty.
    virtual Host::Ref<Host::Transform> AttachTransform() const = 0;

    virtual Host::Ref<IPsychometryIndicator> Indicator() const = 0;
};

}  // namespace Fennic::Solvane::Psychometry
