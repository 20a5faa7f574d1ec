// Lets an object of a scene play its own list of commands: as a normal sequence, of which only one plays at a time, or
// as a parallel sequence. The three kinds of sequence component are in SequenceComponents.h.
//
//     const int result = co_await m_answer->PlayAsync(token);      // -1 when it did not play
//     "m_onClick": [{"to": "#answer", "call": "Play"}]             // in content
//
// The scene's descriptor loads the list during its start-up; otherwise the first play loads it. After a failed load,
// the component does not play until `LoadCommandsAsync` succeeds.
//
// When the component is destroyed, it also destroys the objects in `m_objectReferences`.
#pragma once

#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "engine/core/sequences/ICommandContainer.h"
#include "engine/entities/events/EventArgsEntity.h"
#include "engine/player/interaction/EventArgsInteract.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"
#include "host/streams/Stream.h"

#include <memory>
#include <vector>

namespace Fennic::Velin {

using SequenceResultEvent = Host::AuthoredEvent<int>;

class BaseSequenceComponent : public Host::Component, public ICommandContainer, public ISequenceProcessorSource {
    HOST_TYPE(BaseSequenceComponent, Host::Component, HOST_FIELD(m_objectReferences), HOST_FIELD(m_processModeOnPlay),
              HOST_FIELD(m_processParallelly), HOST_FIELD(m_autoCancelOnDestroy), HOST_FIELD(m_waitUntilPlayable),
              HOST_FIELD(m_usePararellAutoCancel), HOST_FIELD(m_pararellPriority), HOST_FIELD(m_bypassAnotherSequence),
              HOST_FIELD(m_eventOnEnd), HOST_OPERATION_AS(Play), HOST_OPERATION_AS(Play, int),
              HOST_OPERATION(PlayWithEventArgsEntityInt1), HOST_OPERATION(PlayWithEventArgsInteractHand),
              HOST_OPERATION(StopPlaying), HOST_OPERATION(SetMarkNeedsReload), HOST_OPERATION(SetProcessModeOnPlay))

protected:
    using Token = Host::CancellationToken;

public:
    /// Which direct plays are allowed: all, only the first one, or none. Plays by a command are always allowed.
    HOST_INNER_ENUM(ProcessModeType, Default, OnlyOnce, FromCommandOnly)
    HOST_INNER_ENUM(LoadStateType, NotLoaded, Completed, Processing, Cancelled, Failed)

    using GameObjects = std::vector<Host::Ref<Host::SceneObject>>;

    /// The result of a play that did not start.
    static constexpr int NotPlayed = -1;

    // ---- Loading ----

    /// Loads the list of commands, unless it is loaded or loading already. Returns false if the load was cancelled or
    /// has failed; a failure is logged.
    Host::Task<bool> LoadCommandsAsync(Token token = {});

    /// Makes the next load or play load the list again.
    void SetMarkNeedsReload();

    LoadStateType LoadState() const { return m_loadState; }
    bool IsLoaded() const { return m_loadState == LoadStateType::Completed; }
    bool IsLoadFailedOrCancelled() const;

    // ---- Direct plays. The default input value is `InputValueOnPlay()` ----

    /// Plays the sequence, and returns its result. A play that is stopped, or whose component is destroyed, ends with a
    /// cancellation. If the component is playing already, further plays wait and start one after another.
    Host::Task<int> PlayAsync(Token token = {});
    Host::Task<int> PlayAsync(int inputValue, Token token = {});

    /// Start a play without waiting for its end.
    void Play() { PlayAsync().Forget(); }
    void Play(int inputValue) { PlayAsync(inputValue).Forget(); }

    /// Start a play from an authored event that passes its arguments. The input value is their number, or the number of
    /// their hand.
    void PlayWithEventArgsEntityInt1(const EventArgsEntity& eventArgs) { Play(eventArgs.ArgInt()); }
    void PlayWithEventArgsInteractHand(const EventArgsInteract& eventArgs) {
        Play(static_cast<int>(eventArgs.HandType()));
    }

    /// Cancels the running direct play. The next waiting play then starts.
    void StopPlaying() { m_ctsMain.Cancel(); }

    // ---- Plays by a command of a running sequence. They never wait, and only their token stops them ----

    Host::Task<int> PlayByCommandAsync(bool processParallelly, Token token = {});
    Host::Task<int> PlayByCommandAsync(int inputValue, bool processParallelly, Token token);

    // ---- State and settings ----

    bool IsProcessing() const { return m_isProcessing; }

    /// Whether a direct play would begin now, without waiting for other sequences.
    bool IsPlayable() const;

    /// Publishes the result of each play that has ended, except for negative results of direct plays. Completes when
    /// the component is destroyed.
    Host::Observable<int> OnEndAsObservable() { return m_eventOnEnd.AsObservable().TakeUntilDestroyed(this); }

    Host::Ref<SequenceProcessor> Processor() const final;
    bool ProcessParallelly() const { return m_processParallelly; }
    bool UsePararellAutoCancel() const { return m_usePararellAutoCancel; }

    ProcessModeType ProcessModeOnPlay() const { return m_processModeOnPlay; }
    void SetProcessModeOnPlay(ProcessModeType mode) { m_processModeOnPlay = mode; }

    /// The objects that the commands address by index. Changes take effect with the next play.
    GameObjects& ObjectReferences() { return m_objectReferences; }
    const GameObjects& ObjectReferences() const { return m_objectReferences; }
    void SetObjectReferences(GameObjects objects) { m_objectReferences = std::move(objects); }

protected:
    BaseSequenceComponent();

    void OnDestroyed() override;

    /// Makes the command list available before the processor reads it. Returning false cancels the load.
    virtual Host::Task<bool> InternalBeforeLoadCommandsAsync(Token token) = 0;

private:
    Host::Task<LoadStateType> InternalLoadCommandsAsync(Token token);
    void SubscribeAfterLoad();

    bool IsDirectPlayAllowed() const;
    Host::Task<> WaitForOwnTurnAsync(Token token);
    void PrepareProcessor(int inputValue, bool isParallel);
    Host::Task<int> InternalPlaySingleNormalAsync(Token token);
    Host::Task<int> InternalPlaySinglePararellAsync(Token token);

    GameObjects m_objectReferences;
    ProcessModeType m_processModeOnPlay = ProcessModeType::Default;
    bool m_processParallelly = false;
    bool m_autoCancelOnDestroy = false;    // otherwise the sequence plays to its end
    bool m_waitUntilPlayable = true;       // otherwise a play returns -1 while this or another normal sequence plays
    bool m_usePararellAutoCancel = false;  // normal plays and parallel ones of at least its priority stop it
    int m_pararellPriority = 0;
    bool m_bypassAnotherSequence = false;  // a normal play starts even while another one plays
    SequenceResultEvent m_eventOnEnd;

    bool m_isProcessOnce = false;
    bool m_isProcessing = false;
    int m_waitingPlays = 0;
    LoadStateType m_loadState = LoadStateType::NotLoaded;
    Host::CancellationSource m_ctsMain;  // of the latest direct play
    std::shared_ptr<SequenceProcessor> m_processor;
    Host::SubscriptionGroup m_subscriptionsOfLoad;
};

}  // namespace Fennic::Velin
