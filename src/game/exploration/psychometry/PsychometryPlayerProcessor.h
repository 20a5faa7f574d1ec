// The rules by which one hand reads objects, independent of any scene. The owner reports what the hand touches and
// grabs, and calls `Update` once per frame:
//
//     if (m_processor.OnSelectEntered(object)) { ... }        // the read has begun
//
// Only one object is read at a time. The list of touched objects and the selected object are independent of each other.
#pragma once

#include "foundation/core/IRunner.h"
#include "foundation/core/IValidator.h"
#include "game/exploration/psychometry/PsychometryBases.h"

#include <memory>
#include <optional>
#include <vector>

namespace Fennic::Solvane::Psychometry::Impl {

class PsychometryPlayerProcessor {
    using Target = Host::Ref<IPsychometryObject>;
    using Runner = std::shared_ptr<Module::Generic::IRunner<>>;

public:
    struct Parts {
        Host::Ref<Module::Generic::IValidator<>> inputTrigger;    // valid while the reading should start or go on
        Host::Ref<Module::Generic::IValidator<>> inputUntrigger;  // valid while it should stop; has priority
        std::shared_ptr<Module::Generic::IValidator<Target>> targetValidator;

        Runner onHoverEntered;  // the hand touches its first valid object
        Runner onHoverExited;   // the hand has left the last one
        Runner onSelectEntered;
        Runner onSelectExited;  // not after a completion that `Update` has reported
        Runner onResume;        // in each frame in which `inputTrigger` is valid during a selection
        Runner onCancel;
        std::shared_ptr<Module::Generic::IRunner<float>> onUpdate;  // the progress, in each frame of a selection
        Runner onComplete;
    };

    explicit PsychometryPlayerProcessor(Parts parts);

    // ---- What the hand does. `target` is empty for a thing that is no psychometry object ----

    void OnHoverEntered(const Target& target);
    void OnHoverExited(const Target& target);

    /// Selects an object for reading, and returns whether it was accepted. An object without an indicator is refused,
    /// and a warning is logged once.
    bool OnSelectEntered(const Target& target);

    /// Returns whether `target` was the selected object, which is deselected then.
    bool OnSelectExited(const Target& target);

    /// Updates the progress according to the inputs, and reports when it is completed. An object that was destroyed
    /// counts as released.
    void Update();

    /// Clears the hovers and the selection without an event. The selected object loses its progress.
    void Disable();

    /// Returns the selected object, or an empty reference if there is none.
    Target GetSelectedPsychometryObject() const { return m_select.value_or(nullptr); }
    bool IsStaticObjectSelected() const { return m_select && *m_select && (*m_select)->IsStatic(); }

    /// Whether the object has an indicator that is completed.
    static bool ValidateReadyCompletion(const Target& target);

private:
    bool IsValid(const Target& target) const { return target && m_parts.targetValidator->Validate(target); }
    void WarnOfMissingIndicator(const Target& target);
    void FollowInputs(const Host::Ref<IPsychometryIndicator>& indicator) const;

    Parts m_parts;
    std::vector<Target> m_hovers;    // in the order in which the hand touched them
    std::optional<Target> m_select;  // an empty reference if the object was destroyed since the last update
    std::vector<Target> m_warnedOf;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
