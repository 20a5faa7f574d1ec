// What receivers of pointer events get when the pointer is a laser:
//
//     if (const auto* const laser = LaserPointerEventDataExtension::GetLaserController(record)) { ... }
#pragma once

#include "host/pointer/PointerRecord.h"

namespace Fennic::Platform {

class LaserController;

class LaserPointerEventData final : public Host::PointerRecord {
public:
    Host::Ref<Platform::LaserController> LaserController;

    /// Where it points, in metres along the axes of the surface that it points at; and where it was pressed last.
    glm::vec3 Dim3Position{0};
    glm::vec3 Dim3PressPosition{0};

    /// Several lines, for debug screens.
    std::string ToString() const;
};

namespace LaserPointerEventDataExtension {

/// Is it exactly the record of a laser?
bool IsLaserPointer(const Host::Ref<Host::PointerRecord>& pointerEventData);

/// Empty for other records.
Host::Ref<LaserPointerEventData> TryConvertLaserEventData(const Host::Ref<Host::PointerRecord>& pointerEventData);

/// For records of lasers only.
Host::Ref<LaserController> GetLaserController(const Host::Ref<Host::PointerRecord>& pointerEventData);

}  // namespace LaserPointerEventDataExtension

}  // namespace Fennic::Platform
