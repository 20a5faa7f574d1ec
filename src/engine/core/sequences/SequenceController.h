// Loads and plays the sequences of the story, and controls how fast the player goes through them.
//
//     co_await VelinManager::Sequence()->LoadPrimarySequenceAsync(105, token);
//     const int result = co_await VelinManager::Sequence()->PlayStorylineSequenceAsync(node, token);
//
// While a normal sequence plays, the player can neither move nor interact. Normal sequences whose owners call
// `WaitQueueAsync` play one after the other; parallel sequences run beside everything else. Each section below has a
// source file of its own.
#pragma once

#include "engine/core/VelinException.h"
#include "engine/core/hub/BaseVelinController.h"
#include "foundation/core/OverridableProperty.h"
#include "foundation/core/ReserveContainer.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Fennic::Velin {

class DataSequence;
class ParamStoryline;
class PreloadSet;
class SequenceProcessor;
class SequenceReader;

/// How the player goes through the story.
HOST_ENUM(PlayerForwardType, Normal, Auto, FastForward, HardSkip)

/// A sequence of the story has ended with an error.
class InvalidSequenceReturnValueException : public VelinException {
public:
    explicit InvalidSequenceReturnValueException(int returnCode);
    int ReturnCode() const { return m_returnCode; }

private:
    int m_returnCode;
};

/// An event that a sequence of the story has sent.
struct SequenceCustomEvent {
    int SequenceIndex;
    std::string Name;
    int Value;
    friend bool operator==(const SequenceCustomEvent&, const SequenceCustomEvent&) = default;
};

struct GlobalCustomEvent {
    std::string Name;
    int Value;
    friend bool operator==(const GlobalCustomEvent&, const GlobalCustomEvent&) = default;
};

/// The right of a parallel sequence to run. It has to be disposed when the sequence ends.
class PararellToken {
public:
    PararellToken(std::shared_ptr<SequenceProcessor> processor, int priority);

    const std::shared_ptr<SequenceProcessor>& Processor() const { return m_processor; }
    int Priority() const { return m_priority; }

    /// Fires when another sequence takes over.
    Host::CancellationToken CancellationToken() const { return m_cancellationTokenSource.Token(); }
    void EmitCancel() { m_cancellationTokenSource.Cancel(); }

    Host::Observable<Host::Unit> OnDisposedAsObservable() const { return m_subjectDisposed; }
    void Dispose() { m_subjectDisposed.Fire(); }

private:
    Host::CancellationSource m_cancellationTokenSource;
    Host::OneShot<Host::Unit> m_subjectDisposed;
    std::shared_ptr<SequenceProcessor> m_processor;
    int m_priority;
};

class SequenceController final : public BaseVelinInGameController {
    using Unit = Host::Unit;
    template <class T>
    using Stream = Host::Observable<T>;
    using Token = Host::CancellationToken;
    using Reader = std::shared_ptr<SequenceReader>;
    using Processor = std::shared_ptr<SequenceProcessor>;

public:
    SequenceController();
    ~SequenceController() override;

    void OnVelinStart() override;
    void OnVelinClose() override;

    // ==== Loading: SequenceController.cpp ====

    /// Loads the sequence of the story's next node, and all sequences that it requires. Readers that are no longer
    /// needed are dropped.
    Host::Task<> LoadPrimarySequenceAsync(int index, Token token = {});

    /// Loads one more sequence, and all that are nested in it. Returns its reader, at once if the sequence is already
    /// loaded.
    Host::Task<Reader> RequestAdditionalSequenceAsync(int index, Token token = {});

    /// Forgets all load requests. Readers stay until the next call of `UnloadUnnessarySequence`.
    void ResetLoadRequests();

    /// Drops the readers that nobody has requested since the last reset.
    void UnloadUnnessarySequence();
    void Unload(int index);
    void ForceUnloadAll();

    /// Also lets go of the story's sequence, so that the next load reads the files anew. For authors, who change them
    /// while the story plays. Only between two nodes.
    void ForgetFiles();

    /// Empty when the sequence is not loaded, or not yet.
    Reader GetReader(int index) const;

    /// The scenes that the story's sequence needs, and what has to be preloaded for all sequences.
    const std::vector<std::string>& GetRequireScenes() const { return m_requireScenes; }
    const std::shared_ptr<PreloadSet>& GetRequirePreloadSet() const { return m_preloadSet; }

    /// Whether a sequence of the story was loaded. The functions below that concern it require one.
    bool HasStoryline() const { return m_storylineReader != nullptr; }

    int StartingAvatarIndex() const;

    /// Empty without a sequence.
    std::vector<std::string> CurrentListGlobalProps() const;

    // ==== Playing: SequenceControllerPlaying.cpp ====
    //
    // All of these return the processor's return value. When `StopAll` ends the sequence, the task ends normally; when
    // the caller's own token fires, the task is cancelled.

    /// Plays the loaded sequence of the story, as a normal sequence.
    Host::Task<int> PlayStorylineSequenceAsync(std::shared_ptr<ParamStoryline> storyline, Token token = {});

