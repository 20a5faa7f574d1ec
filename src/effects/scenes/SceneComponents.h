// Three small components for scenes:
//
//     { "$type": "ConstantRotator", "m_EularAnglesSpeed": [0, 30, 0] }
#pragma once

#include "host/base/Color.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"
#include "host/objects/Transform.h"

namespace Fennic {

/// Turns its object at a constant speed.
class ConstantRotator final : public Host::Component {
    HOST_TYPE(ConstantRotator, Host::Component, HOST_FIELD(m_EularAnglesSpeed), HOST_FIELD(m_Space),
              HOST_FIELD(m_IsUpdateInEditMode))

private:
    void OnFrame() override;

    glm::vec3 m_EularAnglesSpeed{0};  // degrees per second about each axis
    Host::Space m_Space = Host::Space::Own;
    Host::PlayTime m_playTime;
    bool m_IsUpdateInEditMode = false;  // has no effect: there is no editor
};

/// For developers: each time `m_Exec` is set, a search wave spreads ten metres from its object within a second. It logs
/// an error in every frame of that, and leaves the wave on, so it does not belong in shipped content.
class SearchWaveTest final : public Host::Component {
    HOST_TYPE(SearchWaveTest, Host::Component, HOST_FIELD(m_Width), HOST_FIELD(m_RecvWidth), HOST_FIELD(m_Radius),
              HOST_FIELD(m_Color), HOST_FIELD(m_RecvColor), HOST_FIELD(m_Exec))

private:
    void OnFrame() override;

    Host::Task<> SweepAsync();
    void WriteWave(float radius) const;

    float m_Width = 1;      // the width of the wave front, in metres
    float m_RecvWidth = 1;  // the width of the shell in which things light up, in metres
    float m_Radius = 1;     // not read
    Host::Color m_Color;
    Host::Color m_RecvColor;
    bool m_Exec = false;
};

namespace Solvane::Gizmos {

/// Marks a collider that an editor should outline. It does nothing in the game.
class ColliderGizmo final : public Host::Component {
    HOST_TYPE(ColliderGizmo, Host::Component)
};

}  // namespace Solvane::Gizmos
}  // namespace Fennic
