/*
 * Reads the choice from environment variables: SDL_VIDEODRIVER wins unchanged, a headset with
 * DISPLAY set gets X11 alone, and both displays together give "wayland,x11".
 */
#include "host/device/WindowSystems.h"

#include <cstdlib>

namespace Host {

std::string WindowSystems(bool hasHeadset) {
    if (const char* const chosen = std::getenv("SDL_VIDEODRIVER")) {
        return chosen;
    }
    if (hasHeadset && std::getenv("DISPLAY")) {
        return "x11";
    }
    std::string systems = std::getenv("WAYLAND_DISPLAY") ? "wayland" : "";
    if (std::getenv("DISPLAY")) {
        systems += systems.empty() ? "x11" : ",x11";
    }
    return systems;
}

}  // namespace Host
