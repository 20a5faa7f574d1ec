// What keeps a popup's icon alive between touches: it floats, its frame turns, and it shrinks to a speck at the edge of
// the diagram.
#pragma once

#include "host/base/Math.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// Moves a node about its own place, in the world.
class PopupIconMover final : public Host::Component {
    HOST_TYPE(PopupIconMover, Host::Component, HOST_FIELD(m_moveNode), HOST_FIELD(m_moveSpeed),
              HOST_FIELD(m_affectedRange), HOST_FIELD(m_lerpSpeed), HOST_FIELD(m_hoverAmount),
              HOST_FIELD(m_attractAmount), HOST_FIELD(m_repulseAmount), HOST_FIELD(m_icon), HOST_FIELD(m_particle))

    using TransformRef = Host::Ref<Host::Transform>;

public:
    enum class State { Stopped, Hovering, Attracted, Repulsed };

    const TransformRef& NodeTransform() const { return m_moveNode; }

    /// Gives the node the local position of `source`.
    void SyncNodePosition(const Host::Transform& source);

    /// The node rests at the mover's place, or floats around it.
    void SetStopped() { SetState(State::Stopped, nullptr); }
    void SetHovering() { SetState(State::Hovering, nullptr); }

    /// The node leans towards the reference or away from it while that is in range, and floats otherwise.
    void SetAttracted(TransformRef reference) { SetState(State::Attracted, std::move(reference)); }
    void SetRepulsed(TransformRef reference) { SetState(State::Repulsed, std::move(reference)); }

    /// Shows the whole icon, or the speck that stands for it.
    void ShowIcon() { SetIsIconShown(true); }
    void ShowParticle() { SetIsIconShown(false); }

protected:
    void OnFrame() override;

private:
    void SetState(State state, TransformRef reference);
    void SetIsIconShown(bool isShown);
    glm::vec3 HoveringPosition() const;
    glm::vec3 LeaningPosition(float amount) const;

    TransformRef m_moveNode;
    float m_moveSpeed = 0.5f;      // cells of the noise per second
    float m_affectedRange = 0.1f;  // metres, across the mover's forward axis
    float m_lerpSpeed = 0.1f;      // the share of the remaining way that the node covers in a sixtieth of a second
    float m_hoverAmount = 0.02f;   // metres from side to side
    float m_attractAmount = 0.5f;  // this and the next are the greatest share of the way to the reference
    float m_repulseAmount = 0.5f;
    Host::Ref<Host::SceneObject> m_icon;
    Host::Ref<Host::SceneObject> m_particle;

    TransformRef m_reference;
    State m_state = State::Hovering;
};

/// Shrinks an icon and grows a speck in its place, as it leaves a rectangle in the space of the anchor's parent.
class PopupIconSwitcher final : public Host::Component {
    HOST_TYPE(PopupIconSwitcher, Host::Component, HOST_FIELD(m_minPos), HOST_FIELD(m_maxPos),
              HOST_FIELD(m_particleImage), HOST_FIELD(m_iconRoot), HOST_FIELD(m_rate), HOST_FIELD(m_anchorTransform))

public:
    /// The anchor is the one that a drag moves. Without one the switcher does nothing.
    void Init(Host::Ref<Host::Transform> anchorTransform) { m_anchorTransform = std::move(anchorTransform); }

    /// Shortens a line in the world to what lies where icons or their specks can be seen. Returns whether any is left.
    bool Clip(glm::vec3& from, glm::vec3& to) const;

protected:
    void OnFrame() override;

private:
    glm::vec2 PlaceOf(const glm::vec3& position) const;

    glm::vec2 m_minPos{-1};
    glm::vec2 m_maxPos{1};
    Host::Ref<Host::Transform> m_particleImage;
    Host::Ref<Host::Transform> m_iconRoot;
    float m_rate = 20;  // the icon is gone at 1 / rate outside the rectangle
    Host::Ref<Host::Transform> m_anchorTransform;
};

/// Turns its object about z in steps, each of which starts fast and settles slowly.
class IconFrameRotater final : public Host::Component {
    HOST_TYPE(IconFrameRotater, Host::Component, HOST_FIELD(m_frameRotateAngle), HOST_FIELD(m_frameRotateDuration))

public:
    /// Turns on from where it stands, until it is stopped or disabled.
    void Move();
    void Stop() { m_isTurning = false; }

protected:
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

private:
    float m_frameRotateAngle = 30;    // degrees in a step
    float m_frameRotateDuration = 2;  // seconds for a step

    bool m_isTurning = false;
    glm::quat m_stepStart = Host::NoRotation;
    float m_stepTime = 0;  // seconds
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
