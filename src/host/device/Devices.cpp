/*
 * Turns the device named in the options into an opened one; the device in memory gets only the
 * size.
 */
#include "host/device/Devices.h"

#include "host/base/Errors.h"
#include "host/device/MemoryDevice.h"
#include "host/device/WindowDevice.h"

namespace Host {

std::unique_ptr<DrawDevice> OpenDevice(const PictureOptions& options) {
    switch (options.device) {
        case PictureDevice::None:
            return nullptr;
        case PictureDevice::Memory:
            return OpenMemoryDevice(options.size);
        case PictureDevice::Window:
            return OpenWindowDevice(options);
    }
    // Reached when the number matches no enumerator, for example after a cast.
    throw ArgumentOutOfRangeException("device", static_cast<int>(options.device));
}

}  // namespace Host
