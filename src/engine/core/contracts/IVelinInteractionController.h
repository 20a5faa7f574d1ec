// What the player can do with the scene: general interactions, choices, examinations.
#pragma once

#include "foundation/core/ReserveContainer.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <memory>

namespace Fennic::Velin {

class IInteractionController {
public:
    virtual ~IInteractionController() = default;

    /// The index of what the player has chosen or touched last; -1 before that.
    virtual int LastInteractedIndex() const = 0;
};

class IInteractionExamineController : public virtual IInteractionController {
public:
    /// How often the player has examined the last point, in the current sequence. -1 before that.
    virtual int LastExaminedCount() const = 0;

    /// How many points are left; -1 before the first examination.
    virtual int RemainingExamine() const = 0;

    /// Confirms the text that waits for the player. Does nothing if none is waiting.
    virtual void RequestReleaseWaitingForTextInput() = 0;
};

class IVelinInteractionController {
public:
    /// The sources that enable or disable interactions, in ascending priority. `MAX` is their number.
    HOST_INNER_ENUM(ModeReserveType, TrueDefault, FalseBySequence, TrueByCommand, FalseBySystem, MAX)

    virtual ~IVelinInteractionController() = default;

    virtual std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenInteractionMode(ModeReserveType type) = 0;

    virtual Host::Ref<IInteractionController> GeneralAsContract() const = 0;
    virtual Host::Ref<IInteractionController> SelectionAsContract() const = 0;
    virtual Host::Ref<IInteractionExamineController> ExamineAsContract() const = 0;
};

}  // namespace Fennic::Velin
