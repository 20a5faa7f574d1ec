// What the hooks and events of touching and holding say: who, what, and who saw to it. They may be kept.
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

    /// It did not end by itself: somebody cancelled it, or one of the two was switched off or destroyed.
    bool isCancelled = false;
};

struct SelectExitArgs : InteractionArgs {
    HOST_TYPE(SelectExitArgs, InteractionArgs)

    bool isCancelled = false;  // as above
};

/// For the beginning and the end of using what is held.
struct ActivateArgs : InteractionArgs {
    HOST_TYPE(ActivateArgs, InteractionArgs)
};

/// When things are processed: before each step of the physics; in the update, after all changes of who touches and
/// holds what; after animation; before the first camera draws.
enum class UpdatePhase { Fixed, Update, Late, BeforeRender };

}  // namespace Host
