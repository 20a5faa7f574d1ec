// The arguments of the hooks and events for touching and holding: the interactor, the interactable, and the manager.
// They can be stored after the call.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Host {

class Interactable;
class InteractionManager;
class Interactor;

struct InteractionArgs {
    HOST_TYPE(InteractionArgs, void)

    Ref<Interactor> interactor;
    Ref<Interactable> interactable;
    Ref<InteractionManager> manager;
};

struct HoverEnterArgs : InteractionArgs {
    HOST_TYPE(HoverEnterArgs, InteractionArgs)
};

struct SelectEnterArgs : InteractionArgs {
    HOST_TYPE(SelectEnterArgs, InteractionArgs)
};

struct HoverExitArgs : InteractionArgs {
    HOST_TYPE(HoverExitArgs, InteractionArgs)

    /// Whether touching was ended from outside: it was cancelled, or one of the two was disabled or destroyed.
    bool isCancelled = false;
};

struct SelectExitArgs : InteractionArgs {
    HOST_TYPE(SelectExitArgs, InteractionArgs)

    bool isCancelled = false;  // the same for holding
};

/// For the beginning and the end of using a thing that is held.
struct ActivateArgs : InteractionArgs {
    HOST_TYPE(ActivateArgs, InteractionArgs)
};

/// The phases of a frame in which interactors and interactables are processed. `Fixed`: before each physics step.
/// `Update`: after the manager has updated what is touched and held. `Late`: after animation. `BeforeRender`: before
/// the first camera draws.
enum class UpdatePhase { Fixed, Update, Late, BeforeRender };

}  // namespace Host
