// The marker at the end of the teleport arc: one of three objects that show whether the player can land there, a
// pointer in the direction that he will face, and a pin at the height of his head.
//
// The locomotion controller places the reticle and sets its mode. Any of its parts may be missing.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Velin {

class TeleportReticle final : public Host::Component {
    HOST_TYPE(TeleportReticle, Host::Component, HOST_FIELD(m_transformPin), HOST_FIELD(m_objectPinCamera),
              HOST_FIELD(m_transformPointer), HOST_FIELD(m_objectValid), HOST_FIELD(m_objectValidSnap),
              HOST_FIELD(m_objectInvalid), HOST_FIELD(m_visiblityMode))

public:
    /// `None` shows nothing, and `Locked` looks like `Invalid`. The two valid modes also show the pin.
    HOST_INNER_ENUM(VisiblityModeType, None, Invalid, Locked, ValidFree, ValidSnapped)

    VisiblityModeType VisibleMode() const { return m_visiblityMode; }
    void SetVisibleMode(VisiblityModeType mode);

    // These set the pose of the reticle and its pointer in world space.
    void SetPosition(const glm::vec3& position);
    void SetPointerRotation(const glm::quat& rotation);
    void SetPointerRotationByNormal(const glm::vec3& normal);

    /// Sets the height of the pin above the reticle, in metres.
    void SetPinHeight(float height);

protected:
    void OnCreated() override { SetVisibleMode(m_visiblityMode); }
    void OnLateFrame() override;

private:
    Host::Ref<Host::Transform> m_transformPin;
    Host::Ref<Host::SceneObject> m_objectPinCamera;
    Host::Ref<Host::Transform> m_transformPointer;
    Host::Ref<Host::SceneObject> m_objectValid;
    Host::Ref<Host::SceneObject> m_objectValidSnap;
    Host::Ref<Host::SceneObject> m_objectInvalid;
    VisiblityModeType m_visiblityMode = VisiblityModeType::None;
};

}  // namespace Fennic::Velin
