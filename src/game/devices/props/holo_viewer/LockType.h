// The reasons why a button of the holo viewer cannot be touched in the current frame.
#pragma once

#include "foundation/core/EnumExtension.h"

namespace Fennic::Solvane::SphereHoloViewer {

enum class LockType {
    None = 0,
    BackDisable = 1,      // the button is behind another one
    GrabDisable = 2,      // the sphere is being spun
    OpenedSubWindow = 4,  // the button's own window is open
    SequencePlaying = 8,  // a normal sequence plays
};

constexpr LockType operator|(LockType one, LockType other) {
    return static_cast<LockType>(std::to_underlying(one) | std::to_underlying(other));
}

constexpr LockType& operator|=(LockType& locks, LockType more) {
    return locks = locks | more;
}

namespace EnumExtension_LockType {
/// Whether every bit of `flag` is set in `target`.
constexpr bool HasFlagBitNonAlloc(LockType target, LockType flag) {
    return EnumExtension::HasFlagBit(target, flag);
}
}  // namespace EnumExtension_LockType

}  // namespace Fennic::Solvane::SphereHoloViewer