    /// Plays a normal sequence: the player can neither move nor interact meanwhile. A sequence given by its index is
    /// loaded first.
    Host::Task<int> PlaySequenceAsync(Processor processor, Token token = {});
    Host::Task<int> PlaySequenceAsync(int sequenceIndex, Token token = {});
    Host::Task<int> PlayPararellSequenceAsync(Processor processor, Token token = {});

    /// Ends every sequence that is playing, and cancels the waits of those in the queue.
    void StopAll();

    /// Returns a token that fires at the next `StopAll`, for sequences that were requested but have not begun to play.
    Token NextStop();

    /// Waits for the processor's turn, so that normal sequences play one after the other. The caller then has to play
    /// the sequence, or at least to hold a reserve token: the next turn comes when that ends.
    Host::Task<> WaitQueueAsync(Processor processor, Token token = {});

    /// Reserves the place of a normal sequence: one counts as playing until the returned token is disposed.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveToken(const Host::Identity& context);

    /// Creates a token for a parallel sequence, and cancels the tokens with the same or a lower priority.
    std::shared_ptr<PararellToken> CreatePararellToken(Processor processor, int priority);

    /// The highest priority of all parallel tokens; the lowest `int` if there is none.
    int GetCurrentPararellPriority() const;

    bool IsNormalPlaying() const { return !m_reserveContainerProcessor.IsEmpty(); }
    bool IsPararellPlaying() const { return !m_playingProcessorsPararell.empty(); }
    bool IsAnyPlaying() const { return IsNormalPlaying() || IsPararellPlaying(); }

    /// The processor of the story's sequence that is playing, or was the last to play. May be empty.
    const Processor& StorylineProcessor() const { return m_storylineProcessor; }

    bool IsEndOfStory(int result) const;
    bool IsNextSeemless(int result) const;

    Stream<Unit> OnBeforeStorylineProcessAsObservable() const { return m_subjectOnBeforeStorylineProcess; }

    /// Emit when the first normal sequence begins, and when the last one ends.
    Stream<Unit> OnFirstProcessStartedAsObservable() const;
    Stream<Unit> OnLastProcessEndedAsObservable() const;

    Stream<SequenceCustomEvent> CustomEventAsObservable() const { return m_subjectCustomEvent; }
    Stream<GlobalCustomEvent> GlobalCustomEventAsObservable() const { return m_subjectGlobalCustomEvent; }
    void EmitGlobalCustomEvent(std::string name, int value);

    /// For the debug screen: the normal sequences, or all that play or wait, with what is nested in them.
    std::string DumpPlayingProcessorName() const;
    std::string DumpPlayingProcessorDetailed(const std::string& separator) const;

    // ==== How fast the player goes, and what he may do: SequenceControllerModes.cpp ====

    void SetPlayerForwardMode(PlayerForwardType mode);
    Stream<PlayerForwardType> ForwardModeChangedAsObservable() const { return m_subjectForwardModeChanged; }

    bool IsAutoForward() const { return m_forwardMode == PlayerForwardType::Auto; }
    bool IsFastForward() const { return IsFastforwardAllowed() && m_forwardMode == PlayerForwardType::FastForward; }
    bool IsHardSkip() const { return m_forwardMode == PlayerForwardType::HardSkip; }
    bool IsAnySkip() const { return IsFastForward() || IsHardSkip(); }

    /// The first emits when the player starts to skip, in either mode; the second also when waits are cut short.
    const Stream<Unit>& SkipRequestedAsObservable() const { return m_obSkipRequested; }
    const Stream<Unit>& CancelOrSkipRequestedAsObservable() const { return m_cancelOrSkipRequested; }

    /// Cuts short whatever the playing sequences wait for.
    void RequestForceCancelWait() { m_subjectForceCancelWait.Publish(); }
    Stream<Unit> ForceCancelWaitAsObservable() const { return m_subjectForceCancelWait; }

    /// Wakes the sequences that wait for this call.
    void RequestAwakeWait() { m_subjectAwakeWait.Publish(); }
    Stream<Unit> AwakeWaitAsObservable() const { return m_subjectAwakeWait; }

    /// While it is locked, the player cannot confirm texts.
    bool IsNextButtonLocked() const { return m_isNextButtonLocked; }
    void SetIsNextButtonLocked(bool isLocked) { m_isNextButtonLocked = isLocked; }

    // What the player may do now: what the story's sequence says, unless a command overrides it until the node ends.

    bool IsSaveAllowed() const { return m_overrideSaveAllowed.Value(); }
    bool IsAutoForwardAllowed() const { return m_overrideAutoForwardAllowed.Value(); }
    bool IsFastforwardAllowed() const { return m_overrideFastforwardAllowed.Value(); }
    bool IsHardSkipAllowed() const { return m_overrideHardSkipAllowed.Value(); }
    bool IsAutoSaveAfterSequence() const { return m_overrideAutoSaveAfterSequence.Value(); }

