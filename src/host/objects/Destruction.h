// Destroys objects. All references to a destroyed object read empty; its memory stays while code of the object still
// runs.
//
//     Host::Destroy(Self());                          // the object and all below it, at the frame's end
//     Host::DestroyNow(m_marker);                     // inside the call
//
// A component alone, or an asset, can be destroyed in the same way. Destroying an object twice does nothing.
#pragma once

#include "host/objects/Ref.h"

namespace Host {

/// Destroys the object and all below it at the end of the frame.
void Destroy(const RefBase& object);
void Destroy(Object* object);

/// Destroys the object and all below it inside the call. First all their disabled hooks run, then the destroyed hooks;
/// then the lifetimes end, and at last all references read empty. So every hook can still reach all the objects.
void DestroyNow(const RefBase& object);
void DestroyNow(Object* object);

/// Carries out the pending calls of `Destroy`, including those that hooks make meanwhile.
void RunDestruction();

}  // namespace Host
