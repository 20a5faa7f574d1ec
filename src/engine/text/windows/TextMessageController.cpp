/*
 * Passes lines on to its listeners and decides when each may end. A request records whose line is
 * open and how long it takes to read, then publishes it. Waits are numbered, and a release covers
 * all numbers given out so far. The update measures silence and releases a line that may pass by
 * itself; the release is published, which in turn clears all windows. Asides use the same
 * measurements to find their turn.
 */
#include "engine/text/windows/TextMessageController.h"

#include "engine/core/contracts/ISoundController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StorylineController.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/UITextController.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/panel/TextMarkup.h"

namespace Fennic::Velin {
namespace {

/// The seconds for which a line that ends by itself stays at least after its voice and its reveal.
constexpr float LingerTime = 0.5f;

bool IsAnyVoicePlaying() {
    const auto& sound = Neighbours::Find<ISoundController>();
    return sound && sound->IsAnyVoicePlaying();
}

/// Asks the text window controller. Without an interface rig there are no windows, and the answer is no.
bool AskWindows(bool (BaseUITextController::*question)() const) {
    const auto& rig = VelinManager::Interface();
    return rig && std::invoke(question, *rig->TextWindows());
}

/// Whether a line is still heard or revealed.
bool IsAnyLineSpoken() {
    return IsAnyVoicePlaying() || AskWindows(&BaseUITextController::HasAnyFadingText);
}

/// Counts what the player sees of the text. A Chinese, Japanese or Korean character takes as long as three letters.
float SecondsToRead(std::string_view text) {
    constexpr float SecondsPerLetter = 0.05f;
    constexpr char32_t FirstEastAsian = 0x2E80;
    // Five Latin letters give 0.25 seconds, and three Chinese characters count as nine letters,
    // which gives 0.45.
    int letters = 0;
    for (const Host::MarkedCharacter& each : Host::ReadMarkup(text)) {
        letters += each.character < FirstEastAsian ? 1 : 3;
    }
    return SecondsPerLetter * static_cast<float>(letters);
}

}  // namespace

void TextMessageController::OnVelinStart() {
    m_subjectMessageInputConfirmed.Subscribe([this] { RequestClearAllTextWindow(); }).AddTo(this);
    // A skip has to end the current wait as well, since a running wait looks only at the release
    // number.
    VelinManager::Sequence()
        ->CancelOrSkipRequestedAsObservable()
        .Subscribe([this] { RequestReleaseWaitingForInput(); })
        .AddTo(this);
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { ResetToInitial(); })
        .AddTo(this);
    VelinUpdateAsObservable()
        .Subscribe([this] {
            // This can fall below zero when the voice is longer than the reading time;
            // `TimeToLinger` then uses its minimum. Silence is measured before the automatic
            // release, so a line released in this frame still counts as speaking.
            m_timeToRead -= IsAnyVoicePlaying() ? m_playTime.FrameTime() : 0;  // what he hears, he need not read
            MeasureSilence();
            ProcessAutoProgress();
        })
        .AddTo(this);
}

void TextMessageController::ResetToInitial() {
    m_isProhibitPlayerInput = false;
    m_isRefuseAutoForwardOnProhibitInput = false;
    RequestClearAllTextWindow();
    // Starts with the silence already complete, so that the next aside need not wait for a story
    // that was reset.
    m_timeStorySilent = m_timeAsideSilent = SILENCE_BEFORE_ASIDE;
}

// ---- Showing and clearing ----

void TextMessageController::RequestTextByData(const ParamTextRequest& request) {
    // The state is updated before publishing, so that listeners already find the new line in it. A
    // request without a text needs no reading time.
    m_timeToRead = request.ScenarioText ? SecondsToRead(request.ScenarioText->Text()) : 0;
    // An aside replaces the story's line, so the story no longer has one open.
    m_storyLine = request.IsAside ? std::nullopt : std::optional(request.Source);
    m_timeAsideSilent = request.IsAside ? 0 : m_timeAsideSilent;
    m_subjectOnShowTextRequested.Publish(request);
}

void TextMessageController::RequestClearTextWindow(const Host::Identity& source) {
    // An aside that is cleared has a different source as a rule, and then the story's line stays
    // recorded.
    if (m_storyLine == source) {
        m_storyLine.reset();
    }
    m_subjectOnClearTextWindowRequested.Publish(source);
}

void TextMessageController::RequestClearAllTextWindow() {
    m_storyLine.reset();
    m_subjectOnClearAllTextWindowRequested.Publish();
}

// ---- Asides ----

/// While the player's input is prohibited, a line that waits for him ends only when another sequence lets it, which may
/// have something to say before.
bool TextMessageController::IsStorySpeaking() const {
    const bool isWaitingForPlayer = WaitingForInput() && !m_isProhibitPlayerInput;
    return m_storyLine && (isWaitingForPlayer || IsLinePassingByItself() || IsAnyLineSpoken());
}

void TextMessageController::MeasureSilence() {
    const float frame = m_playTime.FrameTime();
    m_timeStorySilent = IsStorySpeaking() ? 0 : m_timeStorySilent + frame;
    // Speech counts as an aside only while the story has no line open.
    m_timeAsideSilent = !m_storyLine && IsAnyLineSpoken() ? 0 : m_timeAsideSilent + frame;
}

