// A panel of named bit flags, which a pause mechanism can fill with its reasons and read back as a mask. The game's own
// pause system does neither, so the list is empty in the game.
//
//     VDPauseSetting::Instance()->SetData({{"Menu", 2, true}, {"Fade", 16, false}});
//     const int reasons = VDPauseSetting::Instance()->GetEnabledFlags();      // 2, until a toggle is flipped
#pragma once

#include "host/objects/Component.h"

namespace Host {
class TextVisual;
class Toggle;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

class VDPauseSetting final : public Host::Component {
    HOST_TYPE(VDPauseSetting, Host::Component, HOST_FIELD(WindowPauseToggle), HOST_FIELD(ContentParent),
              HOST_FIELD(TogglePrefab))

public:
    struct Flag {
        std::string name;
        int bit = 0;  // a mask, such as 16
        bool isEnabled = false;
    };

    /// A flag with the toggle that shows it.
    struct DebugToggleSettingData {
        std::string Name;
        int Bit = 0;
        Host::Ref<Host::SceneObject> ToggleHolder;
        Host::Ref<Host::Toggle> Toggle;
        Host::Ref<Host::TextVisual> Text;
    };

    /// The first panel that was created. Once it is destroyed there is none, until the next one is created.
    static const Host::Ref<VDPauseSetting>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    /// The entries in order. All panels share them, and they outlive the one that made them.
    static const std::vector<DebugToggleSettingData>& Settings() { return m_settings; }

    bool WindowTogglePauseState() const;

    /// Replaces all entries. The toggles of the old ones are destroyed at the frame's end.
    void SetData(const std::vector<Flag>& settings);

    /// Returns the bits of all entries whose toggle is on, combined.
    int GetEnabledFlags() const;

protected:
    void OnCreated() override;

private:
    static inline Host::Ref<VDPauseSetting> m_instance;
    static std::vector<DebugToggleSettingData> m_settings;

    Host::Ref<Host::Toggle> WindowPauseToggle;
    Host::Ref<Host::SceneObject> ContentParent;
    Host::Ref<Host::SceneObject> TogglePrefab;  // with a toggle on its root, and a text there or below
};

}  // namespace Fennic::Velin::VelinDebug
