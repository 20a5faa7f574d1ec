/*
 * Formats a laser's event data as text, and gets from a general pointer record to the laser behind
 * it through one conversion that the other helpers share.
 */
#include "platform/laser/LaserPointerEventData.h"

#include "host/objects/Identity.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace Fennic::Platform {

std::string LaserPointerEventData::ToString() const {
    // Two decimals are kept: 0.456 becomes 0.46.
    const auto pair = [](const glm::vec2& each) { return fmt::format("({:.2f}, {:.2f})", each.x, each.y); };
    const auto name = [](const Host::Ref<Host::SceneObject>& each) { return Host::Identity(each).ToText(); };
    return fmt::format(
        "<b>Position</b>: {}\n<b>delta</b>: {}\n<b>scrollDelta</b>: {}\n<b>pointerEnter</b>: {}\n"
        "<b>pointerPress</b>: {}\n<b>lastPointerPress</b>: {}\n<b>pointerDrag</b>: {}\n",
        pair(position), pair(delta), pair(scrollDelta), name(entered), name(PressObject()), name(LastPress()),
        name(dragObject));
}

bool LaserPointerEventDataExtension::IsLaserPointer(const Host::Ref<Host::PointerRecord>& pointerEventData) {
    return static_cast<bool>(TryConvertLaserEventData(pointerEventData));  // nothing derives from it
}

Host::Ref<LaserPointerEventData> LaserPointerEventDataExtension::TryConvertLaserEventData(
    const Host::Ref<Host::PointerRecord>& pointerEventData) {
    // The conversion looks at the record's actual type, so a record of another kind gives an empty
    // reference.
    return pointerEventData.As<LaserPointerEventData>();
}

Host::Ref<LaserController> LaserPointerEventDataExtension::GetLaserController(
    const Host::Ref<Host::PointerRecord>& pointerEventData) {
    // The converted record is used without a check, so callers have to know that it comes from a
    // laser, for instance from `IsLaserPointer`. The laser in it can itself be empty, which
    // `LaserInputModule::Process` tests after sending events.
    return TryConvertLaserEventData(pointerEventData)->LaserController;
}

}  // namespace Fennic::Platform
