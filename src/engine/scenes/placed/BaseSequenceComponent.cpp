/*
 * Plays the component's command list through one processor, loading the list when it is first
 * needed. A direct play passes the mode and load checks, waits for its turn, prepares the
 * processor and takes the normal or the parallel path, which hands the processor to the sequence
 * manager. A play by a command skips the mode and the queue and runs the processor itself. Both
 * kinds share `m_isProcessing`, so that the processor serves one play at a time.
 */
#include "engine/scenes/placed/BaseSequenceComponent.h"

#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "foundation/core/ReserveScope.h"
#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {

using Host::CancellationSource;

BaseSequenceComponent::BaseSequenceComponent() : m_processor(std::make_shared<SequenceProcessor>()) {
    WhenDestroyed([this] { m_subscriptionsOfLoad.Clear(); });
}

void BaseSequenceComponent::OnDestroyed() {
    for (const auto& object : m_objectReferences) {
        Host::Destroy(object);
    }
}

Host::Ref<SequenceProcessor> BaseSequenceComponent::Processor() const {
    return m_processor;
}

// ---- Loading ----

bool BaseSequenceComponent::IsLoadFailedOrCancelled() const {
    return m_loadState == LoadStateType::Cancelled || m_loadState == LoadStateType::Failed;
}

void BaseSequenceComponent::SetMarkNeedsReload() {
    // Other states stay as they are. Replacing Processing would release the callers that wait in
    // `LoadCommandsAsync` and let a second load start beside the first.
    if (IsLoaded()) {
        m_loadState = LoadStateType::NotLoaded;
    }
}

Host::Task<bool> BaseSequenceComponent::LoadCommandsAsync(Token token) {
    if (m_loadState == LoadStateType::Processing) {
        // Shares the outcome of the load that is already running. Cancelling this token ends the
        // wait, not that load.
        co_await Host::WaitWhile([this] { return m_loadState == LoadStateType::Processing; }, token);
        co_return !IsLoadFailedOrCancelled();
    }
    if (!IsLoaded()) {
        m_loadState = LoadStateType::Processing;
        // The inner call turns exceptions into a state, so that Processing does not stay behind
        // and hold up the waiting callers.
        m_loadState = co_await InternalLoadCommandsAsync(CancellationSource::Linked(token, Lifetime()).Token());
    }
    co_return IsLoaded();
}

Host::Task<BaseSequenceComponent::LoadStateType> BaseSequenceComponent::InternalLoadCommandsAsync(Token token) {
    try {
        if (!co_await InternalBeforeLoadCommandsAsync(token)) {
            co_return LoadStateType::Cancelled;
        }
        m_processor->SetName(SequenceName());
        m_processor->SetSourceContext(this);
        co_await m_processor->LoadFromCommandContainerAsync(*this, token);
        // A load that returns normally after its token was cancelled still counts as cancelled,
        // and makes no subscriptions.
        token.ThrowIfCancelled();
        m_processor->SetGameObjectReference(m_objectReferences);
        SubscribeAfterLoad();
        co_return LoadStateType::Completed;
    } catch (const Host::CancelledException&) {
        co_return LoadStateType::Cancelled;
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
        co_return LoadStateType::Failed;
    }
}

void BaseSequenceComponent::SubscribeAfterLoad() {
    // A reload comes through here again, and would otherwise add a second set of subscriptions.
    m_subscriptionsOfLoad.Clear();
    m_processor->ReaderPreloads()
        ->AfterPreloadAsObservable()
        .Subscribe([processor = m_processor] { processor->RequestProcessAfterPreload(); })
        .AddTo(m_subscriptionsOfLoad);
    if (m_processParallelly && m_usePararellAutoCancel) {
        VelinManager::Sequence()
            ->OnFirstProcessStartedAsObservable()
            .Subscribe([this] { StopPlaying(); })
            .AddTo(m_subscriptionsOfLoad);
    }
}

bool BaseSequenceComponent::IsPlayable() const {
    return IsDirectPlayAllowed() && !IsLoadFailedOrCancelled() && !m_isProcessing && m_waitingPlays == 0 &&
           (m_processParallelly || m_bypassAnotherSequence || !VelinManager::Sequence()->IsNormalPlaying());
}

// ---- Direct plays ----

Host::Task<int> BaseSequenceComponent::PlayAsync(Token token) {
    return PlayAsync(InputValueOnPlay().GetValue(m_processor.get()), std::move(token));
}

Host::Task<int> BaseSequenceComponent::PlayAsync(int inputValue, Token token) {
    if (!IsDirectPlayAllowed()) {
        co_return NotPlayed;
    }
    // Set before the first wait, so that under OnlyOnce a second call is refused even while the
    // first one still waits or loads. An attempt that ends in `NotPlayed` below counts too.
    m_isProcessOnce = true;
    if (IsLoadFailedOrCancelled()) {
        co_return NotPlayed;
    }
    // Waiting plays count as well: between the end of one play and the start of the next,
    // `m_isProcessing` is false, and a newcomer could overtake them.
    if (m_isProcessing || m_waitingPlays > 0) {
        if (!m_waitUntilPlayable) {
            co_return NotPlayed;
        }
        co_await WaitForOwnTurnAsync(token);
    }
    m_isProcessing = true;
    const Host::Finally ended([this] { m_isProcessing = false; });
    PrepareProcessor(inputValue, m_processParallelly);
    m_ctsMain = CancellationSource::Linked(token, m_autoCancelOnDestroy ? Lifetime() : Token());
    const int result = co_await (m_processParallelly ? InternalPlaySinglePararellAsync(m_ctsMain.Token())
                                                     : InternalPlaySingleNormalAsync(m_ctsMain.Token()));
    // Without `m_autoCancelOnDestroy` the sequence can reach its end after the component is
    // destroyed. The caller then still gets a cancellation, and no result is published.
    Lifetime().ThrowIfCancelled();
    if (result >= 0) {
        m_eventOnEnd.Invoke(result);
    }
    co_return result;
}

