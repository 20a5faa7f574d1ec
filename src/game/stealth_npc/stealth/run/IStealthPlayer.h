// The interface through which guards and drones see the player. The scene's `StealthGameManagerInstaller` binds it.
#pragma once

#include "game/stealth_npc/stealth/senses/ISightTarget.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Stealth {

class IStealthPlayer : public ISightTarget {
public:
    virtual bool IsCrouch() const = 0;

    /// Follows his head, at an offset. Guards measure from it and aim at it.
    virtual const Host::Ref<Host::Transform>& TransformCenter() const = 0;

    /// Published once when his health reaches 0.
    virtual Host::Observable<Host::Unit> OnDiedAsObservable() const = 0;
};

}  // namespace Fennic::Solvane::Stealth
