// Moves a subject's popup relative to that of its parent subject. Near the selection it moves out to its place on the
// ring; otherwise it moves in until the two touch. Positions are local to the anchor of all popups, in whose plane z =
// 0 the diagram lies.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::UI::CorrelationDiagram {

class CircleMover final : public Host::Component {
    HOST_TYPE(CircleMover, Host::Component, HOST_FIELD(m_spreadSpeed), HOST_FIELD(m_shrinkSpeed), HOST_FIELD(m_radius),
              HOST_FIELD(m_factCombinationRate))

public:
    /// A mover without a parent never moves.
    void Init(const glm::vec3& originalPosition, Host::Ref<CircleMover> parent);

    /// The popup's place on the ring.
    const glm::vec3& OriginalPosition() const { return m_originalPosition; }
    float Radius() const { return m_radius; }

    // ---- A change of any of these starts a move ----

    /// While this is true, the popup does not move. Disabling the component sets it back to false.
    bool IsStopped() const { return m_isStopped; }
    void SetIsStopped(bool isStopped) { Change(m_isStopped, isStopped); }

    bool IsSelected() const { return m_isSelected; }
    void SetIsSelected(bool isSelected) { Change(m_isSelected, isSelected); }

    /// Set this while the player holds a fact. The popup then stands nearer to its parent.
    bool IsFactCombinationMode() const { return m_isFactCombinationMode; }
    void SetIsFactCombinationMode(bool isOn) { Change(m_isFactCombinationMode, isOn); }

protected:
    void OnEnabled() override { m_isMoving = true; }
    void OnDisabled() override { SetIsStopped(false); }
    void OnLateFrame() override;

private:
    void Change(bool& flag, bool value) { m_isMoving |= std::exchange(flag, value) != value; }
    glm::vec3 Target() const;

    // In each frame the popup covers this share of the remaining way: speed × the length of a fixed time step. The
    // length of the frame does not matter.
    float m_spreadSpeed = 8;
    float m_shrinkSpeed = 8;
    float m_radius = 0.04f;
    float m_factCombinationRate = 1;  // the share of its distance from the parent that it keeps in that mode

    Host::Ref<CircleMover> m_parent;
    glm::vec3 m_originalPosition{0};
    bool m_isStopped = false;
    bool m_isSelected = false;
    bool m_isFactCombinationMode = false;
    bool m_isMoving = false;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
