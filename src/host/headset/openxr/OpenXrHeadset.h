// A real headset, driven by the computer's OpenXR runtime. The window's device owns it, and starts it in two steps:
//
//     auto headset = OpenXrHeadset::Find(title);      // before the window is created, which must then use X11
//     if (headset && headset->Start()) { ... }        // once the window's OpenGL context is current
//
// From then on it supplies `Headset` with data, limits the frame rate and sets the application's focus. If the runtime
// asks the program to exit, it ends the program after the frame; if the runtime fails, also with a message.
//
// This is the only header of its folder for use by other folders.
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
    /// Connects to the headset. Returns null and logs one line if there is no runtime or no headset.
    static std::unique_ptr<OpenXrHeadset> Find(const std::string& programName);

    explicit OpenXrHeadset(std::unique_ptr<OpenXr::Instance> instance);
    ~OpenXrHeadset() override;

    /// Opens the session. If that fails, logs one line and returns false; then no other function may be called.
    bool Start();

    // ---- The picture ----

    /// The size of each eye's picture, in pixels.
    glm::ivec2 EyeSize() const;

    /// Returns the eyes that need a picture in this frame: both, or none.
    std::span<const EyeView> Eyes() const;

    /// Copies the picture in an OpenGL framebuffer to the next eye that has none yet.
    void Submit(unsigned framebuffer);

    // ---- Called by `Headset` ----

    void Vibrate(const Vibration& vibration, double seconds) override;

    /// Asks the runtime to end the session, as OpenXR has no such dialog.
    void ShowQuitDialog() override;
    std::optional<double> WaitForFrame() override;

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
    bool m_hasWaited = false;  // for the next frame
    Subscription m_ending;
};

}  // namespace Host
