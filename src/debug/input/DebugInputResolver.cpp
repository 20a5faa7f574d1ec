/*
 * Connects the keys of `VelinDebugInput` with their effects, most of which are functions of
 * `VelinDebugProcessor`. `OnStarted` creates and enables the actions before `RouteKeys` subscribes
 * to them, and `OnDestroyed` disables them again. Apart from the keys, a task started at the same
 * time places the hands for play without a headset.
 */
#include "debug/input/DebugInputResolver.h"

#include "debug/input/VelinDebugInput.h"
#include "debug/input/VelinDebugProcessor.h"
#include "debug/menu/DebugScreenManager.h"
#include "engine/core/hub/VelinManager.h"
#include "host/frame/Waits.h"
#include "host/headset/Headset.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin::VelinDebug {
namespace {

using Platform::VRDefine::HandType;

void ToggleScreen() {
    if (DebugScreenManager::HasInstance()) {
        DebugScreenManager::Instance()->ToggleMenuActive();
    }
}

void PlaceHand(HandType hand, const glm::vec3& localPosition) {
    const auto trackers = Host::SceneObject::FindAll<Platform::HandTracker>();
    // Takes the first tracker of that hand; if there is none, nothing is moved.
    const auto found = std::ranges::find(trackers, hand, [](const auto& tracker) { return tracker->HandType(); });
    if (found != trackers.end()) {
        (*found)->Place()->SetLocalPosition(localPosition);
    }
}

}  // namespace

// Both are defined here because the header only declares `VelinDebugInput`, and `std::unique_ptr`
// needs the complete class to delete it.
DebugInputResolver::DebugInputResolver() = default;
DebugInputResolver::~DebugInputResolver() = default;

void DebugInputResolver::OnStarted() {
    m_inputActions = std::make_unique<VelinDebugInput>();
    m_inputActions->Asset().Enable();
    m_inputActions->Asset().SetBindingMask("Keyboard&Mouse");
    RouteKeys();
    PlaceDesktopHandsAsync().Forget();
}

// Disabling cancels what is held, so a fast-forward ends with the resolver.
void DebugInputResolver::OnDestroyed() {
    // The actions do not exist yet if the resolver is destroyed before it has started.
    if (m_inputActions) {
        m_inputActions->Asset().Disable();
    }
}

void DebugInputResolver::RouteKeys() {
    using namespace VelinDebugProcessor;
    const auto route = [this](const Host::Observable<Host::ActionEvent>& phase, std::function<void()> effect) {
        // The condition is tested at each event, not when subscribing, so keys can be routed
        // before the engine is ready. The subscription is tied to the resolver.
        phase.Where(VelinManager::IsExistAndInitialized).Subscribe(std::move(effect)).AddTo(this);
    };

    const auto& main = m_inputActions->DebugMain;
    route(main.DebugScreen->PerformedAsObservable(), ToggleScreen);
    route(main.ForceTitle->PerformedAsObservable(), [] { VelinManager::Instance()->ForceTitle(); });
    route(main.Recenter->PerformedAsObservable(), [] { Platform::VRPlatformManager::Instance()->Recenter(); });

    const auto& sequence = m_inputActions->DebugSequence;
    route(sequence.SkipOneWait->PerformedAsObservable(), PerformSkipOneWait);
    // Needs both phases: the start of the press switches fast-forward on, and its cancellation
    // switches it off.
    route(sequence.FastForward->StartedAsObservable(), [] { PerformSequenceFastForward(true); });
    route(sequence.FastForward->CancelledAsObservable(), [] { PerformSequenceFastForward(false); });
    route(sequence.HardSkip->PerformedAsObservable(), PerformSequenceHardSkip);

    // The digit is the action's position in the map, so `Select0` must come first in the sheet.
    // Each lambda copies its digit, as the counter moves on.
    for (int digit = 0; const auto& select : m_inputActions->DebugInteraction.Get().Actions()) {
        route(select->PerformedAsObservable(), [digit] { ForceEndInteractions(digit); });
        ++digit;
    }
}

Host::Task<> DebugInputResolver::PlaceDesktopHandsAsync() {
    co_await Host::NextFrame(Lifetime());
    if (!Host::Headset::IsRunning()) {
        PlaceHand(HandType::Right, {0.2f, -0.1f, 0});
        PlaceHand(HandType::Left, {-0.2f, -0.1f, 0});
    }
}

}  // namespace Fennic::Velin::VelinDebug
