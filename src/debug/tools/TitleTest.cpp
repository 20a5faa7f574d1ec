/*
 * Opens a title once the game and sound managers are ready, and leaves it for a game or a scene.
 * `Initialize` creates the fade element and then sets `m_isOpen`; each way out clears that flag
 * before it runs `LeaveAsync`, which fades the same element back to black. Buttons only choose
 * which way out to call.
 */
#include "debug/tools/TitleTest.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "host/panel/TextVisual.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"
#include "sound/library/SoundManager.h"
#include "sound/placed/FNSRegion.h"

namespace Fennic::Solvane {

using Platform::VRPlatformManager;
using Platform::VRDefine::LaserVisibleState;
using Velin::VelinManager;

// ---- The title ----

Host::Task<> TitleTest::Initialize() {
    constexpr int FadePriority = 15;
    constexpr float FadeInSeconds = 0.5f;

    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    co_await FNSound::SoundManager::UntilInitializedAsync();
    // Ends the task if the component was destroyed during the waits, before it starts music or
    // reserves the laser.
    Lifetime().ThrowIfCancelled();

    // Must be read before the first call of `Music`, which chooses by it. The stored value lets
    // `LeaveAsync` stop the same piece that was started.
    m_isChapterOneCleared = VelinManager::States()->GetGlobalSwitch(m_chapterOneClearFlagId);
    Music()->PlaySound();

    m_fadeElement = VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(FadePriority, ColorDefine::Black);
    VRPlatformManager::Trackers()->ReserveLaserVisibleState(LaserVisibleState::AlwaysShow, this);
    VRPlatformManager::Instance()->MyTransform()->SetPosition(m_cameraLocator->Position());
    VRPlatformManager::Instance()->Recenter();
    // Set before the fade-in, so a button already works during it, but after the element exists
    // that `LeaveAsync` needs.
    m_isOpen = true;
    co_await m_fadeElement->TweenAsync(ColorDefine::TransparentBlack, FadeInSeconds);
}

void TitleTest::OnDestroyed() {
    // Null if the title is destroyed before `Initialize` came as far as the fade.
    if (m_fadeElement) {
        m_fadeElement->StopTween();  // the stack hands the element out again
        m_fadeElement->RequestSleep();
    }
}

const Host::Ref<FNSound::FNSRegion>& TitleTest::Music() const {
    return m_isChapterOneCleared ? m_playTitleBGMAfterFirstEnding : m_playTitleBGM;
}

void TitleTest::StartNewGame() {
    StartVelinGame(GameLoadType::NewGame).Forget();
}

void TitleTest::StartLoadGame() {
    StartVelinGame(GameLoadType::LoadFile).Forget();
}

void TitleTest::OpenNextScene(const std::string& nextScene) {
    StartDemoScene(nextScene).Forget();
}

Host::Task<> TitleTest::StartVelinGame(GameLoadType loadType) {
    // Tests and clears the flag before the first wait, so a second press during the fade finds it
    // false.
    if (std::exchange(m_isOpen, false)) {
        co_await LeaveAsync();
        VelinManager::Instance()->StartVelinGame({.Type = loadType, .Index = 0});
    }
}

// Takes the name by value, because the task goes on after the caller's string may be gone.
Host::Task<> TitleTest::StartDemoScene(std::string nextScene) {
    if (std::exchange(m_isOpen, false)) {
        VRPlatformManager::Trackers()->ReserveLaserVisibleState(LaserVisibleState::ForceDisabled, this);
        co_await LeaveAsync();
        co_await VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(nextScene, {});
    }
}

Host::Task<> TitleTest::LeaveAsync() {
    Music()->StopSound();
    co_await m_fadeElement->TweenAsync(ColorDefine::Black, m_fadeDuration, {.token = Lifetime()});
    // Throws through to the caller, so a title destroyed during the fade starts neither a game nor
    // a scene.
    Lifetime().ThrowIfCancelled();
    VRPlatformManager::Trackers()->DisposeLaserVisibleState(this);
}

// ---- A button ----

void TitleButton::OnStarted() {
    if (m_mode == PlayMode::NewGame && VelinManager::States()->IsAutoSaveAvailable()) {
        m_mode = PlayMode::Continue;
    }
    m_textComponent->SetText(Host::EnumText(m_mode));
}

void TitleButton::ScaleTo(float scale) {
    // Without this, a pointer that leaves during the growth would have two tweens writing the same
    // scale.
    m_scaling.Kill();
    m_scaling = Host::TweenScale(Place(), glm::vec3(scale), m_animationDuration);
}

void TitleButton::OnSelected() {
    switch (m_mode) {
        case PlayMode::NewGame:
            return m_title->StartNewGame();
        case PlayMode::Continue:
            return m_title->StartLoadGame();
        case PlayMode::PlayScene:
            return m_title->OpenNextScene(m_nextScene);
    }
}

}  // namespace Fennic::Solvane
