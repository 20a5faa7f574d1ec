// What touches and takes things: a hand, or a socket that holds what is put into it.
//
//     m_hand->SelectEntered().Add([this](const Host::SelectEnterArgs& args) { Show(args.interactable); }).AddTo(this);
//     if (m_hand->HasSelection()) { ... }
//
// `InteractionManager` asks it once a frame what it wants, after the hands have moved.
#pragma once

#include "host/interaction/InteractionSide.h"
#include "host/objects/Transform.h"
#include "host/objects/types/Enum.h"

#include <optional>
#include <vector>

namespace Host {

/// How a thing follows what holds it: pushed along, so that walls stop it; as a kinematic body; or put there at once.
HOST_ENUM(MovementType, VelocityTracking, Kinematic, Instantaneous)

class Interactor : public InteractionSide {
    HOST_TYPE(Interactor, InteractionSide, HOST_FIELD(m_attachTransform), HOST_FIELD(m_movementTypeOverride))

public:
    /// On all layers at first.
    Interactor() : InteractionSide(InteractionLayers::All()) {}

    /// Where it holds a thing: an authored point, or its own place.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactable>& interactable);

    /// How things move while it holds them, whatever they say themselves.
    std::optional<MovementType> MovementTypeOverride() const { return m_movementTypeOverride; }

    /// Fills the list with all that it could touch or take now, the most likely first. Layers and tests do not matter.
    virtual void ValidTargets(std::vector<Ref<Interactable>>& targets);

    /// Asked in each update, also for what it touches or holds already.
    virtual bool CanHover(const Ref<Interactable>& interactable) const;
    virtual bool CanSelect(const Ref<Interactable>& interactable) const;

    // ---- What it touches and holds, in the order in which that began ----

    const std::vector<Ref<Interactable>>& Hovered() const { return m_hovered; }
    const std::vector<Ref<Interactable>>& Selected() const { return m_selected; }
    bool HasHover() const { return !m_hovered.empty(); }
    bool HasSelection() const { return !m_selected.empty(); }
    bool IsHovering(const Ref<Interactable>& interactable) const;
    bool IsSelecting(const Ref<Interactable>& interactable) const;

    /// Empty when it holds nothing.
    Ref<Interactable> FirstSelected() const;

    // ---- Jumps ----

    /// Tells it that it was put elsewhere without covering the way. What it touched does not feel it at the new place,
    /// and what it holds gains no speed for a throw.
    virtual void NoteJump() { ++m_jumpCount; }
    int JumpCount() const { return m_jumpCount; }

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override;
    void OnHoverExiting(const HoverExitArgs& args) override;
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

    // ---- For the kinds of interactors ----

    /// Does it take the first target that it can, in this very update? A hand does when it closes.
    virtual bool IsTaking() const { return false; }

    /// Does it want to go on holding what it holds? An open hand does not.
    virtual bool IsHolding() const { return true; }

    /// Does it choose after all others? So sockets get what a hand has just let go.
    virtual bool ChoosesLast() const { return false; }

    /// Called in all phases, before the things.
    virtual void ProcessInteractor(UpdatePhase /*phase*/) {}

    void OnEnabled() override;

    /// Ends all that it touches and holds.
    void OnDisabled() override;

private:
    friend class Interaction::Pair;
    friend class InteractionManager;

    Ref<Transform> m_attachTransform;
    std::optional<MovementType> m_movementTypeOverride;

    std::vector<Ref<Interactable>> m_hovered;
    std::vector<Ref<Interactable>> m_selected;
    std::vector<Ref<Interactable>> m_targets;  // of this update
    int m_jumpCount = 0;
};

}  // namespace Host
