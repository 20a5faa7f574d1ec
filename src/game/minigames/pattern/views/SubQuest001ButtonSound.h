// The sounds of a button of the pattern game. They depend on its icon, so each icon can have a note of its own.
#pragma once

#include "game/minigames/pattern/IconCell.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

#include <algorithm>

namespace Fennic::Solvane::SubQuest {

class SubQuest001ButtonSound final : public Host::Component {
    HOST_TYPE(SubQuest001ButtonSound, Host::Component, HOST_FIELD(m_settings), HOST_FIELD(m_basicFlashEvent))

public:
    struct SoundSetting {
        HOST_TYPE(SoundSetting, void, HOST_FIELD(UV), HOST_FIELD(FlashEvent), HOST_FIELD(PushEvent))

        IconCell UV;
        Host::AuthoredEvent<> FlashEvent;  // the pattern shows this button
        Host::AuthoredEvent<> PushEvent;   // the player presses it
    };

    void CallPushEvent(const IconCell& uv) const { SettingOf(uv).PushEvent.Invoke(); }
    void CallFlashEvent(const IconCell& uv) const { SettingOf(uv).FlashEvent.Invoke(); }

private:
    const SoundSetting& SettingOf(const IconCell& uv) const {
        const auto found = std::ranges::find(m_settings, uv, &SoundSetting::UV);
        return found != m_settings.end() ? *found : m_basicFlashEvent;
    }

    std::vector<SoundSetting> m_settings;
    SoundSetting m_basicFlashEvent;  // the events for all icons that are not listed
};

}  // namespace Fennic::Solvane::SubQuest
