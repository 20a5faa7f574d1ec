// The base of all objects that touch and take things: hands, and sockets that hold what is put into them.
//
//     m_hand->SelectEntered().Add([this](const Host::SelectEnterArgs& args) { Show(args.interactable); }).AddTo(this);
//     if (m_hand->HasSelection()) { ... }
//
// `InteractionManager` updates all interactors once per frame, after the hands have moved.
#pragma once

#include "host/interaction/InteractionSide.h"
#include "host/objects/Transform.h"
#include "host/objects/types/Enum.h"

#include <optional>
#include <vector>

namespace Host {

/// How a held thing follows the hand: by setting its body's velocity, so that walls stop it; as a kinematic body; or by
/// setting its transform directly.
HOST_ENUM(MovementType, VelocityTracking, Kinematic, Instantaneous)

class Interactor : public InteractionSide {
    HOST_TYPE(Interactor, InteractionSide, HOST_FIELD(m_attachTransform), HOST_FIELD(m_movementTypeOverride))

public:
    /// Starts on all interaction layers.
    Interactor() : InteractionSide(InteractionLayers::All()) {}

    /// Returns the point at which things are held: the authored one, or else the interactor's own transform.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactable>& interactable);

    /// Returns how things move while this interactor holds them. Overrides their own setting; empty for no override.
    std::optional<MovementType> MovementTypeOverride() const { return m_movementTypeOverride; }

    /// Fills the list with everything in reach, the best target first. Layers and tests are checked later.
    virtual void ValidTargets(std::vector<Ref<Interactable>>& targets);

    /// Whether the interactor can touch, or hold, the thing. Repeated in each update while it does.
    virtual bool CanHover(const Ref<Interactable>& interactable) const;
    virtual bool CanSelect(const Ref<Interactable>& interactable) const;

    // ---- The things that it touches and holds, the earliest first ----

    const std::vector<Ref<Interactable>>& Hovered() const { return m_hovered; }
    const std::vector<Ref<Interactable>>& Selected() const { return m_selected; }
    bool HasHover() const { return !m_hovered.empty(); }
    bool HasSelection() const { return !m_selected.empty(); }
    bool IsHovering(const Ref<Interactable>& interactable) const;
    bool IsSelecting(const Ref<Interactable>& interactable) const;

    /// Returns the thing that it has held for the longest time, or empty.
    Ref<Interactable> FirstSelected() const;

    // ---- Jumps ----

    /// Call this after moving the interactor to another place at once, as by a teleport. It then no longer touches the
    /// things at the old place, and the jump does not count for the velocity of a throw.
    virtual void NoteJump() { ++m_jumpCount; }
    int JumpCount() const { return m_jumpCount; }

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override;
    void OnHoverExiting(const HoverExitArgs& args) override;
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

    // ---- For derived classes ----

    /// Whether it takes the first possible target in this update. A hand does so when it closes.
    virtual bool IsTaking() { return false; }

    /// Whether it continues to hold what it holds. An open hand does not.
    virtual bool IsHolding() const { return true; }

    /// Whether it takes things after all other interactors. Sockets do, so that they get what a hand has just released.
    virtual bool ChoosesLast() const { return false; }

    /// Called in every phase of each frame, before the interactables are processed.
    virtual void ProcessInteractor(UpdatePhase /*phase*/) {}

    void OnEnabled() override;

    /// Ends all touching and holding.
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
