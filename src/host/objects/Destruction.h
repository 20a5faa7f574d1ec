// Ends objects. All references to an ended object read empty; its memory stays while somebody still runs in it.
//
//     Host::Destroy(Self());                          // the object and all below it, at the frame's end
//     Host::DestroyNow(m_marker);                     // inside the call
//
// A component alone, or an asset, can be ended in the same way. A second request does nothing.
#pragma once

#include "host/objects/Ref.h"

namespace Host {

void Destroy(const RefBase& object);
void Destroy(Object* object);

/// Runs the disabled hooks of the whole subtree, then the destroyed hooks; then the lifetimes end, and at last all
/// references read empty. So every hook still reaches everybody.
void DestroyNow(const RefBase& object);
void DestroyNow(Object* object);

/// Carries out what `Destroy` was asked for, hooks that ask for more included.
void RunDestruction();

}  // namespace Host
