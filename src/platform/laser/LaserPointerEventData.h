// The data of a pointer event when the pointer is a laser:
//
//     if (const auto* const laser = LaserPointerEventDataExtension::GetLaserController(record)) { ... }
#pragma once

#include "host/pointer/PointerRecord.h"

namespace Fennic::Platform {

class LaserController;

class LaserPointerEventData final : public Host::PointerRecord {
public:
    Host::Ref<Platform::LaserController> LaserController;

    /// The point that the laser hits, and the one where the trigger was last pressed; in metres along the axes of the
    /// panel, or of an object without one, and from its origin.
    glm::vec3 Dim3Position{0};
    glm::vec3 Dim3PressPosition{0};

    /// What the laser hit in the frame before, and the frame of the last press.
    Host::PointerHit previousHit;
    std::int64_t pressFrame = 0;

    /// Returns several lines for debug screens.
    std::string ToString() const;
};

namespace LaserPointerEventDataExtension {

/// Whether the event comes from a laser.
bool IsLaserPointer(const Host::Ref<Host::PointerRecord>& pointerEventData);

/// Returns the event as that of a laser, or empty for other pointers.
Host::Ref<LaserPointerEventData> TryConvertLaserEventData(const Host::Ref<Host::PointerRecord>& pointerEventData);

/// Returns the laser. The event must come from one.
Host::Ref<LaserController> GetLaserController(const Host::Ref<Host::PointerRecord>& pointerEventData);

}  // namespace LaserPointerEventDataExtension

}  // namespace Fennic::Platform
