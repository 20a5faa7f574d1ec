// The holo viewer: it shows a model as a hologram inside a sphere, which the player spins with his hand. Each marked
// point of the model gets a floating button while he stands at the right distance and sees that point:
//
//     {"$template": "HoloViewer/Sphere", "$components": [
//         {"$type": "SphereGrabController", "$part": true, "m_modelTarget": "#placeholder", "m_searchObjects": "#points"}]}
//
// The points are `TouchablePoint`s, authored at the model's own size around its origin. The default distances are for a
// hall; that template has those for a sphere of 0.4 m.
#pragma once

#include "foundation/math/MoveHelper.h"
#include "game/devices/props/holo_viewer/ModelData.h"
#include "game/devices/props/holo_viewer/TouchableObject.h"
#include "host/frame/RunSlot.h"
#include "host/interaction/InteractionArgs.h"

namespace Host {
class Particles;
}

namespace Fennic::Solvane::SphereHoloViewer {

class SphereGrabController final : public Host::Component {
    HOST_TYPE(SphereGrabController, Host::Component, HOST_FIELD(m_rotateCenter), HOST_FIELD(m_defaultScale),
              HOST_FIELD(m_showDistanceMin), HOST_FIELD(m_showDisntanceMax), HOST_FIELD(m_hideDistanceMin),
              HOST_FIELD(m_hideDisntanceMax), HOST_FIELD(m_handEffectDistance), HOST_FIELD(m_modelTarget),
              HOST_FIELD(m_touchableButtonPrefab), HOST_FIELD(m_searchObjects), HOST_FIELD(m_grabRotateXYRate),
              HOST_FIELD(m_iconDistance), HOST_FIELD(m_iconOffsetRadius), HOST_FIELD(m_iconSideOffset),
              HOST_FIELD(m_iconSideOffset2), HOST_FIELD(m_iconOffsetFront), HOST_FIELD(m_iconOffsetFront2),
              HOST_FIELD(m_leftHandParticle), HOST_FIELD(m_rightHandParticle), HOST_FIELD(m_rotateParam),
              HOST_OPERATION(OnGrabStart), HOST_OPERATION(OnGrabEnd), HOST_OPERATION(OnHoverEnter),
              HOST_OPERATION(OnHoverExit))

    using ObjectRef = Host::Ref<Host::SceneObject>;
    using Placeholder = Host::Ref<Velin::BaseLoadComponent>;

public:
    /// Shows the model once it is loaded, with buttons for the points at or below `additionalObject`, which may be
    /// empty. The hologram and the buttons of the previous model are removed.
    void SetModel(const Placeholder& model, const ObjectRef& additionalObject);

    // ---- Called by the sphere's interactable. While one hand holds the sphere, the other is ignored ----

    void OnGrabStart(const Host::SelectEnterArgs& args);
    void OnGrabEnd(const Host::SelectExitArgs& args);
    void OnHoverEnter(const Host::HoverEnterArgs& args) { OnHoverChanged(args); }
    void OnHoverExit(const Host::HoverExitArgs& args) { OnHoverChanged(args); }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Host::Task<> SetModelAsync(Placeholder model, ObjectRef additionalObject, Host::CancellationToken token);
    void AttachPoints(Host::SceneObject& points);
    void OnHoverChanged(const Host::InteractionArgs& args) const;

    void UpdateSpin();
    void UpdateTouchablePoints(const glm::vec3& viewer);
    void UpdateBackLocks() const;
    void UpdateSurfaceEffects() const;

    // Distances are in metres from the pivot.
    ObjectRef m_rotateCenter;     // the pivot, which carries the hologram and the points
    float m_defaultScale = 1;     // the diagonal of the hologram's bounds
    float m_showDistanceMin = 2;  // a button appears while the head is strictly between these two
    float m_showDisntanceMax = 3.5f;
    float m_hideDistanceMin = 2;  // the button stays while the head is within these two
    float m_hideDisntanceMax = 3.5f;
    float m_handEffectDistance = 2.5f;  // radius of the sphere's surface, where a hand emits particles
    Placeholder m_modelTarget;          // the model that is shown first
    ObjectRef m_touchableButtonPrefab;
    ObjectRef m_searchObjects;     // the points of that model
    float m_grabRotateXYRate = 7;  // degrees that the sphere turns per degree that the hand moves around it

    // See `TouchableObject::Layout`.
    float m_iconDistance = 1;
    float m_iconOffsetRadius = 0.3f;
    float m_iconSideOffset = 0.2f;
    float m_iconSideOffset2 = 0.2f;
    float m_iconOffsetFront = 0.1f;
    float m_iconOffsetFront2 = 0.1f;

    Host::Ref<Host::Particles> m_leftHandParticle;
    Host::Ref<Host::Particles> m_rightHandParticle;
    MoveHelper::RotateParameterPack m_rotateParam;

    ModelData m_modelData;
    std::vector<TouchableObject> m_touchables;
    Host::RunSlot m_modelSetUp;

    Host::Ref<Host::Interactor> m_grabedInteractor;
    glm::vec3 m_firstInteractorPosition{0};  // this and the next are from when the hand took hold
    glm::quat m_firstRotatorQuaternion{1, 0, 0, 0};
    std::optional<glm::quat> m_targetRotation;  // absent before the first spin
};

}  // namespace Fennic::Solvane::SphereHoloViewer