    void SetSequenceOverrideSaveAllowed(bool isAllowed) { Override(m_overrideSaveAllowed, isAllowed); }
    void SetSequenceOverrideAutoForwardAllowed(bool isAllowed) { Override(m_overrideAutoForwardAllowed, isAllowed); }
    void SetSequenceOverrideFastforwardAllowed(bool isAllowed) { Override(m_overrideFastforwardAllowed, isAllowed); }
    void SetSequenceOverrideHardSkipAllowed(bool isAllowed) { Override(m_overrideHardSkipAllowed, isAllowed); }
    void SetSequenceOverrideAutoSaveAfterSequence(bool isSaved) { Override(m_overrideAutoSaveAfterSequence, isSaved); }

    void UnsetSequenceOverrideSaveAllowed() { Override(m_overrideSaveAllowed, {}); }
    void UnsetSequenceOverrideAutoForwardAllowed() { Override(m_overrideAutoForwardAllowed, {}); }
    void UnsetSequenceOverrideFastforwardAllowed() { Override(m_overrideFastforwardAllowed, {}); }
    void UnsetSequenceOverrideHardSkipAllowed() { Override(m_overrideHardSkipAllowed, {}); }
    void UnsetSequenceOverrideAutoSaveAfterSequence() { Override(m_overrideAutoSaveAfterSequence, {}); }

    // What the story's sequence itself says.

    bool IsDefaultMenuOpenable() const;
    bool IsDefaultSaveAllowed() const;
    bool IsDefaultAutoForwardAllowed() const;
    bool IsDefaultHardSkipAllowed() const;
    bool IsDefaultAutoSaveAfterSequence() const;

private:
    /// These fail before the first sequence of the story.
    const SequenceReader& StorylineReader() const;
    const DataSequence& StorylineData() const;

    // ---- Loading ----

    /// What a load adds to the scenes and preloads, and which required sequences it follows.
    enum class SequenceAdditionalType { Initial, Additional, IgnoreHeader };

    /// The indexes that one request has come across.
    using Visited = std::set<int>;

    Host::Task<> LoadSequenceAsync(int index, SequenceAdditionalType addType, std::shared_ptr<Visited> visited,
                                   Token token);
    Host::Task<Reader> LoadReaderAsync(int index, Token token);
    Host::Task<> WaitForLoadAsync(int index, Token token) const;
    void AddRequirements(SequenceAdditionalType addType, const SequenceReader& reader);

    Reader m_storylineReader;
    std::set<int> m_requestedSequenceIndexes;  // an index joins once its reader is there
    std::map<int, Host::Task<>> m_loadings;    // of the readers that are not there yet
    std::map<int, Reader> m_loadedReaders;
    std::shared_ptr<PreloadSet> m_preloadSet;
    std::vector<std::string> m_requireScenes;

    // ---- Playing ----

    struct QueueToken {
        Processor processor;
        Host::TaskSource<> turn;
    };

    Host::Task<int> PlayUntilStoppedAsync(Processor processor, Token token);
    void CheckDequeue();

    Processor m_storylineProcessor;
    Host::Subscription m_storylineEvents;
    std::optional<Host::CancellationSource> m_ctsPlay;
    std::vector<Processor> m_playingProcessorsNormal;
    std::vector<Processor> m_playingProcessorsPararell;
    std::deque<std::shared_ptr<QueueToken>> m_queuesToPlayNormal;
    std::vector<std::shared_ptr<PararellToken>> m_tokensPararell;
    ReserveContainer m_reserveContainerProcessor;
    Host::Subject<Unit> m_subjectOnBeforeStorylineProcess;
    Host::Subject<SequenceCustomEvent> m_subjectCustomEvent;
    Host::Subject<GlobalCustomEvent> m_subjectGlobalCustomEvent;

    // ---- Modes ----

    using Permission = OverridableProperty<bool>;

    static void Override(Permission& permission, std::optional<bool> value);
    std::vector<Permission*> Permissions();
    void SetDefaults();
    void UnsetAllOverrides();

    void SubscribeGeneral();
    void SubscribeMainProgress();
    void SubscribeProcessSoftSkip();
    void LeaveForwardMode(PlayerForwardType mode);
    void OnNextButtonPressed();
    void OnAutoModeChangeButton();

    PlayerForwardType m_forwardMode = PlayerForwardType::Normal;
    bool m_isNextButtonLocked = false;
    Permission m_overrideSaveAllowed{true};
    Permission m_overrideAutoForwardAllowed{true};
    Permission m_overrideFastforwardAllowed{true};
    Permission m_overrideHardSkipAllowed{true};
    Permission m_overrideAutoSaveAfterSequence{true};
    Host::Subject<Unit> m_subjectAwakeWait;
    Host::Subject<Unit> m_subjectForceCancelWait;
    Host::Subject<PlayerForwardType> m_subjectForwardModeChanged;
    Stream<Unit> m_obSkipRequested;
    Stream<Unit> m_cancelOrSkipRequested;
};

}  // namespace Fennic::Velin
