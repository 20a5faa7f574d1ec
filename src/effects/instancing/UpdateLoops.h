// Calls a function at the moments of a frame at which flocks and particles start their jobs. No component hook runs at
// these moments:
//
//     m_scheduling = BoidUpdateLoop::RegisterPreUpdate([this] { Schedule(); });
//
// The function is called in every frame until its subscription ends.
#pragma once

#include "host/frame/FrameLoop.h"

namespace Fennic {

class BoidUpdateLoop {
public:
    /// Early in the frame, after the input devices were read. Jobs can run until the late hooks of the same frame.
    static Host::Subscription RegisterPreUpdate(std::move_only_function<void()> function) {
        return Host::FrameLoop::Running().Add(Host::FrameSlot::EarlyJobs, std::move(function));
    }

    /// Just before the picture is drawn. Jobs can run until the late hooks of the next frame.
    static Host::Subscription RegisterAfterSkinning(std::move_only_function<void()> function) {
        return Host::FrameLoop::Running().AddAfter(Host::FrameSlot::Skinning, std::move(function));
    }
};

class ParticleEmittorUpdateLoop {
public:
    /// Particles start at the same moment as the early flocks.
    static Host::Subscription Register(std::move_only_function<void()> function) {
        return BoidUpdateLoop::RegisterPreUpdate(std::move(function));
    }
};

}  // namespace Fennic
