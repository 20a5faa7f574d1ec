// How fast the player goes through the story, and what the sequence of the current node lets him do.
#include "engine/core/sequences/SequenceController.h"

#include "engine/core/contracts/IInfoMenu.h"
#include "engine/core/contracts/ITextMessageController.h"
#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/state/StorylineController.h"

namespace Fennic::Velin {

using UInput::ButtonType;
using UInput::TargetHandType;
using VelinEventHelper::TakeWhileVelin;
using VelinEventHelper::WhereViewInGameCompletely;

namespace {

constexpr float TIME_SKIP = 0.5f;  // seconds for which the skip button has to be held

// Both values can stand in one permission at once, since each has its own number. Taking back the
// one of a command leaves that of the story's sequence in place.
constexpr int PRIORITY_INT_DEFAULT = 1;   // the permission that the story's sequence gives
constexpr int PRIORITY_INT_SEQUENCE = 2;  // the permission that a command gives

}  // namespace

void SequenceController::OnVelinStart() {
    SubscribeGeneral();
    SubscribeMainProgress();
    SubscribeProcessSoftSkip();
}

// The permissions are disposed here for good, while UnsetAllOverrides only clears them for the
// next sequence.
void SequenceController::OnVelinClose() {
    m_subjectAwakeWait.Complete();
    for (Permission* const permission : Permissions()) {
        permission->Dispose();
    }
    m_storylineProcessor = nullptr;
}

void SequenceController::SubscribeGeneral() {
    // PlayStorylineSequenceAsync publishes this event just before it plays, so the defaults stand
    // before the first command of the sequence can override them.
    OnBeforeStorylineProcessAsObservable().Subscribe([this] { SetDefaults(); }).AddTo(this);
    // The value at the time of subscribing is skipped, since only a later change to "not allowed"
    // matters. Without this subscription, auto mode would run on in a sequence that has just
    // forbidden it.
    m_overrideAutoForwardAllowed.ReactiveValue()
        .SkipCurrent()
        .Where([](bool isAllowed) { return !isAllowed; })
        .Subscribe([this] { LeaveForwardMode(PlayerForwardType::Auto); })
        .AddTo(this);
    VelinManager::Storyline()
        ->OnAfterStorylineSceneAnyStatusAsObservable()
        .Subscribe([this] { UnsetAllOverrides(); })
        .AddTo(this);
}

void SequenceController::SubscribeMainProgress() {
    const auto clicks =
        VelinManager::Inputs()->ReleasedByEitherHandAsObservable({ButtonType::Trigger, ButtonType::Decide});
    WhereViewInGameCompletely(TakeWhileVelin(clicks))
        .Where([this] { return IsNormalPlaying() && !m_isNextButtonLocked; })
        .Subscribe([this] { OnNextButtonPressed(); })
        .AddTo(this);
    // The button that opens the box, which stays closed during a text. `Cancel` would be the same on a controller, but
    // with a mouse it is also the grip, which may hold a thing. While the info menu is open, the button does nothing:
    // the player does not see in which mode he is.
    const auto& button = VelinManager::Inputs()->ButtonStatus(TargetHandType::Right, ButtonType::OpenInGameMenu);
    WhereViewInGameCompletely(TakeWhileVelin(button.ActivatedAsObservable()))
        .Where([this] {
            // The menu is looked up anew at each press. If there is none, the press counts.
            const auto& infoMenu = Neighbours::Find<IInfoMenu>();
            return IsNormalPlaying() && !(infoMenu && infoMenu->IsOpen());
        })
        .Subscribe([this] { OnAutoModeChangeButton(); })
        .AddTo(this);
}

void SequenceController::SubscribeProcessSoftSkip() {
    const auto& inputs = VelinManager::Inputs();
    // Used for the long press and for a button still held when the next sequence begins.
    // PlayStorylineSequenceAsync goes back to Normal after a skipped sequence, so the mode has to
    // be set again for the new one.
    const auto begin = [this] { SetPlayerForwardMode(PlayerForwardType::FastForward); };
    const auto& button = inputs->ButtonStatus(ButtonType::SoftSkip);
    WhereViewInGameCompletely(
        TakeWhileVelin(inputs->ButtonShortOrLongAsObservable(TargetHandType::Any, ButtonType::SoftSkip, TIME_SKIP)))
        .Where([this](bool isLong) { return isLong && IsNormalPlaying(); })
        .Subscribe(begin)
        .AddTo(this);
    // The release is not bound to the view as the press is, or fast forward would stay on when the
    // button is let go while something covers the game. The check of the mode keeps a short tap,
    // which never began fast forward, from ending auto mode.
    TakeWhileVelin(button.DeactivatedAsObservable())
        .Where([this] { return IsNormalPlaying() && IsFastForward(); })
        .Subscribe([this] { SetPlayerForwardMode(PlayerForwardType::Normal); })
        .AddTo(this);
    // The button may still be held when the next sequence of the story begins.
    TakeWhileVelin(OnBeforeStorylineProcessAsObservable())
        .Where([&button] { return button.IsActive(); })
        .Subscribe(begin)
        .AddTo(this);
}

// ---- The player's buttons ----

void SequenceController::OnNextButtonPressed() {
    // In auto mode the press only brings the player back to normal. It returns here so that the
    // same press does not also confirm the text on the screen.
    if (IsAutoForward()) {
        SetPlayerForwardMode(PlayerForwardType::Normal);
        return;
    }
    // Message texts and examine texts are asked independently, so one press can release both. A
    // neighbour that is not there just means that there is nothing to release. While the message
    // prohibits input, CheckContinue of its windows is not even called.
    const auto& message = Neighbours::Find<ITextMessageController>();
    const auto& windows = Neighbours::Find<IScenarioTextWindows>();
    if (message && windows && !message->IsProhibitPlayerInput() && windows->CheckContinue()) {
        message->RequestReleaseWaitingForInput();
    }
    const auto& interaction = Neighbours::Find<IVelinInteractionController>();
    const auto& examineWindows = Neighbours::Find<IExamineTextWindows>();
    if (interaction && examineWindows && examineWindows->CheckContinue()) {
        interaction->ExamineAsContract()->RequestReleaseWaitingForTextInput();
    }
}

// Switches between Normal and Auto. During fast forward the button changes nothing, because
// LeaveForwardMode acts only if Auto is the current mode.
void SequenceController::OnAutoModeChangeButton() {
    if (!IsAutoForwardAllowed()) {
        return;
    }
    if (m_forwardMode == PlayerForwardType::Normal) {
        SetPlayerForwardMode(PlayerForwardType::Auto);
    } else {
        LeaveForwardMode(PlayerForwardType::Auto);
    }
}

// Tells others only of a real change. The field is set before publishing, so a subscriber that
// reads the mode already finds the new one.
void SequenceController::SetPlayerForwardMode(PlayerForwardType mode) {
    if (m_forwardMode != mode) {
        m_forwardMode = mode;
        m_subjectForwardModeChanged.Publish(mode);
    }
}

/// Goes back to normal if `mode` is the current one.
void SequenceController::LeaveForwardMode(PlayerForwardType mode) {
    if (m_forwardMode == mode) {
        SetPlayerForwardMode(PlayerForwardType::Normal);
    }
}

// ---- Permissions ----

std::vector<SequenceController::Permission*> SequenceController::Permissions() {
    // OnVelinClose and UnsetAllOverrides reach the permissions only through this list. A new
    // permission has to be added here, or its overrides would outlive the scene and it would not
    // be disposed. The pointers are to members, so they hold as long as the controller lives.
    return {&m_overrideSaveAllowed, &m_overrideAutoForwardAllowed, &m_overrideFastforwardAllowed,
            &m_overrideHardSkipAllowed, &m_overrideAutoSaveAfterSequence};
}

// Without a value, the command's override is withdrawn and the story's default is what remains.
// For example, with false at 1 and true at 2, a call with nullopt removes the true and keeps the
// false.
void SequenceController::Override(Permission& permission, std::optional<bool> value) {
    if (value) {
        permission.SetOverrideValue(*value, PRIORITY_INT_SEQUENCE);
    } else {
        permission.RemoveOverride(PRIORITY_INT_SEQUENCE);
    }
}

// Writes only the story's layer, so what stands under PRIORITY_INT_SEQUENCE is not touched. Fast
// forward has no option of its own here and is allowed in each sequence of the story.
void SequenceController::SetDefaults() {
    m_isNextButtonLocked = false;
    m_overrideSaveAllowed.SetOverrideValue(IsDefaultSaveAllowed(), PRIORITY_INT_DEFAULT);
    m_overrideAutoForwardAllowed.SetOverrideValue(IsDefaultAutoForwardAllowed(), PRIORITY_INT_DEFAULT);
    m_overrideFastforwardAllowed.SetOverrideValue(true, PRIORITY_INT_DEFAULT);
    m_overrideHardSkipAllowed.SetOverrideValue(IsDefaultHardSkipAllowed(), PRIORITY_INT_DEFAULT);
    m_overrideAutoSaveAfterSequence.SetOverrideValue(IsDefaultAutoSaveAfterSequence(), PRIORITY_INT_DEFAULT);
}

// Clears both layers, the defaults included. They come back with SetDefaults when the next
// sequence of the story begins, and a lock on the next button does not outlast the scene either.
void SequenceController::UnsetAllOverrides() {
    m_isNextButtonLocked = false;
    for (Permission* const permission : Permissions()) {
        permission->Clear();
    }
}

bool SequenceController::IsDefaultMenuOpenable() const {
    return StorylineData().GeneralOption.IsMenuOpenable;
}
bool SequenceController::IsDefaultSaveAllowed() const {
    // This option is worded as a prohibition, unlike the ones for auto forward and skipping, so it
    // is turned round.
    return !StorylineData().GeneralOption.IsSaveProhibited;
}
bool SequenceController::IsDefaultAutoForwardAllowed() const {
    return StorylineData().GeneralOption.IsAutoForwardAllowed;
}
bool SequenceController::IsDefaultHardSkipAllowed() const {
    return StorylineData().GeneralOption.IsSkipable;
}
bool SequenceController::IsDefaultAutoSaveAfterSequence() const {
    return StorylineData().GeneralOption.IsAutoSaveRequired();
}

}  // namespace Fennic::Velin
