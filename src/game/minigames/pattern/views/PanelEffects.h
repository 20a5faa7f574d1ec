// Three small effects that keep a panel in motion. Each runs from its start until it is destroyed, even while it is
// disabled.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Fennic::Solvane::SubQuest {

/// Makes objects swap places. At each interval, every object moves to the place of another one, in a new random order.
class UIDotShuffle final : public Host::Component {
    HOST_TYPE(UIDotShuffle, Host::Component, HOST_FIELD(m_objectList), HOST_FIELD(m_interval))

protected:
    void OnStarted() override;

private:
    void Shuffle();

    std::vector<Host::Ref<Host::SceneObject>> m_objectList;  // the objects, which must all have the same parent
    float m_interval = 0;                                    // seconds
    std::vector<int> m_indices;
};

/// Mirrors its object at each interval, at random along x or along y.
class UIRandomFlip final : public Host::Component {
    HOST_TYPE(UIRandomFlip, Host::Component, HOST_FIELD(m_interval))

protected:
    void OnStarted() override;

private:
    void Flip();

    float m_interval = 0;  // seconds
};

/// Spins its object about its own z axis.
class UIRotate final : public Host::Component {
    HOST_TYPE(UIRotate, Host::Component, HOST_FIELD(m_rotateSpeed))

protected:
    void OnStarted() override;

private:
    float m_rotateSpeed = 0;  // degrees a second
};

}  // namespace Fennic::Solvane::SubQuest
