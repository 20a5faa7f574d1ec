// The two ways in which poses come together: side by side, and one upon the other.
#pragma once

#include "host/animation/PuppetPose.h"
#include "host/base/Scratch.h"

#include <algorithm>

namespace Host {

/// Mixes the sources with a weight above 0 over what is in `pose`, their weights divided by the sum. `show(i, pose)`
/// writes source `i` over what lies below. Without any, the pose stays as it is.
template <class Weight, class Show>
void MixSources(PuppetPose& pose, std::size_t count, Weight&& weight, Show&& show) {
    std::size_t used = 0;
    std::size_t last = 0;
    for (std::size_t i = 0; i < count; ++i) {
        if (weight(i) > 0) {
            ++used;
            last = i;
        }
    }
    if (used == 1) {
        show(last, pose);
    }
    if (used <= 1) {
        return;
    }
    const Scratch<PuppetPose> below(pose);
    float sum = 0;
    for (std::size_t i = 0; i < count; ++i) {
        if (weight(i) <= 0) {
            continue;
        }
        sum += weight(i);
        Scratch<PuppetPose> source(below);
        show(i, source);
        Mix(pose, source, weight(i) / sum);
    }
}

/// Lays a source over what is in `pose`: in its place, or adding what it changes. `show(pose, kind)` writes the source.
template <class Show>
void LayOver(PuppetPose& pose, PoseKind kind, float weight, bool isAdditive, const PoseMask* mask, Show&& show) {
    if (weight <= 0) {
        return;
    }
    weight = std::min(weight, 1.0f);
    if (isAdditive) {
        Scratch<PuppetPose> change;
        SetToNoChange(change, pose);
        show(change, PoseKind::Changes);
        Add(pose, change, weight, mask);
    } else if (weight < 1 || mask) {
        Scratch<PuppetPose> above(pose);
        show(above, kind);
        Mix(pose, above, weight, mask);
    } else {
        show(pose, kind);
    }
}

}  // namespace Host
