// The streams of a collider, made when somebody first asks for one. For inner use.
#pragma once

#include "host/physics/Collider.h"

namespace Host::Physics {

struct ContactStreams {
    /// Null while nobody has asked.
    static ContactStreams* Of(const Collider& collider) { return collider.m_streams.get(); }

    Subject<Ref<Collider>> entered;
    Subject<Ref<Collider>> inside;
    Subject<Ref<Collider>> left;
    Subject<Strike> struck;
};

}  // namespace Host::Physics
