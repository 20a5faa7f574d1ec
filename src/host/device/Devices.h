// What can draw the pictures of a world.
#pragma once

#include <glm/vec2.hpp>

#include <memory>
#include <string>

namespace Host {

class DrawDevice;

enum class PictureDevice {
    None,    // nothing: everything runs but the drawing
    Memory,  // draws into memory and needs no display
    Window,
};

struct PictureOptions {
    PictureDevice device = PictureDevice::None;
    glm::ivec2 size{1280, 720};  // in pixels
    std::string title = "Solvane";
    bool wantsHeadset = false;  // a window asks for a real headset, and then mirrors its left eye
};

/// Null for `None`. Throws `InvalidOperationException` with the cause when there can be no such device.
std::unique_ptr<DrawDevice> OpenDevice(const PictureOptions& options);

}  // namespace Host
