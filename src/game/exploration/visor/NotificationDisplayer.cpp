/*
 * Shows notices of one or two lines on a panel that follows the player's head. DisplayAsync waits
 * for the system menu to close, completes the presentation, fills the panel and leaves the timing
 * to ShowAsync. Calls may overlap: the run slot tells which notice is newest, and only that one
 * may change the panel's visibility or start fades, while older ones just wait out their time. A
 * short trigger press kills the current fade, which jumps to its end. Independently of this, the
 * panel is placed anew in each late frame.
 */
#include "game/exploration/visor/NotificationDisplayer.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"
#include "game/exploration/visor/AlphaTween.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

#include <algorithm>
#include <limits>

namespace Fennic::Solvane::Visor {
namespace {

using Platform::VRPlatformManager;
using Velin::VelinManager;

constexpr float StandingEyeHeight = 1.65f;  // in metres

// The order of the tests matters, as each later one uses what the earlier ones have found to
// exist.
bool IsPlayerThere() {
    return VelinManager::HasInstance() && VelinManager::Objects() && VelinManager::Objects()->Player() &&
           VelinManager::Interface() && VRPlatformManager::HasInstance() && VRPlatformManager::Instance()->HeadObject();
}

bool IsSystemMenuOpen() {
    return Pause::PauseSystem::IsPaused(Pause::PauseCategory::Tween);
}

}  // namespace

const NotificationDisplayerDefaultParamSetter::TypeSpecificParam*
NotificationDisplayerDefaultParamSetter::GetTypeSpecificParam(Velin::NotificationType notificationType) const {
    // The first entry of that type wins, and null means that there is none. The result points into
    // the list, so it must not be kept beyond a change of the list.
    const auto found =
        std::ranges::find(m_typeSpecificParamList, notificationType, &TypeSpecificParam::NotificationType);
    return found == m_typeSpecificParamList.end() ? nullptr : &*found;
}

// ---- Skipping ----

void NotificationDisplayer::OnStarted() {
    m_targetObject->SetActive(false);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { ListenToTrigger(); }).AddTo(this);
}

void NotificationDisplayer::ListenToTrigger() {
    using namespace Velin::VelinEventHelper;
    using Input = Velin::VelinInput;
    const auto presses = VelinManager::Inputs()->ButtonShortOrLongAsObservable(
        Input::TargetHandType::Primary, Input::ButtonType::Trigger, TIME_AUTOPLAY);
    // Only short presses count, and none while the text advances by itself.
    TakeWhileVelin(WhereViewInGameCompletely(presses))
        .Where([](bool isLong) { return !isLong && !VelinManager::Sequence()->IsAutoForward(); })
        .Subscribe([this] { RequestCancel(); })
        .AddTo(this);
}

/// No fade runs during the non-skippable time.
void NotificationDisplayer::RequestCancel() {
    if (m_isVisible) {
        // The kill handler sets the fade's final alpha. During the fade-in, a press shows the
        // panel fully at once; during the wait before the fade-out, it drops the rest of the wait
        // and the fade.
        _sequence.Kill();
    }
}

// ---- One notice ----

Host::Task<> NotificationDisplayer::DisplayAsync(Velin::NotificationType notificationType,
                                                 Host::TextRef firstLineString, Host::TextRef secondLineString,
                                                 Presentation presentation, Token token) {
    // The wait ends with whichever comes first: the caller's token, the game's lifetime or that of
    // this component.
    token = Host::CancellationSource::Linked(token, VelinManager::Events()->GameLifetime(), Lifetime()).Token();
    // The system menu covers the panel. It holds the notice that it finds there, but not one that would begin now.
    if (IsSystemMenuOpen()) {
        co_await Host::WaitWhile(IsSystemMenuOpen, token);
    }
    presentation = Complete(notificationType, std::move(presentation));
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play2D(presentation.displaySoundCueName);
    }
    // An unlimited step puts the panel at its target height at once, instead of letting it glide
    // there from where the last notice left it.
    Follow(std::numeric_limits<float>::infinity());
    // Hides an older notice before its texts are replaced, since this one may still wait before it
    // opens.
    m_targetObject->SetActive(false);
    SetLines(firstLineString, secondLineString, presentation);

    // From here on, older notices are no longer the newest. They are not cancelled, because the
    // token does not come from this slot.
    const auto notice = m_notices.Start();
    try {
        co_await ShowAsync(presentation, notice, token);
    } catch (const Host::CancelledException&) {
        // A cancelled older notice must not hide a newer one. The object is checked because the
        // end of this component's lifetime can be the cause of the cancellation.
        if (notice.IsNewest() && m_targetObject) {
            m_isVisible = false;
            m_targetObject->SetActive(false);
        }
        throw;
    }
}

