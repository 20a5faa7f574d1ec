// The points of a frame at which waiting tasks continue, in order. Authored data stores the numbers.
#pragma once

namespace Host {

enum class FramePoint {
    Time = 0,
    TimeLast = 1,
    Early = 2,
    EarlyLast = 3,
    Fixed = 4,
    FixedLast = 5,
    PreUpdate = 6,
    PreUpdateLast = 7,
    Update = 8,
    UpdateLast = 9,
    PreLate = 10,
    PreLateLast = 11,
    Late = 12,
    LateLast = 13,
    End = 14,
    EndLast = 15,
};

}  // namespace Host
