// The two ways to combine poses: blending several by weight, and laying one over another.
#pragma once

#include "host/animation/PuppetPose.h"
#include "host/base/Scratch.h"

#include <algorithm>

namespace Host {

/// Blends the sources whose weight is above 0 into `pose`; the weights are divided by their sum. `show(i, pose)` writes
/// source `i` over what the pose already holds. If no source has a weight, the pose stays as it is.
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

/// Applies a source over what `pose` holds: it replaces the values, or adds its changes if `isAdditive`. The weight is
/// limited to 1. `show(pose, kind)` writes the source.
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
