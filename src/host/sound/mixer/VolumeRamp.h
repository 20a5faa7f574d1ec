// Applies a volume that changes linearly over a block of samples, so that volume changes do not click.
#pragma once

namespace Host {

/// The volume at the beginning and at the end of a block.
struct VolumeRamp {
    float from = 1;
    float to = 1;

    bool IsSilent() const { return from == 0 && to == 0; }

    /// Returns the ramp between two frames of a block with `count` frames.
    VolumeRamp Part(int begin, int end, int count) const {
        const float step = (to - from) / static_cast<float>(count);
        return {from + step * static_cast<float>(begin), from + step * static_cast<float>(end)};
    }
    VolumeRamp operator*(VolumeRamp other) const { return {from * other.from, to * other.to}; }
    VolumeRamp operator*(float factor) const { return {from * factor, to * factor}; }
};

inline void AddRamped(float* target, const float* source, int count, VolumeRamp volume) {
    if (volume.from == volume.to) {
        for (int i = 0; i < count; ++i) {
            target[i] += source[i] * volume.to;
        }
        return;
    }
    const float step = (volume.to - volume.from) / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        target[i] += source[i] * (volume.from + step * static_cast<float>(i + 1));
    }
}

inline void ScaleRamped(float* samples, int count, VolumeRamp volume) {
    const float step = (volume.to - volume.from) / static_cast<float>(count);
    if (volume.from != 1 || step != 0) {
        for (int i = 0; i < count; ++i) {
            samples[i] *= volume.from + step * static_cast<float>(i + 1);
        }
    }
}

}  // namespace Host
