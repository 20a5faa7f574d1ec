/*
 * Connects the examine controller's events to text windows, the power gauge and a sound. A change
 * of mode opens or closes the gauge, while a change of the remaining power only resizes its bar.
 * Mode and power are read from the examine controller at each event; only _isInExamine is
 * remembered here, to tell the first opening from later ones.
 */
#include "engine/player/examine/UIExamineController.h"

#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/DataExamineSkinSet.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/examine/UIExaminePowerBar.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/base/Math.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Velin {
namespace {

InteractionExamineController& Examine() {
    return *VelinManager::Interaction()->Examine();
}

}  // namespace

// ---- Text windows ----

void UIExamineTextController::InternalInitialize() {
    Neighbours::Enter<IExamineTextWindows>(this);
    Examine()
        .TextWindowRequestedAsObservable()
        .Subscribe([this](const InteractionExamineController::Text& data) { MakeNewWindow(*data); })
        .AddTo(this);
    Examine().TextWindowCloseRequestedAsObservable().Subscribe([this] { ClearWindows(); }).AddTo(this);
}

bool UIExamineTextController::IsWaitingForInput() const {
    return Examine().WaitingForTextInput();
}

void UIExamineTextController::MakeNewWindow(IReadOnlyParamTextDescriptions& data) {
    UITextWindow& window = *CreateWindow();
    window.SetInitialState();
    window.SetHeaderVisible(true);
    window.SetTextHeader(_headerString);
    window.SetTextBody(data.TextSub());
    window.SetTargetFadeTransform(nullptr);
    window.SkipBodyFade();
}

// ---- Gauge and sound ----

Host::Task<> UIExamineController::InitializeAsync() {
    if (_powerBar) {
        FollowExaminePower();
    }
    Examine().OnExaminablePointerEnterAsObservable().Subscribe([this] { PlaySelectSound(); }).AddTo(this);
    return _textController->InitializeAsync();
}

// The power also changes without a change of the mode, when a thing has no block of its own.
void UIExamineController::FollowExaminePower() {
    // Hidden before the subscriptions, so that the first focus finds a closed gauge and its
    // opening tween is not skipped.
    _powerBar->SetVisible(false);
    Examine().ModeChangedAsObservable().Subscribe([this] { OpenOrCloseGauge(); }).AddTo(this);
    // The present value is skipped because OpenOrCloseGauge sets the bar itself when the gauge
    // opens.
    Examine().ReactiveRemainingExamine().SkipCurrent().Subscribe([this] { ShowRemainingPower(); }).AddTo(this);
}

void UIExamineController::OpenOrCloseGauge() {
    if (!Examine().IsInFocus()) {
        // Losing focus while examining stays enabled keeps the flag, so the next focus opens the
        // gauge directly at the arm. Once examining is disabled, the flag is cleared and the next
        // opening starts before the eyes again.
        _isInExamine = _isInExamine && Examine().IsEnabled();
        _powerBar->PlayTweenClose();
        return;
    }
    // Reads the old flag and sets it in one step, so only the first focus takes the branch with
    // the initial move.
    if (std::exchange(_isInExamine, true)) {
        _powerBar->PlayTweenOpen();
    } else {
        _powerBar->PlayTweenOpenInitial();
    }
    ShowRemainingPower();
}

void UIExamineController::ShowRemainingPower() {
    const auto limit = static_cast<float>(Examine().ExaminePowerLimit());
    const auto remaining = static_cast<float>(Examine().RemainingExamine());
    // A limit below 1 gives an empty bar and avoids a division by zero. Otherwise 3 of 4 gives
    // 0.75, and more power than the limit still gives 1.
    _powerBar->SetSizeBar(limit < 1 ? 0 : Host::Clamp(remaining / limit, 0, 1));
}

void UIExamineController::PlaySelectSound() const {
    if (const auto effects = FNSound::SoundManager::SE(); effects && !_skinSet->NameSoundSelectObject.empty()) {
        effects->Play2D(_skinSet->NameSoundSelectObject);
    }
}

}  // namespace Fennic::Velin