Host::Task<> TextMessageController::WaitForAsideAsync(Token token) {
    const auto isStorysTurn = [this] {
        return !VelinManager::Sequence()->IsAnySkip() &&
               (IsStorySpeaking() || m_timeStorySilent < SILENCE_BEFORE_ASIDE);
    };
    // Only the story makes an aside wait at first. If it is silent, the task is complete at once,
    // even while another aside stands.
    if (!isStorysTurn()) {
        return {};
    }
    const auto isAsideStanding = [this] {
        return !VelinManager::Sequence()->IsAnySkip() && m_timeAsideSilent < TimeToLinger();
    };
    // Those who did wait also let a standing aside finish: its request sets `m_timeAsideSilent` to
    // 0, which holds back the rest. The conditions are captured by copy, because the wait outlives
    // this function.
    return Host::WaitWhile([=] { return isStorysTurn() || isAsideStanding(); }, std::move(token));
}

// ---- The player's input ----

void TextMessageController::RequestReleaseWaitingForInput() {
    if (WaitingForInput()) {
        // With waits 4 and 5 running, this becomes 5 and ends both. It is set before publishing,
        // so a listener that starts wait 6 does not have it released along with them.
        m_releasedNumber = m_waitNumber;
        m_subjectMessageInputConfirmed.Publish();
    }
}

float TextMessageController::TimeToLinger() const {
    // Reading time matters only if a window can be seen. Forty letters need 2 seconds; after a
    // voice of 1.8 seconds 0.2 remain, and the minimum of half a second applies.
    return AskWindows(&BaseUITextController::HasVisibleText) ? std::max(LingerTime, m_timeToRead) : LingerTime;
}

void TextMessageController::ProcessAutoProgress() {
    // Any interruption, such as a new voice, starts the count again from zero.
    m_timeTextCompleted = IsLinePassingByItself() ? m_timeTextCompleted + m_playTime.FrameTime() : 0;
    if (m_timeTextCompleted >= TimeToLinger()) {
        m_timeTextCompleted = 0;
        RequestReleaseWaitingForInput();
    }
}

bool TextMessageController::IsLinePassingByItself() const {
    const bool isAutomatic = m_passesByItself || VelinManager::Sequence()->IsAutoForward();
    // Auto mode respects the hold by the two input flags, but a wait with `m_passesByItself`
    // overrides it. Without visible text the line passes even outside auto mode.
    return WaitingForInput() && (m_passesByItself || !IsHeld()) &&
           (isAutomatic || !AskWindows(&BaseUITextController::HasVisibleText)) &&
           VelinEventHelper::IsViewed(SystemSceneLayerType::InGame) && !IsAnyVoicePlaying() &&
           !AskWindows(&BaseUITextController::HasAnyAppearingOrFadingText);
}

// ---- Waits ----

Host::Task<> TextMessageController::WaitTextAsync(Host::Identity processor, Token token, bool passesByItself) {
    if (VelinManager::Sequence()->IsHardSkip()) {
        return {};
    }
    return ClearIfCancelledAsync(WaitForLineAsync(processor, passesByItself, std::move(token)), processor);
}

Host::Task<> TextMessageController::ProcessAutoWaitAsync(Host::Identity processor, Token token) {
    if (VelinManager::Sequence()->IsHardSkip()) {
        return {};
    }
    return ClearIfCancelledAsync(InternalProcessAutoWaitAsync(processor, std::move(token)), processor);
}

Host::Task<> TextMessageController::InternalProcessAutoWaitAsync(Host::Identity processor, Token token) {
    co_await Host::WaitWhile(IsAnyLineSpoken, token);
    // Evaluated after the speech has ended, when the time heard has already been taken off the
    // reading time.
    co_await Host::Delay(TimeToLinger(), token);
    RequestClearTextWindow(processor);
}

Host::Task<> TextMessageController::ClearIfCancelledAsync(Host::Task<> wait, Host::Identity processor) {
    try {
        co_await wait;
    } catch (const Host::CancelledException&) {
        RequestClearTextWindow(processor);
        // Thrown again so that the caller is cancelled too. Other exceptions pass without clearing
        // the windows.
        throw;
    }
}

Host::Task<> TextMessageController::WaitForLineAsync(Host::Identity processor, bool passesByItself, Token token) {
    while (VelinManager::Sequence()->IsFastForward()) {
        // Unused time carries over, so the pace does not depend on the frame rate. After a frame
        // of 0.11 seconds three lines pass at once, and about 0.01 seconds remain. If fast forward
        // stops during the loop, the line goes on to the normal wait below.
        if (m_timeSinceFastForward >= TIME_TEXT_SOFTSKIP) {
            m_timeSinceFastForward -= TIME_TEXT_SOFTSKIP;
            RequestClearTextWindow(processor);
            co_return;
        }
        m_timeSinceFastForward += Host::Clock::FrameTime();
        co_await Host::NextFrame(token);
    }
    // The flags are read once here. Prohibiting input later does not move a line that already
    // waits for the player to another branch.
    if (!m_isProhibitPlayerInput) {
        co_await WaitForReleaseAsync(passesByItself, token);
    } else if (m_isRefuseAutoForwardOnProhibitInput && !passesByItself) {
        co_await Host::WaitWhile([this] { return m_isRefuseAutoForwardOnProhibitInput; }, token);
    } else {
        co_await InternalProcessAutoWaitAsync(processor, token);
    }
}

Host::Task<> TextMessageController::WaitForReleaseAsync(bool passesByItself, Token token) {
    SetWaitingForInput();
    m_passesByItself = passesByItself;
    ++m_waits;
    const Host::Finally ended([this] {
        // If wait 5 is cancelled while 4 still runs, `WaitingForInput` must stay true, so only the
        // last one to end resets the number. Nothing is published here, since no input was
        // confirmed.
        if (--m_waits == 0) {  // a cancelled wait was never released
            m_releasedNumber = m_waitNumber;
        }
    });
    // Keeps its own number, because a newer wait raises `m_waitNumber`.
    co_await Host::WaitWhile([this, number = m_waitNumber] { return number > m_releasedNumber; }, std::move(token));
}

}  // namespace Fennic::Velin
