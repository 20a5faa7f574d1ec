// Two movements that several pieces of the probe log share: a panel that grows or shrinks, and an icon that gives way
// under the finger.
#pragma once

#include "foundation/animation/EaseFunction.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/tweens/Sequence.h"

#include <glm/vec3.hpp>

namespace Host {
class Transform;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

struct Growth {
    glm::vec3 fullScale{1};
    float seconds = 0;  // for the whole way; 0 jumps to the end
    EaseFunction::Types ease = EaseFunction::Types::Linear;
};

/// Scales `target` up to its full scale, or down to nothing, beginning at the share of the way that its scale shows.
/// Cancelled, it stops where it is.
Host::Task<> GrowAsync(Host::Ref<Host::Transform> target, bool isGrowing, Growth growth, Host::CancellationToken token);

/// Watches the finger for 50 ms, and returns how far it has moved along the icon's forward axis: a vector in the world,
/// at most `maxSink` metres long. It is zero without a finger.
Host::Task<glm::vec3> MeasureDipAsync(Host::Ref<Host::Transform> finger, Host::Ref<Host::Transform> icon, float maxSink,
                                      Host::CancellationToken token);

/// Moves the icon to `sunk`, and then springs on to `risen`. Both are points of the world as it stands at the call.
Host::Sequence Dip(const Host::Ref<Host::Transform>& icon, const glm::vec3& sunk, const glm::vec3& risen);

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
