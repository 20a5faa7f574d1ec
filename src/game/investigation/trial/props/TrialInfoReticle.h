// The companions of a `TrialSpatialInfo`: the reticle on the point that it describes, and a mover for panels that are
// to stay before the player.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

namespace Host {
class SpriteVisual;
}

namespace Fennic::Velin::Props::Inspection {

/// Two turning circles and a cross, whose colour says whether the panel has been read.
class TrialInfoReticle final : public Host::Component {
    HOST_TYPE(TrialInfoReticle, Host::Component, HOST_FIELD(m_outerCircle), HOST_FIELD(m_innerCircle),
              HOST_FIELD(m_cross), HOST_FIELD(m_searchTargetParticle), HOST_FIELD(m_outerCircleRotateSpeed),
              HOST_FIELD(m_innerCircleRotateSpeed), HOST_FIELD(m_offsetLength), HOST_FIELD(m_unreadColor),
              HOST_FIELD(m_alreadyReadColor), HOST_FIELD(m_changeColorTime), HOST_OPERATION_AS(SetReadFlag, bool),
              HOST_OPERATION(ChangeColorInstant))

public:
    /// Puts the reticle `OffsetLength()` metres before a point of the world, as the player sees it.
    void SetPosition(const glm::vec3& point);
    float OffsetLength() const { return m_offsetLength; }

    /// Changes the colour at once, or over `m_changeColorTime`.
    void SetReadFlag(bool isRead, bool isInstant);
    void SetReadFlag(bool isRead) { SetReadFlag(isRead, false); }
    void ChangeColorInstant(bool isRead);

    /// Fades from the opposite colour over `time` seconds. A cancellation ends the wait, and not the fade.
    Host::Task<> ChangeReticleColor(bool isRead, float time, Host::CancellationToken cancellation);

protected:
    void OnFrame() override;

private:
    const Host::Color& ColorOf(bool isRead) const { return isRead ? m_alreadyReadColor : m_unreadColor; }
    void Paint(const Host::Color& color) const;

    Host::Ref<Host::SpriteVisual> m_outerCircle;  // each of the four may be left out
    Host::Ref<Host::SpriteVisual> m_innerCircle;
    Host::Ref<Host::SpriteVisual> m_cross;
    Host::Ref<Host::SceneObject> m_searchTargetParticle;  // stands on the point itself
    float m_outerCircleRotateSpeed = 0;                   // degrees per second
    float m_innerCircleRotateSpeed = 0;
    float m_offsetLength = 0;
    Host::Color m_unreadColor{1, 1, 1};
    Host::Color m_alreadyReadColor{1, 1, 1};
    float m_changeColorTime = 0;  // seconds

    Host::Tween m_fade;
};

/// Keeps its object at an offset from the player's head, which turns with the text windows. The object's forward axis
/// points at him. Its height starts at 0, and follows at a limited speed.
class TrialLateFollow final : public Host::Component {
    HOST_TYPE(TrialLateFollow, Host::Component, HOST_FIELD(m_moveSpeedY), HOST_FIELD(m_positionOffset))

protected:
    void OnLateFrame() override;

private:
    float m_moveSpeedY = 5;         // metres per second
    glm::vec3 m_positionOffset{0};  // from a point 1.65 m below his head

    float m_currentWorldYPosition = 0;
};

}  // namespace Fennic::Velin::Props::Inspection
