// Two components that keep facing the player: the reticle that marks a point of the hologram, and particles.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

namespace Host {
class Particles;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Solvane::SphereHoloViewer {

/// Two rotating circles and a cross. Their colour shows whether the player has opened the point already.
class HoloReticle final : public Host::Component {
    HOST_TYPE(HoloReticle, Host::Component, HOST_FIELD(m_outerCircle), HOST_FIELD(m_innerCircle), HOST_FIELD(m_cross),
              HOST_FIELD(m_searchTargetParticle), HOST_FIELD(m_outerCircleRotateSpeed),
              HOST_FIELD(m_innerCircleRotateSpeed), HOST_FIELD(m_offsetLength), HOST_FIELD(m_unreadColor),
              HOST_FIELD(m_alreadyReadColor), HOST_FIELD(m_changeColorTime))

public:
    /// Sets the colour for a point that has been read or not. Unless `isInstant` is true, it fades in from the other
    /// colour.
    void SetReadFlag(bool isRead, bool isInstant);
    /// Places the reticle in front of a point in world space, facing the player's head.
    void SetPosition(const glm::vec3& position);

protected:
    void OnFrame() override;

private:
    void SetColor(const Host::Color& color) const;

    Host::Ref<Host::SpriteVisual> m_outerCircle;
    Host::Ref<Host::SpriteVisual> m_innerCircle;
    Host::Ref<Host::SpriteVisual> m_cross;
    Host::Ref<Host::SceneObject> m_searchTargetParticle;  // placed on the point itself; may be empty
    float m_outerCircleRotateSpeed = 0;                   // degrees per second
    float m_innerCircleRotateSpeed = 0;
    float m_offsetLength = 0;  // metres from the point towards the player
    Host::Color m_unreadColor;
    Host::Color m_alreadyReadColor;
    float m_changeColorTime = 0;  // seconds

    Host::Tween m_recolouring;
};

/// Sets the start rotation of new particles by the direction from which the player sees the object, and keeps them
/// playing.
class ParticleRotation final : public Host::Component {
    HOST_TYPE(ParticleRotation, Host::Component, HOST_FIELD(m_targets))

public:
    struct LookAtTarget {
        HOST_TYPE(LookAtTarget, void, HOST_FIELD(LookRotationOffset), HOST_FIELD(LookRotationLock),
                  HOST_FIELD(Particles))

    public:
        /// Returns the start rotation for an angle in degrees between the object's forward axis and the direction to
        /// the player.
        float DegreesAt(float angle) const;

        float LookRotationOffset = 0;  // degrees
        float LookRotationLock = 0;    // size in degrees of the steps to which the rotation snaps; 0 for none
        std::vector<Host::Ref<Host::Particles>> Particles;
    };

protected:
    void OnFrame() override;

private:
    std::vector<LookAtTarget> m_targets;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
