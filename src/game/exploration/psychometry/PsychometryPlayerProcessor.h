// The rules of one hand's reads, apart from any scene. Its owner passes on what the hand touches and takes, and calls
// `Update` once a frame:
//
//     if (m_processor.OnSelectEntered(object)) { ... }        // the read has begun
//
// One object is read at a time. The list of touched objects and the selection do not depend on each other.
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
        Host::Ref<Module::Generic::IValidator<>> inputTrigger;    // the read is to start or go on
        Host::Ref<Module::Generic::IValidator<>> inputUntrigger;  // it is to stop; wins over the other
        std::shared_ptr<Module::Generic::IValidator<Target>> targetValidator;

        Runner onHoverEntered;  // the hand touches its first valid object
        Runner onHoverExited;   // it has left the last one
        Runner onSelectEntered;
        Runner onSelectExited;  // not for a read whose completion `Update` has reported
        Runner onResume;        // in each frame of a selection in which that input holds
        Runner onCancel;
        std::shared_ptr<Module::Generic::IRunner<float>> onUpdate;  // the progress, in each frame of a selection
        Runner onComplete;
    };

    explicit PsychometryPlayerProcessor(Parts parts);

    // ---- What the hand does. `target` is empty for a thing that is no psychometry object ----

    void OnHoverEntered(const Target& target);
    void OnHoverExited(const Target& target);

    /// Returns whether the selection is accepted. An object without an indicator is refused, with one warning.
    bool OnSelectEntered(const Target& target);

    /// Returns whether this has ended the accepted selection.
    bool OnSelectExited(const Target& target);

    /// Follows the inputs, and reports a completion. An object that was destroyed counts as one that has left.
    void Update();

    /// Drops the hovers and the selection without an event, and takes the selected object's progress back.
    void Disable();

    /// Empty when nothing is selected.
    Target GetSelectedPsychometryObject() const { return m_select.value_or(nullptr); }
    bool IsStaticObjectSelected() const { return m_select && *m_select && (*m_select)->IsStatic(); }

    /// Whether the object has an indicator, and that is completed.
    static bool ValidateReadyCompletion(const Target& target);

private:
    bool IsValid(const Target& target) const { return target && m_parts.targetValidator->Validate(target); }
    void WarnOfMissingIndicator(const Target& target);
    void FollowInputs(const Host::Ref<IPsychometryIndicator>& indicator) const;

    Parts m_parts;
    std::vector<Target> m_hovers;    // in the order of their arrival
    std::optional<Target> m_select;  // holds an empty reference from the object's end to the next update
    std::vector<Target> m_warnedOf;
};

}  // namespace Fennic::Solvane::Psychometry::Impl
