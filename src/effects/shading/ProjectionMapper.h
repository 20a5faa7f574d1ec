// Projectors that throw a moving pattern over the scene, along their object's forward axis:
//
//     { "$name": "Water light", "$position": [0, 6, 0], "$rotation": [90, 0, 0],
//       "$components": [ { "$type": "ProjectionMapper", "m_Size": 12, "m_Intensity": 0.8 } ] }
//
// A scene is meant to have one. The last to write wins, and switching off any projector switches off all. The pattern
// is drawn only by renderers that list the `ProjectionMappingFeature`.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>

namespace Host {
class Texture;
}

namespace Fennic {

class CausticsSerializedData;

class BaseProjectionMapper : public Host::Component {
    HOST_TYPE(BaseProjectionMapper, Host::Component, HOST_FIELD(m_Mode), HOST_FIELD(m_Size),
              HOST_FIELD(m_NearClipPlane), HOST_FIELD(m_FarClipPlane), HOST_FIELD(m_Resolution))

public:
    /// The shape of what is lit: a box, or a pyramid with its tip at the projector.
    HOST_INNER_ENUM(Modes, Ortho, Perspective)

protected:
    void OnCreated() override { Begin(); }
    void OnEnabled() override { Begin(); }
    void OnDisabled() override;
    void OnDestroyed() override { OnDisabled(); }

    /// Switches the projection on, if there is a pattern to project.
    virtual void Begin() = 0;

    /// Writes the projected volume and the pattern's resolution to `ProjectionMapping::Current()`.
    void PublishVolume() const;

    Modes m_Mode = Modes::Ortho;

private:
    float m_Size = 1;  // half the box's width in metres, or the pyramid's opening in degrees
    float m_NearClipPlane = 0.01f;
    float m_FarClipPlane = 1000;
    int m_Resolution = 512;  // the edge of the pattern's texture, in pixels
};

/// Projects the current caustics. Each time it is switched on, they become those of the story's danger level.
class ProjectionMapper final : public BaseProjectionMapper {
    HOST_TYPE(ProjectionMapper, BaseProjectionMapper, HOST_FIELD(m_Intensity), HOST_FIELD(m_SerializedData))

private:
    void Begin() override;
    void OnLateFrame() override;
    void Publish() const;

    float m_Intensity = 1;                               // multiplies the caustics' colour
    Host::Ref<CausticsSerializedData> m_SerializedData;  // has no effect: the danger level chooses the asset
};

/// Projects a galaxy: one texture seen through another, and a third that blinks.
class DirectProjectionMapper final : public BaseProjectionMapper {
    HOST_TYPE(DirectProjectionMapper, BaseProjectionMapper, HOST_FIELD(m_BaseScroll), HOST_FIELD(m_BlendScroll),
              HOST_FIELD(m_Texture), HOST_FIELD(m_BlendTexture), HOST_FIELD(m_BlinkTexture), HOST_FIELD(m_BlinkSpeed),
              HOST_FIELD(m_BlinkMin), HOST_FIELD(m_BlinkMax))

private:
    void Begin() override;
    void OnLateFrame() override;
    void Publish() const;

    glm::vec2 m_BaseScroll{0};  // in widths of the texture per second
    glm::vec2 m_BlendScroll{0};
    Host::Ref<Host::Texture> m_Texture;  // without it the projector does nothing
    Host::Ref<Host::Texture> m_BlendTexture;
    Host::Ref<Host::Texture> m_BlinkTexture;  // a missing one counts as white
    float m_BlinkSpeed = 0;                   // in radians per second
    float m_BlinkMin = 0;                     // the brightness swings between these two
    float m_BlinkMax = 1;
};

}  // namespace Fennic
