// Fades the screen out before the room hands over to another scene. Fades it in by itself when that scene is ready, or
// when the story begins its next node. The project has one instance, which outlives the room:
//
//     co_await m_fadeProxy->FadeOutAsync(MemoryRoomFadeProxy::FadeSourceType::Continue, 1, token);
//     VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::Continue});
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MemoryRoom {

class MemoryRoomFadeProxy final : public Host::Component {
    HOST_TYPE(MemoryRoomFadeProxy, Host::Component)

public:
    /// Why the screen is covered. `Continue` fades through black, the others through white.
    HOST_INNER_ENUM(FadeSourceType, Continue, Dezuzad, PocketWatchOutBound, PocketWatchInBound)

    /// Fades the screen out within `fadeDuration` seconds, and ends when it is covered. The fade-in that follows takes
    /// the same time.
    Host::Task<> FadeOutAsync(FadeSourceType fadeSourceType, float fadeDuration, Host::CancellationToken token = {});

    /// Waits until the engine is no longer busy and for half a second more, then fades the screen in. A new fade-out
    /// cancels the wait.
    Host::Task<> FadeInAsync(float fadeDuration, Host::CancellationToken token = {});

    /// Fades the screen in if this proxy has faded it out. Call it if the scene change that was to follow has failed.
    void LiftFade();

protected:
    void OnStarted() override;

private:
    void FollowArrivals();

    bool m_isUsedFadeProxy = false;  // from a fade-out to the start of its fade-in
    FadeSourceType m_fadeSourceType = FadeSourceType::Continue;
    float m_fadeDuration = 0;
    Host::RunSlot m_fading;
};

}  // namespace Fennic::Solvane::MemoryRoom
