// The state of the mouse cursor. The window applies it.
#pragma once

namespace Host {

class Cursor {
public:
    /// Whether the cursor is locked in place. The mouse then reports only its movement.
    static bool IsLocked() { return s_isLocked; }
    static void SetIsLocked(bool isLocked) { s_isLocked = isLocked; }

    static bool IsVisible() { return s_isVisible; }
    static void SetIsVisible(bool isVisible) { s_isVisible = isVisible; }

private:
    static inline bool s_isLocked = false;
    static inline bool s_isVisible = true;
};

}  // namespace Host