bool BaseSequenceComponent::IsDirectPlayAllowed() const {
    switch (m_processModeOnPlay) {
        case ProcessModeType::Default:
            return true;
        case ProcessModeType::OnlyOnce:
            return !m_isProcessOnce;
        case ProcessModeType::FromCommandOnly:
            return false;
    }
    throw Host::ArgumentOutOfRangeException("ProcessModeOnPlay", Host::EnumText(m_processModeOnPlay),
                                            "ProcessModeOnPlay is out of range");
}

/// Plays that wait here go on one by one, in the order in which they came. They need no list for that: frame waits end
/// in the order in which they began, and the first play sets `m_isProcessing` before the next one looks.
Host::Task<> BaseSequenceComponent::WaitForOwnTurnAsync(Token token) {
    ++m_waitingPlays;
    // A cancelled wait is counted off too. Otherwise the count would stay above 0 and `IsPlayable`
    // would remain false.
    const Host::Finally left([this] { --m_waitingPlays; });
    const auto wanted = CancellationSource::Linked(token, Lifetime(), VelinManager::Sequence()->NextStop());
    co_await Host::WaitWhile([this] { return m_isProcessing; }, wanted.Token());
}

// Needed before each play, because the processor is kept between plays and would still hold the
// previous input value and objects.
void BaseSequenceComponent::PrepareProcessor(int inputValue, bool isParallel) {
    m_processor->SetIsMarkedAsPararell(isParallel);
    m_processor->SetInputValue(inputValue);
    m_processor->SetGameObjectReference(m_objectReferences);
}

Host::Task<int> BaseSequenceComponent::InternalPlaySingleNormalAsync(Token token) {
    const auto sequences = VelinManager::Sequence();
    // Taken before the queue and the load, so that a stop during either is noticed by the check
    // before the play.
    const Token stopped = sequences->NextStop();
    if (!m_bypassAnotherSequence && sequences->IsNormalPlaying()) {
        if (!m_waitUntilPlayable) {
            co_return NotPlayed;
        }
        // A play that has not begun when its scene goes must not play in the next one.
        co_await sequences->WaitQueueAsync(m_processor, CancellationSource::Linked(token, Lifetime()).Token());
    }
    const ReserveScope playing(sequences->CreateReserveToken(this));
    if (!co_await LoadCommandsAsync(token)) {
        co_return NotPlayed;
    }
    stopped.ThrowIfCancelled();
    co_return co_await sequences->PlaySequenceAsync(m_processor, token);
}

Host::Task<int> BaseSequenceComponent::InternalPlaySinglePararellAsync(Token token) {
    const auto sequences = VelinManager::Sequence();
    const Token stopped = sequences->NextStop();
    // An equal priority may play: if the current one is 2, a play of 1 is refused and a play of 2
    // goes on. A refused play does not load the list.
    const bool isOutranked = m_usePararellAutoCancel && m_pararellPriority < sequences->GetCurrentPararellPriority();
    if (isOutranked || !co_await LoadCommandsAsync(token)) {
        co_return NotPlayed;
    }
    stopped.ThrowIfCancelled();
    if (!m_usePararellAutoCancel) {
        co_return co_await sequences->PlayPararellSequenceAsync(m_processor, token);
    }
    // Created after the load, so a play whose list fails to load takes no token.
    const auto right = sequences->CreatePararellToken(m_processor, m_pararellPriority);
    const Host::Finally released([&] { right->Dispose(); });
    const auto linked = CancellationSource::Linked(token, right->CancellationToken());
    co_return co_await sequences->PlayPararellSequenceAsync(m_processor, linked.Token());
}

// ---- Plays by a command ----

Host::Task<int> BaseSequenceComponent::PlayByCommandAsync(bool processParallelly, Token token) {
    return PlayByCommandAsync(InputValueOnPlay().GetValue(m_processor.get()), processParallelly, std::move(token));
}

Host::Task<int> BaseSequenceComponent::PlayByCommandAsync(int inputValue, bool processParallelly, Token token) {
    if (m_isProcessing || IsLoadFailedOrCancelled()) {
        co_return NotPlayed;
    }
    // Set before the load, so that direct plays arriving meanwhile wait for this one or are
    // refused.
    m_isProcessing = true;
    const Host::Finally ended([this] { m_isProcessing = false; });
    PrepareProcessor(inputValue, processParallelly);
    if (!co_await LoadCommandsAsync(token)) {
        co_return NotPlayed;
    }
    // Runs the processor directly instead of through the sequence manager, so neither the
    // manager's queue nor the parallel priorities are consulted.
    const int result = co_await m_processor->PlayAsync(token);
    m_eventOnEnd.Invoke(result);
    co_return result;
}

}  // namespace Fennic::Velin
