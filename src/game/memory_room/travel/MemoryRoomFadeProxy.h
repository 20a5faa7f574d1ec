// Covers the screen before the room hands over to another scene, and uncovers it by itself when that scene is ready or
// the story begins its next node. The project has one, so it outlives the room:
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

    /// Ends when the screen is covered. `fadeDuration` is in seconds, and also counts for the way back.
    Host::Task<> FadeOutAsync(FadeSourceType fadeSourceType, float fadeDuration, Host::CancellationToken token = {});

    /// Uncovers the screen half a second after the engine has stopped being busy. A new fade-out cancels that wait.
    Host::Task<> FadeInAsync(float fadeDuration, Host::CancellationToken token = {});

    /// Starts the fade-in if this proxy has covered the screen. Call it when the move that was to follow has failed.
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
