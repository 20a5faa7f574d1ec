// Forwards requests to show scenario lines to the text windows, and waits for the player's input:
//
//     const auto& message = VelinManager::TextMessage();
//     message->RequestTextByData({this, line});
//     co_await message->WaitTextAsync(this, token);           // until the player or auto mode advances
//
// Each line belongs to a source, which can be any object. Clearing a source does not affect the lines of others.
//
// There is one line at a time. Those of the story come first: an aside, which is a line of a parallel sequence or of a
// thing in the scene, waits for its turn before it is spoken.
#pragma once

#include "engine/core/contracts/ITextMessageController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"
#include "host/objects/Identity.h"

#include <memory>
#include <optional>

namespace Fennic::Velin {

class ParamTextScenario;

class TextMessageController final : public BaseVelinInGameController, public ITextMessageController {
    using Unit = Host::Unit;
    using Token = Host::CancellationToken;

public:
    /// The duration of one line in fast forward, in seconds.
    static constexpr float TIME_TEXT_SOFTSKIP = 1.0f / 30;

    /// The seconds after a line of the story in which its next one may still follow.
    static constexpr float SILENCE_BEFORE_ASIDE = 1;

    struct ParamTextRequest {
        Host::Identity Source;
        std::shared_ptr<const ParamTextScenario> ScenarioText;
        bool IsAside = false;  // it does not belong to the story's own sequence
    };

    // ---- Showing and clearing. A request without a listener is lost ----

    /// Shows a line, and replaces all others.
    void RequestTextByData(const ParamTextRequest& request);
    void RequestClearTextWindow(const Host::Identity& source);
    void RequestClearAllTextWindow();

    /// Waits until the story has been silent for `SILENCE_BEFORE_ASIDE`. For asides, before their voice and their
    /// window. A line that the story leaves open counts only while it is spoken, so that nobody waits for ever. While
    /// the player skips, this ends at once.
    ///
    /// Asides that have waited follow one another: each stays until it can have been read. One that need not wait
    /// replaces what stands.
    Host::Task<> WaitForAsideAsync(Token token);

    Host::Observable<ParamTextRequest> OnShowTextRequestedAsObservable() const { return m_subjectOnShowTextRequested; }
    Host::Observable<Host::Identity> OnClearTextRequestedAsObservable() const {
        return m_subjectOnClearTextWindowRequested;
    }
    Host::Observable<Unit> OnClearAllTextRequestedAsObservable() const {
        return m_subjectOnClearAllTextWindowRequested;
    }

    // ---- Waiting for a line to end. Both public waits end at once in hard skip, and clear the windows of `processor`
    // when they are cancelled ----

    /// Waits until the player advances, skips or auto mode continues. In fast forward this takes `TIME_TEXT_SOFTSKIP`.
    /// With `passesByItself`, the line ends as in auto mode, unless he advances before.
    Host::Task<> WaitTextAsync(Host::Identity processor, Token token, bool passesByItself = false);

    /// Waits until all voices and text reveals have ended, and half a second longer; without a voice, until the line
    /// can have been read. Then clears the windows of `processor`.
    Host::Task<> ProcessAutoWaitAsync(Host::Identity processor, Token token);

    /// Like `ProcessAutoWaitAsync`, but ignores hard skip, and leaves the windows open when it is cancelled.
    Host::Task<> InternalProcessAutoWaitAsync(Host::Identity processor, Token token);

    // ---- The player's input. There is one wait for all lines ----

    bool WaitingForInput() const { return m_waitNumber > m_releasedNumber; }

    /// Whether the wait also ends without auto mode. The windows then do not ask for a click.
    bool IsPassingByItself() const { return WaitingForInput() && m_passesByItself; }

    void SetWaitingForInput() { ++m_waitNumber; }
    void RequestReleaseWaitingForInput() override;

    /// Fires when `RequestReleaseWaitingForInput` ends a wait. All windows then close, and all voices stop.
    Host::Observable<Unit> OnMessageInputConfirmedAsObservable() const { return m_subjectMessageInputConfirmed; }

    /// Whether input is prohibited. Lines then ignore the advance button, and end like in `ProcessAutoWaitAsync`.
    bool IsProhibitPlayerInput() const override { return m_isProhibitPlayerInput; }
    void SetIsProhibitPlayerInput(bool isProhibited) { m_isProhibitPlayerInput = isProhibited; }

    /// If this flag is set too, a line does not end until the flag is cleared. Its window stays open even then.
    bool IsRefuseAutoForwardOnProhibitInput() const { return m_isRefuseAutoForwardOnProhibitInput; }
    void SetIsRefuseAutoForwardOnProhibitInput(bool isRefused) { m_isRefuseAutoForwardOnProhibitInput = isRefused; }

    /// Clears both flags and all windows.
    void ResetToInitial();

    void OnVelinStart() override;
    void OnVelinClose() override { m_subjectMessageInputConfirmed.Complete(); }

private:
    Host::Task<> ClearIfCancelledAsync(Host::Task<> wait, Host::Identity processor);
    Host::Task<> WaitForLineAsync(Host::Identity processor, bool passesByItself, Token token);
    Host::Task<> WaitForReleaseAsync(bool passesByItself, Token token);

    bool IsHeld() const { return m_isProhibitPlayerInput && m_isRefuseAutoForwardOnProhibitInput; }
    bool IsStorySpeaking() const;
    void MeasureSilence();
    /// The seconds for which a line that passes by itself stays, once it is complete.
    float TimeToLinger() const;
    void ProcessAutoProgress();
    bool IsLinePassingByItself() const;

    Host::PlayTime m_playTime;
    float m_timeTextCompleted = 0;  // seconds for which the waiting line has been ready to advance by itself
    float m_timeStorySilent = SILENCE_BEFORE_ASIDE;  // seconds since the story's last line
    float m_timeAsideSilent = SILENCE_BEFORE_ASIDE;  // seconds since the last aside was spoken
    std::optional<Host::Identity> m_storyLine;       // the source of the story's line, if one is open
    float m_timeToRead = 0;                          // seconds that the newest line still needs to be read or heard
    float m_timeSinceFastForward = 0;                // seconds of fast forward that no line has used yet
    int m_waits = 0;                                 // how many are running
    int m_waitNumber = 0;                            // of the newest wait
    int m_releasedNumber = 0;                        // all waits up to this one are over
    bool m_passesByItself = false;                   // the newest wait ends without auto mode, too
    bool m_isProhibitPlayerInput = false;
    bool m_isRefuseAutoForwardOnProhibitInput = false;

    Host::Subject<ParamTextRequest> m_subjectOnShowTextRequested;
    Host::Subject<Unit> m_subjectMessageInputConfirmed;
    Host::Subject<Host::Identity> m_subjectOnClearTextWindowRequested;
    Host::Subject<Unit> m_subjectOnClearAllTextWindowRequested;
};

}  // namespace Fennic::Velin
