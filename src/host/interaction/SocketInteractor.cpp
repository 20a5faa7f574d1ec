/*
 * Decides when a socket may take a thing, and draws previews of the things that touch it while it
 * is empty. Each release starts a delay, during which hovering is refused and only a thing that
 * the socket already holds may stay selected. The previews are drawn in the phase before
 * rendering, with one material per socket that is created on first need.
 */
#include "host/interaction/SocketInteractor.h"

#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Picture.h"
#include "host/picture/materials/StockMaterial.h"
#include "host/picture/visuals/MeshVisual.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Host {
namespace {

// Leaves out scale, so a scaled attach point does not resize the preview.
glm::mat4 PoseMatrix(const glm::vec3& position, const glm::quat& rotation) {
    return glm::translate(glm::mat4(1), position) * glm::mat4_cast(rotation);
}

}  // namespace

bool SocketInteractor::IsRecycling() const {
    // `m_recycledAt` is the end of the delay, not the moment of release: after a release at 10 s
    // with a delay of 1 s, this is true until just before 11 s.
    return Clock::Time() < m_recycledAt - Clock::Tolerance;
}

bool SocketInteractor::CanHover(const Ref<Interactable>& /*interactable*/) const {
    return !IsRecycling();
}

bool SocketInteractor::CanSelect(const Ref<Interactable>& interactable) const {
    const std::size_t ownHolds = IsSelecting(interactable) ? 1 : 0;
    // The thing's holders must be this socket or nobody. With one holder elsewhere, 1 differs from
    // 0 and the thing is refused. A thing already held skips the delay.
    return interactable->Selecting().size() == ownHolds && (ownHolds || !IsRecycling());
}

void SocketInteractor::OnSelectExiting(const SelectExitArgs& args) {
    Touching::OnSelectExiting(args);
    m_recycledAt = Clock::Time() + m_recycleDelay;
}

void SocketInteractor::ProcessInteractor(UpdatePhase phase) {
    if (phase == UpdatePhase::BeforeRender && m_showsHoverMeshes && !HasSelection()) {
        for (const Ref<Interactable>& hovered : Hovered()) {
            ShowHoverMeshes(hovered);
        }
    }
}

void SocketInteractor::CreateDefaultHoverMaterials() {
    m_hoverMaterial = StockMaterialOf("Unlit")->Copy();
    m_hoverMaterial->SetQueue(DrawQueue::SeenThrough);
    m_hoverMaterial->SetIsInFront(true);  // or it would flicker through the thing, which is in nearly the same place
    m_hoverMaterial->SetMainColor({0.2f, 0.6f, 1.0f, 0.4f});
}

void SocketInteractor::ShowHoverMeshes(const Ref<Interactable>& interactable) {
    if (!m_hoverMaterial) {
        CreateDefaultHoverMaterials();
    }
    // An override may leave the material empty. Then nothing is drawn, and the next call tries
    // again.
    if (!m_hoverMaterial) {
        return;
    }
    for (const Ref<MeshVisual>& visual : interactable->Self()->GetAllBelow<MeshVisual>()) {
        const Ref<Mesh> mesh = visual->IsEnabled() ? visual->GetMesh() : nullptr;
        const glm::mat4 places[] = {GetHoverMeshMatrix(interactable, *visual->Place())};
        for (int part = 0; mesh && part < mesh->PartCount(); ++part) {
            Picture::DrawMany(mesh, part, m_hoverMaterial, places);
        }
    }
}

glm::mat4 SocketInteractor::GetHoverMeshMatrix(const Ref<Interactable>& interactable, const Transform& mesh) {
    const Ref<Transform> attach = interactable->GetAttachTransform(this);
    glm::mat4 attachPose = PoseMatrix(attach->Position(), attach->Rotation());
    if (interactable->IsSelected() && attach->Parent() && attach->Parent()->IsBelow(*interactable->Place())) {
        // Whoever holds the thing may have moved its attach point.
        const Ref<IUseSocketPivot> pivot = interactable.As<IUseSocketPivot>();
        const bool isPivot = pivot && pivot->UseSocketPivot();
        const glm::vec3 position = isPivot ? attach->LocalPosition() : interactable->m_attachedAt.position;
        const glm::quat rotation =
            isPivot ? glm::inverse(attach->LocalRotation()) : interactable->m_attachedAt.rotation;
        // Position and rotation are relative to the attach point's parent here, so the parent's
        // present pose brings them into the world.
        attachPose = PoseMatrix(attach->Parent()->PointToWorld(position), attach->Parent()->Rotation() * rotation);
    }
    const Ref<Transform> socket = GetAttachTransform(interactable);
    // Read from the right: mesh to world, world to the thing's attach point, and from there out of
    // the socket. Without rotation, a mesh at x = 3 with its attach point at 2 and the socket at
    // 10 lands at 11.
    return PoseMatrix(socket->Position(), socket->Rotation()) * glm::inverse(attachPose) * mesh.LocalToWorld();
}

}  // namespace Host
