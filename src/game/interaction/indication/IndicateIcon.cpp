/*
 * Places, turns and fades the icon anew just before each camera draws, so these values hold for
 * one view at a time. The frame update sets only the scale. Parameters and visibility are merely
 * stored when set and take effect in the next of these passes, while a colour goes straight to the
 * materials.
 */
#include "game/interaction/indication/IndicateIcon.h"

#include "foundation/math/Ramp.h"
#include "game/interaction/indication/MaterialValues.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/interaction/object/SizeInWorld.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/Picture.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::InteractableObject {

Host::Ref<IndicateIcon> IndicateIcon::Create(const Host::Ref<Host::Transform>& root, const IconParams& params) {
    const auto& holder = InteractableObjectResourceHolder::Instance();
    if (!holder || !holder->IndicateIconPrefab) {
        return nullptr;
    }
    const auto icon = Host::Clone(holder->IndicateIconPrefab, root)->Get<IndicateIcon>();
    icon->Initialize(root, params);
    return icon;
}

void IndicateIcon::Initialize(const Host::Ref<Host::Transform>& root, const IconParams& params) {
    m_Root = root;
    m_params = params;
    if (m_Renderer) {
        m_materials = m_Renderer->OwnMaterials();
    }
}

void IndicateIcon::SetColor(const Host::Color& color) const {
    SetHighlightColor(m_materials, color);
}

void IndicateIcon::OnEnabled() {
    m_facing = Host::Picture::BeforeCameraAsObservable().Subscribe(
        [this](const Host::Ref<Host::Camera>& camera) { Face(camera->Place()->Position()); });
}

void IndicateIcon::OnFrame() {
    if (m_Root) {
        Place()->SetLocalScale(UndoScale(glm::vec3(m_params.scale), *m_Root));
    }
}

void IndicateIcon::Face(const glm::vec3& viewer) const {
    static const int IconAlpha = Host::PropertyId("_IconAlpha");
    if (!m_Root) {
        return;
    }
    // Starts again from the root, or the offset for the previous camera would add up. With an
    // offset of 0.3 and a viewer 0.4 metres away, half the way is shorter, so the icon moves only
    // 0.2 metres.
    Place()->SetLocalPosition({});
    Place()->LookAt(viewer);
    const glm::vec3 origin = Place()->Position();
    Place()->SetPosition(
        Host::MoveTowards(origin, viewer, std::min(glm::distance(origin, viewer) / 2, m_params.offset)));
    SetWhereDeclared(m_materials, IconAlpha, m_IsVisible ? AlphaFor(viewer) : 0.0f);
}

float IndicateIcon::AlphaFor(const glm::vec3& viewer) const {
    const glm::vec3 way = viewer - Place()->Position();
    // The stronger fade wins: ramps of 0.2 for the angle and 0.5 for the distance leave an alpha
    // of 0.5. `Face` has already moved the icon, so the distance counts from its shifted place.
    return 1 - std::max(Ramp(m_params.minAngle, m_params.maxAngle, Host::Angle(way, m_Root->Forward())),
                        Ramp(m_params.minDistance, m_params.maxDistance, glm::length(way)));
}

}  // namespace Fennic::InteractableObject
