// What stands around every diagram: the panel behind it, and the button that leads back to the map. Author both active
// and at their full scale; they hide themselves when they are created.
#pragma once

#include "engine/investigation/DataDiagram.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/interaction/InteractionArgs.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

class DiagramBackground final : public Host::Component {
    HOST_TYPE(DiagramBackground, Host::Component, HOST_FIELD(m_duration), HOST_FIELD(m_materialCase),
              HOST_FIELD(m_materialCharacter), HOST_FIELD(m_materialSubquest), HOST_FIELD(m_meshRenderer),
              HOST_FIELD(m_targetTransform))

public:
    /// Shows the panel, which grows from scale 0, with the material for this type of diagram.
    void Open(Velin::DiagramType type);

    /// Hides the panel, which shrinks from its current size.
    void Close() { CloseAsync(m_animation.Start(Lifetime()).Token()).Forget(); }
    void CloseImmediate();

    /// Play only the animations. If cancelled, they stop where they are.
    Host::Task<> OpenAsync(Host::CancellationToken token) { return ScaleAsync(true, std::move(token)); }
    Host::Task<> CloseAsync(Host::CancellationToken token) { return ScaleAsync(false, std::move(token)); }

protected:
    void OnCreated() override;

private:
    Host::Task<> ScaleAsync(bool isGrowing, Host::CancellationToken token);

    float m_duration = 0.3f;  // seconds
    Host::Ref<Host::Material> m_materialCase;
    Host::Ref<Host::Material> m_materialCharacter;
    Host::Ref<Host::Material> m_materialSubquest;
    Host::Ref<Host::Visual> m_meshRenderer;
    Host::Ref<Host::Transform> m_targetTransform;  // what is scaled

    glm::vec3 m_originalScale{1};
    Host::RunSlot m_animation;
};

class BackButton final : public Host::Component {
    HOST_TYPE(BackButton, Host::Component, HOST_FIELD(m_trigger), HOST_FIELD(m_meshRenderers),
              HOST_FIELD(m_normalMaterials), HOST_FIELD(m_hoverMaterials), HOST_FIELD(m_activateMaterials))

    using Materials = std::vector<Host::Ref<Host::Material>>;

public:
    /// Published when the button was pushed in fully while it was interactable. This sets `IsInteractable` to false.
    Host::Observable<Host::HoverEnterArgs> OnTouch() const { return m_touchedSubject; }

    bool IsInteractable() const { return m_isinteractable; }
    void SetIsInteractable(bool isInteractable) { m_isinteractable = isInteractable; }

    /// Show and hide the button. Neither changes `IsInteractable`.
    void Show();
    void Hide();

    /// Takes one material for each of its parts.
    void UpdateMaterials(const Materials& materials);

protected:
    void OnCreated() override;
    void OnDestroyed() override { m_touchedSubject.Complete(); }

private:
    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_trigger;
    std::vector<Host::Ref<Host::Visual>> m_meshRenderers;
    Materials m_normalMaterials;
    Materials m_hoverMaterials;
    Materials m_activateMaterials;

    Host::Subject<Host::HoverEnterArgs> m_touchedSubject;
    bool m_isinteractable = false;
    glm::vec3 m_originalScale{1};
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
