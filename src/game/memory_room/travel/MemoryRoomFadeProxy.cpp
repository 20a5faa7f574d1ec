/*
 * Covers the screen for a scene change and uncovers it again when the new scene or story node
 * arrives. A fade-out notes its colour and duration and marks the cover as its own; both arrival
 * events lead to `LiftFade`, which acts only on that mark. Arrivals without such a fade-out
 * therefore leave the screen alone.
 */
#include "game/memory_room/travel/MemoryRoomFadeProxy.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StorylineController.h"
#include "foundation/data/ColorDefine.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

using Velin::VelinManager;

constexpr float SecondsBeforeFadeIn = 0.5f;

Host::Color ColorOf(MemoryRoomFadeProxy::FadeSourceType source) {
    return source == MemoryRoomFadeProxy::FadeSourceType::Continue ? ColorDefine::Black : ColorDefine::White;
}

}  // namespace

void MemoryRoomFadeProxy::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowArrivals(); }).AddTo(this);
}

void MemoryRoomFadeProxy::FollowArrivals() {
    VelinManager::Scenes()->OnSceneAfterLoadedAsObservable().Subscribe([this] { LiftFade(); }).AddTo(this);
    VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe([this] { LiftFade(); }).AddTo(this);
}

Host::Task<> MemoryRoomFadeProxy::FadeOutAsync(FadeSourceType fadeSourceType, float fadeDuration,
                                               Host::CancellationToken token) {
    // Stops a fade-in that is still waiting, which could otherwise uncover the screen during this
    // fade-out.
    m_fading.Cancel();
    m_fadeSourceType = fadeSourceType;
    m_fadeDuration = fadeDuration;
    m_isUsedFadeProxy = true;
    return VelinManager::Screen()->FadeAutoFadeBlinkAsync(ColorOf(fadeSourceType), fadeDuration, std::move(token));
}

Host::Task<> MemoryRoomFadeProxy::FadeInAsync(float fadeDuration, Host::CancellationToken token) {
    // Cleared before the first wait, so that a second arrival in the meantime does not start
    // another fade-in.
    m_isUsedFadeProxy = false;
    const auto run = m_fading.Start(token);
    co_await Host::WaitWhile([] { return VelinManager::Busy()->IsAnyBusy(); }, run.Token());
    co_await Host::Delay(SecondsBeforeFadeIn, run.Token());
    // Keeps the colour of the fade-out and changes only its alpha, so a white cover stays white
    // while it thins. It takes the caller's token, not that of the run: a new fade-out cancels the
    // waits above, but not this step through the run.
    co_await VelinManager::Screen()->FadeAutoFadeBlinkAsync(ColorOf(m_fadeSourceType).WithAlpha(0), fadeDuration,
                                                            token);
}

void MemoryRoomFadeProxy::LiftFade() {
    if (m_isUsedFadeProxy) {
        FadeInAsync(m_fadeDuration, Lifetime()).Forget();
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
