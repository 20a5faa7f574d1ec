/*
 * Fills the one ProjectionMapping from a scene's projectors: first the volume, from the object's
 * placement, then the pattern, caustics or galaxy. Begin() switches the projection on if there is
 * a pattern, and each late frame publishes again, so that movement and cross-fades show. For
 * caustics, Begin() also replaces the shared current look with that of the danger level.
 */
#include "effects/shading/ProjectionMapper.h"

#include "effects/shading/ProjectionMapping.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Transform.h"
#include "host/picture/Picture.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Fennic {
namespace {

/// A scene may load before the engine has a saved game to ask.
Caustics::Level DangerLevel() {
    using Velin::VelinManager;
    if (!VelinManager::HasInstance() || !VelinManager::States()->IsFileLoaded()) {
        return Caustics::Level::Normal;
    }
    const int level = VelinManager::States()->GetFileVariable(Velin::StateFileDefine::INDEX_CAUSTICS_LEVEL);
    return static_cast<Caustics::Level>(level);
}

}  // namespace

void BaseProjectionMapper::OnDisabled() {
    ProjectionMapping::Current().Enabled = false;
}

// The view is mirrored along z, so it needs a right-handed projection, unlike the host's cameras.
void BaseProjectionMapper::PublishVolume() const {
    // The mirror is applied after the change to local space. A point at local z = 5 comes to z =
    // -5, which a right-handed projection sees as 5 in front of it.
    const glm::mat4 view = glm::scale(glm::mat4(1), {1, 1, -1}) * Place()->WorldToLocal();
    // Both shapes are square in section. An m_Size of 12 gives a box 24 metres wide, or a pyramid
    // that opens by 12 degrees.
    const glm::mat4 projection =
        m_Mode == Modes::Perspective
            ? glm::perspectiveRH_NO(glm::radians(m_Size), 1.0f, m_NearClipPlane, m_FarClipPlane)
            : glm::orthoRH_NO(-m_Size, m_Size, -m_Size, m_Size, m_NearClipPlane, m_FarClipPlane);
    ProjectionMapping::Current().Matrix = Host::Picture::DeviceProjection(projection) * view;
    ProjectionMapping::Current().Resolution = m_Resolution;
}

// ---- Caustics ----

void ProjectionMapper::Begin() {
    if (const auto asset = CausticsSerializedData::Load(DangerLevel())) {
        Caustics::Set(asset->Data);
        // A look without a texture switches the projection off here. OnLateFrame() never touches
        // this switch.
        ProjectionMapping::Current().Enabled = Caustics::IsEnabled();
        Publish();
    }
}

void ProjectionMapper::OnLateFrame() {
    if (Caustics::IsEnabled()) {
        Publish();
    }
}

void ProjectionMapper::Publish() const {
    PublishVolume();
    ProjectionMapping& mapping = ProjectionMapping::Current();
    // Copies just the inherited part, so the volume and the switch stay. Because the colour is
    // fetched anew each time, the next line applies the intensity once and does not build it up
    // from frame to frame.
    static_cast<CausticsData&>(mapping) = Caustics::Current();
    mapping.Color = mapping.Color * m_Intensity;
    mapping.Mode = ProjectionMapping::Modes::Caustics;
    mapping.Position =
        m_Mode == Modes::Perspective ? glm::vec4(Place()->Position(), 1) : glm::vec4(Place()->Forward(), 0);
}

// ---- Galaxy ----

void DirectProjectionMapper::Begin() {
    if (m_Texture) {
        ProjectionMapping::Current().Enabled = true;
        Publish();
    }
}

void DirectProjectionMapper::OnLateFrame() {
    if (m_Texture) {
        Publish();
    }
}

void DirectProjectionMapper::Publish() const {
    PublishVolume();
    ProjectionMapping& mapping = ProjectionMapping::Current();
    mapping.Mode = ProjectionMapping::Modes::Galaxy;
    // The base texture's scroll goes to xy and the blend texture's to zw. The inherited fields not
    // written here keep their last values.
    mapping.ScrollSpeed = {m_BaseScroll, m_BlendScroll};
    mapping.Texture = m_Texture;
    mapping.BlendTex = m_BlendTexture;
    mapping.BlinkTex = m_BlinkTexture;
    mapping.BlinkParam = {m_BlinkSpeed, 0, m_BlinkMin, m_BlinkMax};
}

}  // namespace Fennic
