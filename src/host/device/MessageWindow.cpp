#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/device/Devices.h"
#include "host/device/WindowSystems.h"
#include "host/frame/Finally.h"
#include "host/panel/TextImage.h"

#include <SDL.h>

namespace Host {
namespace {

/// Shows an image, whose lowest row comes first.
void Show(SDL_Window* window, Image& image) {
    constexpr int BitsPerPixel = 32;
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), image.width, image.height, BitsPerPixel,
                                           image.width * static_cast<int>(sizeof(image.pixels[0])),
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    SDL_Surface* const shown = SDL_GetWindowSurface(window);
    if (drawn && shown) {
        for (int row = 0; row < image.height; ++row) {
            const SDL_Rect from{0, image.height - 1 - row, image.width, 1};
            SDL_Rect to{0, row, image.width, 1};
            SDL_BlitSurface(drawn.get(), &from, shown, &to);
        }
        SDL_UpdateWindowSurface(window);
    }
}

/// Returns once the player has closed the window, or has pressed anything. What he has pressed in the game does not
/// count.
void WaitForPlayer(SDL_Window* window, Image& image) {
    constexpr Uint32 MillisecondsOfGame = 1000;
    const Uint32 begun = SDL_GetTicks();
    SDL_Event event;
    while (SDL_WaitEvent(&event)) {
        const bool isPress = event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONDOWN;
        if (event.type == SDL_QUIT || (isPress && SDL_GetTicks() - begun > MillisecondsOfGame)) {
            return;
        }
        if (event.type == SDL_WINDOWEVENT) {
            Show(window, image);
        }
    }
}

}  // namespace

// It draws the text itself: SDL's own message needs fonts or programs that many computers lack. It also does without
// the graphics driver, which may be what has failed, except on Wayland, where SDL has no other way to fill a window.
void ShowMessage(const std::string& title, const std::string& text) {
    const std::string systems = WindowSystems();
    SDL_SetHint(SDL_HINT_VIDEODRIVER, systems.c_str());
    if (systems.empty() || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        return;
    }
    const Finally closed([] { SDL_QuitSubSystem(SDL_INIT_VIDEO); });
    const bool needsDriver = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, needsDriver ? "1" : "0");
    try {
        Image image = DrawTextImage(text, {});
        constexpr auto Anywhere = SDL_WINDOWPOS_CENTERED;
        const std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window(
            SDL_CreateWindow(title.c_str(), Anywhere, Anywhere, image.width, image.height, 0), SDL_DestroyWindow);
        if (window && SDL_GetWindowSurface(window.get())) {
            WaitForPlayer(window.get(), image);
        }
    } catch (const Exception& failure) {
        Log::Warning(failure.Message());
    }
}

}  // namespace Host
