/*
 * Keeps panel objects moving without any calls from outside. Each component subscribes to a timer
 * or to the frame updates when it starts, and ties that subscription to itself with `AddTo(this)`.
 */
#include "game/minigames/pattern/views/PanelEffects.h"

#include "foundation/math/Repeater.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::SubQuest {

void UIDotShuffle::OnStarted() {
    m_indices.resize(m_objectList.size());
    Algorithm::Iota(m_indices);
    Host::Timer(m_interval, m_interval).Subscribe([this] { Shuffle(); }).AddTo(this);
}

void UIDotShuffle::Shuffle() {
    Algorithm::Shuffle(m_indices);
    // Swapping along the shuffled order forms a single cycle. With the order 2, 0, 1, object 2
    // gets the place of 0, object 0 that of 1, and object 1 that of 2. So with two or more objects
    // none keeps its place; with fewer, the loop does not run.
    for (std::size_t i = 1; i < m_indices.size(); ++i) {
        Host::Transform& one = *m_objectList[m_indices[i - 1]]->Place();
        Host::Transform& next = *m_objectList[m_indices[i]]->Place();
        const glm::vec3 place = one.LocalPosition();
        one.SetLocalPosition(next.LocalPosition());
        next.SetLocalPosition(place);
    }
}

void UIRandomFlip::OnStarted() {
    Host::Timer(m_interval, m_interval).Subscribe([this] { Flip(); }).AddTo(this);
}

void UIRandomFlip::Flip() {
    glm::vec3 scale = Place()->LocalScale();
    scale[Host::Random::Int(0, 2)] *= -1;
    Place()->SetLocalScale(scale);
}

void UIRotate::OnStarted() {
    // Scaling by the frame time makes the speed independent of the frame rate: 90 degrees a second
    // turn 1.8 degrees in a frame of 0.02 seconds.
    Host::EveryUpdate()
        .Subscribe([this] { Place()->Turn({0, 0, m_rotateSpeed * Host::Clock::FrameTime()}); })
        .AddTo(this);
}

}  // namespace Fennic::Solvane::SubQuest
