#include "host/device/Devices.h"

#include "host/base/Errors.h"
#include "host/device/MemoryDevice.h"
#include "host/device/WindowDevice.h"

#include <SDL.h>

namespace Host {
namespace {

/// Breaks lines between words, so that they have no more than `columns` bytes. SDL's own window does not.
std::string WithShortLines(std::string text, std::size_t columns) {
    for (std::size_t begin = 0; text.size() - begin > columns;) {
        std::size_t gap = text.find_last_of(" \n", begin + columns);
        if (gap == std::string::npos || gap < begin) {
            gap = text.find_first_of(" \n", begin + columns);
        }
        if (gap == std::string::npos) {
            break;
        }
        text[gap] = '\n';
        begin = gap + 1;
    }
    return text;
}

}  // namespace

void ShowMessage(const std::string& title, const std::string& text) {
    constexpr std::size_t Columns = 80;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), WithShortLines(text, Columns).c_str(), nullptr);
}

std::unique_ptr<DrawDevice> OpenDevice(const PictureOptions& options) {
    switch (options.device) {
        case PictureDevice::None:
            return nullptr;
        case PictureDevice::Memory:
            return OpenMemoryDevice(options.size);
        case PictureDevice::Window:
            return OpenWindowDevice(options.title, options.size, options.wantsHeadset);
    }
    throw ArgumentOutOfRangeException("device", static_cast<int>(options.device));
}

}  // namespace Host
