// A socket: takes the first thing that touches it and that nothing else holds. A hand can take the thing out again.
// While the socket is empty, it shows a preview of how a thing that touches it would be placed.
#pragma once

#include "host/interaction/Interactor.h"
#include "host/interaction/Touching.h"

#include <glm/mat4x4.hpp>

namespace Host {

class Material;

/// For interactables that are previewed in a socket while a hand holds them. If true, the preview uses the present pose
/// of the attach transform, not the one from when the thing was taken.
class IUseSocketPivot {
public:
    virtual ~IUseSocketPivot() = default;
    virtual bool UseSocketPivot() const = 0;
};

class SocketInteractor : public Interaction::Touching<Interactor> {
    HOST_TYPE(SocketInteractor, Interactor, HOST_FIELD(m_recycleDelay), HOST_FIELD(m_showsHoverMeshes))

public:
    bool CanHover(const Ref<Interactable>& interactable) const override;
    bool CanSelect(const Ref<Interactable>& interactable) const override;

    /// Returns the world matrix with which a mesh of the thing would be drawn if the socket held the thing.
    glm::mat4 GetHoverMeshMatrix(const Ref<Interactable>& interactable, const Transform& mesh);

protected:
    /// Creates the material of the preview. Called when a preview is needed and there is no material yet.
    virtual void CreateDefaultHoverMaterials();

    void OnSelectExiting(const SelectExitArgs& args) override;
    bool IsTaking() override { return !HasSelection(); }
    bool ChoosesLast() const override { return true; }
    void ProcessInteractor(UpdatePhase phase) override;

private:
    /// Whether the socket has released a thing less than `m_recycleDelay` seconds ago. Until then it takes nothing.
    bool IsRecycling() const;
    void ShowHoverMeshes(const Ref<Interactable>& interactable);

    float m_recycleDelay = 1;  // in seconds
    bool m_showsHoverMeshes = true;
    Ref<Material> m_hoverMaterial;
    double m_recycledAt = 0;
};

}  // namespace Host