/// Fills in the defaults: all of them, or only the cue for a custom presentation that names none.
Velin::NotificationPresentation NotificationDisplayer::Complete(Velin::NotificationType type,
                                                                Presentation presentation) const {
    const NotificationDisplayerDefaultParamSetter& common = *m_commonParamSetter;
    if (presentation.isCustom) {
        if (presentation.displaySoundCueName.empty()) {
            presentation.displaySoundCueName = common.OpenSoundCueName();
        }
        return presentation;
    }
    // Null if the type has no entry of its own; the lines then keep the colours that their texts
    // have now.
    const auto* const colors = common.GetTypeSpecificParam(type);
    return {.displayTime = common.DisplayTime(),
            .nonSkippableTime = common.NonSkippableTime(),
            .isAwaitableBeforeOpen = common.IsAwaitableBeforeOpen(),
            .awaitTimeBeforeOpen = common.AwaitTimeBeforeOpen(),
            .isAwaitableAfterClose = common.IsAwaitableAfterClose(),
            .awaitTimeAfterClose = common.AwaitTimeAfterClose(),
            .displaySoundCueName = common.OpenSoundCueName(),
            .firstLineColor = colors ? colors->FirstLineColor : _notificationFirstLineText->GetColor(),
            .secondLineColor = colors ? colors->SecondLineColor : _notificationSecondLineText->GetColor()};
}

void NotificationDisplayer::SetLines(const Host::TextRef& first, const Host::TextRef& second,
                                     const Presentation& presentation) {
    _notificationLocalizeFirstLineString->SetReference(first);
    _notificationLocalizeSecondLineString->SetReference(second);
    if (!first.IsEmpty()) {
        _notificationFirstLineText->SetColor(presentation.firstLineColor);
    }
    if (!second.IsEmpty()) {
        _notificationSecondLineText->SetColor(presentation.secondLineColor);
    }
    // A single line gets a height of its own, as there is no second one below it.
    const float height = second.IsEmpty() ? m_secondLineEmptyFirstLineYPosition : m_defaultFirstLineYPosition;
    _notificationFirstLineText->Place()->SetLocalPosition({0, height, 0});
}

Host::Task<> NotificationDisplayer::ShowAsync(Presentation presentation, Host::RunSlot::Run notice, Token token) {
    if (presentation.isAwaitableBeforeOpen) {
        co_await Host::Delay(presentation.awaitTimeBeforeOpen, token);
    }
    if (notice.IsNewest()) {
        m_isVisible = true;
        m_targetObject->SetActive(true);
    }
    co_await FadeAsync(notice, {.from = 0, .to = 1, .seconds = _fadeInDuration}, token);
    co_await Host::NextFrame(token);

    // The minimum keeps the skippable rest from falling below 0. A display time of 3 s with 1 s
    // locked leaves 2 s to skip; with 5 s locked, the whole 3 s are locked and nothing is left.
    const float lockedTime = std::min(presentation.nonSkippableTime, presentation.displayTime);
    co_await Host::Delay(lockedTime, token);
    const float skippableTime = presentation.displayTime - lockedTime;
    // The skippable time is the delay of the fade-out and not a separate wait, so killing this one
    // tween skips both.
    co_await FadeAsync(notice, {.from = 1, .to = 0, .delay = skippableTime, .seconds = _fadeOutDuration}, token);
    // The object stays active after a normal end, but its alpha is 0.
    if (notice.IsNewest()) {
        m_isVisible = false;
    }

    if (presentation.isAwaitableAfterClose) {
        co_await Host::Delay(presentation.awaitTimeAfterClose, token);
    }
}

