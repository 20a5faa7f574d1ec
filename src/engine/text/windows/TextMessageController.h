// Stands between whoever wants a scenario line shown and the text windows, and owns the wait for the player's input:
//
//     const auto& message = VelinManager::TextMessage();
//     message->RequestTextByData({this, line});
//     co_await message->WaitTextAsync(this, token);           // until he clicks it away, or it passes by itself
//
// A line belongs to its source, which is any object: clearing by source leaves the lines of others alone.
#pragma once

#include "engine/core/contracts/ITextMessageController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "host/frame/Task.h"
#include "host/objects/Identity.h"

#include <memory>

namespace Fennic::Velin {

class ParamTextScenario;

class TextMessageController final : public BaseVelinInGameController, public ITextMessageController {
    using Unit = Host::Unit;
    using Token = Host::CancellationToken;

public:
    /// The seconds that one line takes in fast forward.
    static constexpr float TIME_TEXT_SOFTSKIP = 1.0f / 30;

    struct ParamTextRequest {
        Host::Identity Source;
        std::shared_ptr<const ParamTextScenario> ScenarioText;
    };

    // ---- Showing and clearing. A request that nobody listens to is lost ----

    /// Shows a line in place of all others.
    void RequestTextByData(const ParamTextRequest& request) { m_subjectOnShowTextRequested.Publish(request); }
    void RequestClearTextWindow(const Host::Identity& source) { m_subjectOnClearTextWindowRequested.Publish(source); }
    void RequestClearAllTextWindow() { m_subjectOnClearAllTextWindowRequested.Publish(); }

    Host::Observable<ParamTextRequest> OnShowTextRequestedAsObservable() const { return m_subjectOnShowTextRequested; }
    Host::Observable<Host::Identity> OnClearTextRequestedAsObservable() const {
        return m_subjectOnClearTextWindowRequested;
    }
    Host::Observable<Unit> OnClearAllTextRequestedAsObservable() const {
        return m_subjectOnClearAllTextWindowRequested;
    }

    // ---- Waiting for a line to end. Both public waits end at once in hard skip, and clear the windows of `processor`
    // when they are cancelled ----

    /// Waits for the advance button, a skip or auto progress. In fast forward a line takes `TIME_TEXT_SOFTSKIP`.
    Host::Task<> WaitTextAsync(Host::Identity processor, Token token);

    /// Waits until voices and reveals have ended and half a second more, then clears the windows of `processor`.
    Host::Task<> ProcessAutoWaitAsync(Host::Identity processor, Token token);

    /// Does the same without looking at hard skip, and leaves the windows open when it is cancelled.
    Host::Task<> InternalProcessAutoWaitAsync(Host::Identity processor, Token token);

    // ---- The player's input. All lines share one wait ----

    bool WaitingForInput() const { return m_waitingForInput; }
    void SetWaitingForInput();
    void RequestReleaseWaitingForInput() override;

    /// Fires when a waiting line is released. All windows close on it, and all voices stop.
    Host::Observable<Unit> OnMessageInputConfirmedAsObservable() const { return m_subjectMessageInputConfirmed; }

    /// While input is prohibited, lines ignore the advance button and end as in `ProcessAutoWaitAsync`.
    bool IsProhibitPlayerInput() const override { return m_isProhibitPlayerInput; }
    void SetIsProhibitPlayerInput(bool isProhibited) { m_isProhibitPlayerInput = isProhibited; }

    /// With this flag as well, a line does not end until the flag is cleared, and its window stays open even then.
    bool IsRefuseAutoForwardOnProhibitInput() const { return m_isRefuseAutoForwardOnProhibitInput; }
    void SetIsRefuseAutoForwardOnProhibitInput(bool isRefused) { m_isRefuseAutoForwardOnProhibitInput = isRefused; }

    /// Clears both flags and all windows.
    void ResetToInitial();

    void OnVelinStart() override;
    void OnVelinClose() override { m_subjectMessageInputConfirmed.Complete(); }

private:
    Host::Task<> ClearIfCancelledAsync(Host::Task<> wait, Host::Identity processor);
    Host::Task<> WaitForLineAsync(Host::Identity processor, Token token);
    Host::Task<> WaitForReleaseAsync(Token token);

    void ProcessAutoProgress();
    bool IsLinePassingByItself() const;

    float m_timeTextCompleted = 0;     // seconds for which the waiting line has been passing by itself, without a break
    float m_timeSinceFastForward = 0;  // seconds of fast forward that no line has spent yet
    bool m_waitingForInput = false;
    int m_waitNumber = 0;  // counts the input waits, so that a cancelled one can tell that another has begun
    bool m_isProhibitPlayerInput = false;
    bool m_isRefuseAutoForwardOnProhibitInput = false;

    Host::Subject<ParamTextRequest> m_subjectOnShowTextRequested;
    Host::Subject<Unit> m_subjectMessageInputConfirmed;
    Host::Subject<Host::Identity> m_subjectOnClearTextWindowRequested;
    Host::Subject<Unit> m_subjectOnClearAllTextWindowRequested;
};

}  // namespace Fennic::Velin
