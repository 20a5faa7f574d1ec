// The small sign that floats at a thing which can be used. It faces each camera that draws it, keeps its size however
// its root is scaled, and fades with the viewer's distance and angle. `IndicationModule` creates and colours it.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Subscription.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic::InteractableObject {

/// The icon is opaque within both minimums, and invisible beyond either maximum.
struct IconParams {
    float offset = 0;       // metres from the root towards the viewer, but never more than half the way
    float minDistance = 0;  // metres from the viewer
    float maxDistance = 0;
    float minAngle = 0;  // degrees between the root's forward axis and the way to the viewer
    float maxAngle = 0;
    float scale = 1;
};

class IndicateIcon final : public Host::Component {
    HOST_TYPE(IndicateIcon, Host::Component, HOST_FIELD(m_Renderer))

public:
    /// Copies the template of `InteractableObjectResourceHolder` below `root`. Empty when there is no template.
    static Host::Ref<IndicateIcon> Create(const Host::Ref<Host::Transform>& root, const IconParams& params);

    /// Sets the root and the parameters. The first call also gives the icon its own copies of its materials.
    void Initialize(const Host::Ref<Host::Transform>& root, const IconParams& params);

    void SetParams(const IconParams& params) { m_params = params; }
    void SetVisible(bool isVisible) { m_IsVisible = isVisible; }
    void SetColor(const Host::Color& color) const;

    /// Empty before `Initialize`.
    const std::vector<Host::Ref<Host::Material>>& Materials() const { return m_materials; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { m_facing.End(); }

private:
    void Face(const glm::vec3& viewer) const;
    float AlphaFor(const glm::vec3& viewer) const;

    Host::Ref<Host::Visual> m_Renderer;

    Host::Ref<Host::Transform> m_Root;
    IconParams m_params;
    bool m_IsVisible = true;
    std::vector<Host::Ref<Host::Material>> m_materials;
    Host::Subscription m_facing;
};

}  // namespace Fennic::InteractableObject
