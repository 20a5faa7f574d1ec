// The arrow of the mouse. The window does what stands here.
#pragma once

namespace Host {

class Cursor {
public:
    /// Locked, it stays where it is, and the mouse only tells its way.
    static bool IsLocked() { return s_isLocked; }
    static void SetIsLocked(bool isLocked) { s_isLocked = isLocked; }

    static bool IsVisible() { return s_isVisible; }
    static void SetIsVisible(bool isVisible) { s_isVisible = isVisible; }

private:
    static inline bool s_isLocked = false;
    static inline bool s_isVisible = true;
};

}  // namespace Host
