// Holds what is put into it: the first thing that nobody else holds. A hand can take it away again. While the socket is
// empty, it shows how the thing in front of it would sit.
#pragma once

#include "host/interaction/Interactor.h"
#include "host/interaction/Touching.h"

#include <glm/mat4x4.hpp>

namespace Host {

class Material;

/// A thing that is already held shows itself in front of a socket by its attach point, as that is turned now.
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

    /// Where a mesh of the thing would be drawn if the socket held the thing.
    glm::mat4 GetHoverMeshMatrix(const Ref<Interactable>& interactable, const Transform& mesh);

protected:
    /// Asked while there is a thing to show and no material to show it with.
    virtual void CreateDefaultHoverMaterials();

    void OnSelectExiting(const SelectExitArgs& args) override;
    bool IsTaking() const override { return !HasSelection(); }
    bool ChoosesLast() const override { return true; }
    void ProcessInteractor(UpdatePhase phase) override;

private:
    /// It has let go a moment ago and does not take the same again at once.
    bool IsRecycling() const;
    void ShowHoverMeshes(const Ref<Interactable>& interactable);

    float m_recycleDelay = 1;  // in seconds
    bool m_showsHoverMeshes = true;
    Ref<Material> m_hoverMaterial;
    double m_recycledAt = 0;
};

}  // namespace Host
