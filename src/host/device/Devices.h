// Opens the device that draws a world: into a window, into a headset, or into memory. Begin here; all other headers of
// this folder belong to the OpenGL implementation.
#pragma once

#include "host/services/TextRef.h"

#include <glm/vec2.hpp>

#include <memory>
#include <string>

namespace Host {

class DrawDevice;

enum class PictureDevice {
    None,    // draws nothing; everything else runs
    Memory,  // draws into memory and needs no display
    Window,
};

struct PictureOptions {
    PictureDevice device = PictureDevice::None;
    glm::ivec2 size{1280, 720};  // in pixels
    std::string title = "Solvane";
    bool wantsHeadset = false;   // whether to use a headset if there is one; the window then shows its right eye
    TextRef textWhileNotWorn{};  // what the window says while nobody wears that headset
};

/// Shows a message in a window of its own until the player closes it. Needs no world. Does nothing without a display.
void ShowMessage(const std::string& title, const std::string& text);

/// Opens a device. Returns null for `None`. Throws `InvalidOperationException` with the cause if it cannot be opened.
std::unique_ptr<DrawDevice> OpenDevice(const PictureOptions& options);

}  // namespace Host
