/*
 * Runs the set-up between two sequences as one chain of awaited steps under a single cancellation
 * token. The outer step owns the hold on the player and starts the second sequence; the inner one
 * waits, shows the message, runs the option menu and saves. An exception in any step skips the
 * rest, including the second sequence.
 */
#include "game/boot/first_run/LightPathEntryPoint.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/PlayerViewAdjuster.h"
#include "engine/player/locomotion/HoldPlayer.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "foundation/data/ColorDefine.h"
#include "game/boot/first_run/PreTitleMenuController.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "host/base/Log.h"
#include "host/frame/Waits.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::LightPath {

using Velin::VelinManager;

Host::Task<> LightPathEntryPoint::RunAsync(Host::CancellationToken token) {
    {
        // The block ends the hold before the second sequence plays, and also when the set-up
        // throws.
        const auto standing = Velin::HoldPlayer();
        co_await SetUpAsync(token);
    }
    m_secondSequenceScriptable->Play();
}

Host::Task<> LightPathEntryPoint::SetUpAsync(Host::CancellationToken token) {
    using namespace UI::Dialog;
    // Lives until the set-up returns, so his place follows him through the save and the last delay
    // too.
    const Host::Subscription keeping = Velin::PlayerViewAdjuster::KeepPlaceAtPlayer();
    co_await Host::WaitWhile([this] { return m_firstSequenceScriptable->IsProcessing(); }, token);
    co_await WaitForClearScreenAsync(token);
    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::TransparentBlack, m_fadeDuration, token);
    co_await DialogFacade::Instance()->OpenAsync(DialogType::Message, m_autoSaveMessageDuration,
                                                 m_autoSaveMessageLocalizedString, false, token);
    co_await OptionSelectionSequence(token);
    // The save takes no token, so cancellation cannot interrupt it from here; the delay after it
    // is given the token again.
    co_await m_configSaveController->SaveAsync();
    co_await Host::Delay(m_startDelayDuration, token);
}

Host::Task<> LightPathEntryPoint::WaitForClearScreenAsync(Host::CancellationToken token) {
    constexpr double SecondsToWarn = 10;
    // The timer only warns, and the wait goes on without limit. A screen that clears after 4
    // seconds ends the subscription first, and nothing is logged.
    const auto warning = Host::Timer(SecondsToWarn).Subscribe([] {
        Host::Log::Warning("The light path still waits for a clear screen. Its first sequence has to fade in.");
    });
    co_await Host::WaitWhile([] { return VelinManager::Screen()->HasAnyFade(); }, token);
}

Host::Task<> LightPathEntryPoint::OptionSelectionSequence(Host::CancellationToken token) {
    co_await m_preTitleMenuController->ShowOptionMenuAsync(token);
    co_await m_preTitleMenuController->WaitForOptionMenuNextButtonClicked(token);
    co_await m_preTitleMenuController->HideOptionMenuAsync(token);
}

}  // namespace Fennic::Solvane::LightPath
