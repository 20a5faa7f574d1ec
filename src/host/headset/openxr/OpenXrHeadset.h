// A real headset, driven by the computer's OpenXR runtime. The window's device owns it, and starts it in two steps:
//
//     auto headset = OpenXrHeadset::Find(title);      // before the window, which then has to be one of X11
//     if (headset && headset->Start()) { ... }        // once the window's OpenGL context is current
//
// From then on it feeds `Headset`, paces the frame loop and sets the application's focus. When the runtime asks to exit
// or fails, it ends the program after the frame.
//
// This is the only header of its folder that others include. The others do the work.
#pragma once

#include "host/headset/HeadsetDevice.h"
#include "host/picture/EyeView.h"

#include <memory>
#include <span>
#include <string>

namespace Host {

namespace OpenXr {
class Instance;
}

class OpenXrHeadset final : public HeadsetDevice {
public:
    /// Returns null, after one line in the log, when there is no runtime or no headset.
    static std::unique_ptr<OpenXrHeadset> Find(const std::string& programName);

    explicit OpenXrHeadset(std::unique_ptr<OpenXr::Instance> instance);
    ~OpenXrHeadset() override;

    /// Opens the session. Returns false, after one line in the log, when that fails; nothing else may be called then.
    bool Start();

    // ---- The picture ----

    /// The size of each eye's picture, in pixels.
    glm::ivec2 EyeSize() const;

    /// The eyes that want a picture in this frame: both, or none.
    std::span<const EyeView> Eyes() const;

    /// Hands the picture in an OpenGL framebuffer to the next eye that has none yet.
    void Submit(unsigned framebuffer);

    // ---- What `Headset` asks of it ----

    void Vibrate(const Vibration& vibration, double seconds) override;

    /// There is no such dialog: it asks the session to end.
    void ShowQuitDialog() override;
    bool IsPacingFrames() const override { return true; }

private:
    struct Parts;

    void Update() override;
    void FollowSession();
    void Track();
    void EndFrame();

    template <class Calls>
    void UnlessLost(Calls calls);

    std::unique_ptr<OpenXr::Instance> m_instance;
    std::unique_ptr<Parts> m_parts;
    bool m_isLost = false;
    Subscription m_ending;
};

}  // namespace Host