/// Replaces the fade that runs. However the fade ends, it leaves its last value. A notice that loses the panel to a
/// newer one still takes its full time.
Host::Task<> NotificationDisplayer::FadeAsync(Host::RunSlot::Run notice, Fade fade, Token token) {
    // The end is fixed before any waiting. A fade with a delay of 2 s and a length of 0.5 s that
    // begins at 10 s ends at 12.5 s; if a newer notice replaces it at 11 s, 1.5 s remain to be
    // waited.
    const double end = Host::Clock::Time() + fade.delay + fade.seconds;
    if (notice.IsNewest()) {
        co_await FadePanelAsync(fade, token);
    }
    // Asked again, as the notice may have lost the panel during its fade. A notice that was
    // skipped by a press is still the newest and goes on without this wait.
    if (!notice.IsNewest()) {
        co_await Host::Delay(end - Host::Clock::Time(), token);
    }
}

Host::Task<> NotificationDisplayer::FadePanelAsync(const Fade& fade, Token token) {
    // The old fade must be killed before the alpha is set, because its kill handler writes its own
    // final value.
    _sequence.Kill();
    SetAlpha(fade.from);
    // The start value is fixed, so the tween does not depend on the alpha of any one visual.
    // During the delay, the panel keeps the alpha set above.
    _sequence = Host::Tween::To([from = fade.from] { return from; }, [this](float alpha) { SetAlpha(alpha); }, fade.to,
                                fade.seconds)
                    .Delay(fade.delay)
                    .OnKill([this, to = fade.to] { SetAlpha(to); })
                    .LinkTo(this);
    return _sequence.Async(std::move(token), Host::OnCancel::StopAndThrow);
}

void NotificationDisplayer::SetAlpha(float alpha) const {
    AlphaTween::Set(_notificationFirstLineText, alpha);
    AlphaTween::Set(_notificationSecondLineText, alpha);
    AlphaTween::Set(_image, alpha);
}

// ---- The panel's place: where speech is read, or above it, or above the info menu ----

void NotificationDisplayer::OnLateFrame() {
    Follow(m_moveSpeedY * Host::Clock::FrameTime());
}

void NotificationDisplayer::Follow(float longestRise) {
    if (!IsPlayerThere()) {
        return;
    }
    const Host::Transform& head = *VRPlatformManager::Instance()->HeadObject()->Place();
    const bool isMenuOpen = m_overInfoMenu && m_overInfoMenu->Self()->IsActiveInHierarchy();
    glm::vec3 position = isMenuOpen ? OverInfoMenu(head) : AtSpeech(head);
    // Only the height is smoothed; sideways the panel follows the head directly. At a speed of 1
    // m/s and frames of 0.02 s, a jump of 0.17 m takes nine frames.
    m_currentWorldYPosition = Host::MoveTowards(m_currentWorldYPosition, position.y, longestRise);
    position.y = m_currentWorldYPosition;
    const glm::vec3 up = VelinManager::Interface()->TextWindows()->Place()->Up();  // also while he looks straight down
    m_targetObject->Place()->SetPose({position, Host::LookRotation(head.Position() - position, up)});
}

glm::vec3 NotificationDisplayer::AtSpeech(const Host::Transform& head) const {
    constexpr float OverText = 0.17f;  // metres
    const auto& speech = VelinManager::Interface()->TextWindows();
    // The height in the offset counts from the floor for a standing player, so the eye height is
    // taken off to make it relative to the head. An offset of 1.5 m gives 0.15 m below the eyes,
    // or 0.02 m above them while speech is visible.
    const float height = (speech->HasVisibleText() ? OverText : 0) - StandingEyeHeight;
    return head.Position() + speech->Place()->Rotation() * (_positionOffset + Host::Axis::Up * height);
}

/// Leaves free what he reads there. While he looks at the menu's lower part, the panel comes down into his view.
glm::vec3 NotificationDisplayer::OverInfoMenu(const Host::Transform& head) const {
    constexpr float HighestInView = 0.35f;  // metres above its middle
    // The direction to the menu in the head's own axes, so that the limit below applies to the
    // view and not to the room.
    const glm::vec3 way = glm::inverse(head.Rotation()) * (m_overInfoMenu->Position() - head.Position());
    // Only the direction of the menu counts, and the distance comes from the offset. With an
    // offset of 1 m and the direction (0, 0.6, 0.8), the height 0.6 is cut to 0.35 and the depth
    // stays 0.8.
    glm::vec3 place = Host::Normalised(way) * _positionOffset.z;
    place.y = std::min(place.y, HighestInView);
    return head.Position() + head.Rotation() * place;
}

}  // namespace Fennic::Solvane::Visor
