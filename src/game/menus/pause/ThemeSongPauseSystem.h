// Lets a scenario command stop the player's grip, laser and walking while the theme song plays. His hands stay in
// sight. The permanent scene has one:
//
//     BaseThemeSongPauseSystem::Instance()->EnablePause();
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::ThemeSong {

class BaseThemeSongPauseSystem : public Host::Component {
    HOST_TYPE(BaseThemeSongPauseSystem, Host::Component)

public:
    /// The first one that was created. Empty when there is none.
    static const Host::Ref<BaseThemeSongPauseSystem>& Instance() { return s_instance; }

    virtual void EnablePause() = 0;
    virtual void DisablePause() = 0;

protected:
    void OnCreated() override;

private:
    static inline Host::Ref<BaseThemeSongPauseSystem> s_instance;
};

/// Sets and clears the pause reason `ThemeSong`. The end of the game clears it too, because that stops the sequence
/// which would have done so.
class ThemeSongPauseSystem final : public BaseThemeSongPauseSystem {
    HOST_TYPE(ThemeSongPauseSystem, BaseThemeSongPauseSystem)

public:
    void EnablePause() override;
    void DisablePause() override;

protected:
    void OnStarted() override;
};

}  // namespace Fennic::Solvane::ThemeSong
