// The contact streams of a collider, created at first use. Only the physics' own sources use them.
#pragma once

#include "host/physics/Collider.h"

namespace Host::Physics {

struct ContactStreams {
    /// Returns the collider's streams. Null if none was ever requested.
    static ContactStreams* Of(const Collider& collider) { return collider.m_streams.get(); }

    Subject<Ref<Collider>> entered;
    Subject<Ref<Collider>> inside;
    Subject<Ref<Collider>> left;
    Subject<Strike> struck;
};

}  // namespace Host::Physics
