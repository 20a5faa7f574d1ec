// Plays sequences: that of the story, normal and parallel ones.
#include "engine/core/sequences/SequenceController.h"

#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/state/ParamStoryline.h"
#include "engine/state/VelinStateController.h"
#include "foundation/core/ReserveScope.h"
#include "host/frame/Finally.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <limits>
#include <ranges>

namespace Fennic::Velin {

InvalidSequenceReturnValueException::InvalidSequenceReturnValueException(int returnCode)
    : VelinException(fmt::format("Sequence returned error code ({}).", returnCode)), m_returnCode(returnCode) {}

PararellToken::PararellToken(std::shared_ptr<SequenceProcessor> processor, int priority)
    : m_processor(std::move(processor)), m_priority(priority) {}

namespace {

using Processors = std::vector<std::shared_ptr<SequenceProcessor>>;
using Reservation = std::shared_ptr<ReserveContainer::ScopeToken>;

/// Returns nothing while there is no interaction controller.
Reservation StopInteraction() {
    const auto& interaction = Neighbours::Find<IVelinInteractionController>();
    return interaction ? interaction->CreateReserveTokenInteractionMode(
                             IVelinInteractionController::ModeReserveType::FalseBySequence)
                       : nullptr;
}

// Gives nothing as well while there is no locomotion controller, so a sequence can play without
// one.
Reservation StopMovement() {
    const auto& locomotion = Neighbours::Find<ILocomotionController>();
    return locomotion
               ? locomotion->CreateReserveTokenLocomotionMode(ILocomotionController::ModeReserveType::NoMoveBySequence)
               : nullptr;
}

void AddPlaying(Processors& playing, const std::shared_ptr<SequenceProcessor>& processor) {
    // The same processor twice in one list would break the clean-up, because std::erase takes out
    // all equal entries at once. The callers set up their removal only after this call, so a
    // refused duplicate does not remove the entry of the run in progress. Each list is checked on
    // its own.
    if (std::ranges::count(playing, processor) > 0) {
        throw Host::InvalidOperationException(
            fmt::format("Processor duplication detected. SequenceIndex = {}", processor->SequenceIndex()));
    }
    playing.push_back(processor);
}

}  // namespace

// ---- The three ways to play ----

Host::Task<int> SequenceController::PlayStorylineSequenceAsync(std::shared_ptr<ParamStoryline> storyline, Token token) {
    // Only a running processor is in the way. A finished one may still be stored here and is
    // replaced below.
    if (m_storylineProcessor && m_storylineProcessor->IsPlaying()) {
        throw Host::InvalidOperationException("Storyline Sequence Processor is still in progress.");
    }
    const int index = StorylineReader().SequenceIndex();
    const auto processor = std::make_shared<SequenceProcessor>(m_storylineReader);
    m_storylineProcessor = processor;
    // The context, input and state values have to be there before RequestProcessAfterPreload,
    // which hands the processor to its commands and lets them read from it.
    processor->SetSourceContext(VelinManager::Instance());
    processor->SetInputValue(storyline->InputValue);
    processor->SetStateValues(VelinManager::States()->GetFileSequenceValues(index));
    processor->RequestProcessAfterPreload();
    // Events of the commands are passed on with the index of the sequence, which the processor's
    // own event does not carry.
    m_storylineEvents = processor->CustomEventAsObservable().Subscribe(
        [this, index](const CustomEvent& event) { m_subjectCustomEvent.Publish({index, event.Name, event.Value}); });
    // SetDefaults and the check for a held skip button run on this event. It therefore comes after
    // the processor has been stored and before the first command plays.
    m_subjectOnBeforeStorylineProcess.Publish();
    co_await PlaySequenceAsync(processor, std::move(token));
    // A skip lasts for one sequence of the story. StopAll also leads here, since
    // PlayUntilStoppedAsync then returns normally, but an exception passes by and leaves the mode
    // as it is.
    if (IsAnySkip()) {
        SetPlayerForwardMode(PlayerForwardType::Normal);
    }
    co_return processor->ReturnValue();
}

// Does not wait for a turn; that is what WaitQueueAsync is for. The locals go in reverse order at
// the end: movement and interaction are given back first, then the reservation, and last the
// processor leaves the list and the next one gets its turn. So the next sequence does not begin
// while this one still holds its reservations.
Host::Task<int> SequenceController::PlaySequenceAsync(Processor processor, Token token) {
    AddPlaying(m_playingProcessorsNormal, processor);
    const Host::Finally removed([&] {
        std::erase(m_playingProcessorsNormal, processor);
        CheckDequeue();
    });
    const ReserveScope playing(CreateReserveToken(this));
    const ReserveScope noInteraction(StopInteraction());
    const ReserveScope noMovement(StopMovement());
    co_return co_await PlayUntilStoppedAsync(processor, std::move(token));
}

// Loads the sequence, works out its input value from its own data and then plays it as a normal
// one. The input is set before RequestProcessAfterPreload, so that the commands find it there.
Host::Task<int> SequenceController::PlaySequenceAsync(int sequenceIndex, Token token) {
    const Reader reader = co_await RequestAdditionalSequenceAsync(sequenceIndex, token);
    if (!reader) {
        throw FailedToLoadSequenceException(sequenceIndex);
    }
    const auto processor = std::make_shared<SequenceProcessor>(reader);
    processor->SetInputValue(reader->SequenceData()->InputValueOnPlay().GetValue(processor.get()));
    processor->RequestProcessAfterPreload();
    co_return co_await PlaySequenceAsync(processor, token);
}

// Reserves nothing and takes no part in the queue, so the player can still walk and interact.
// StopAll ends it all the same, through PlayUntilStoppedAsync.
Host::Task<int> SequenceController::PlayPararellSequenceAsync(Processor processor, Token token) {
    AddPlaying(m_playingProcessorsPararell, processor);
    const Host::Finally removed([&] { std::erase(m_playingProcessorsPararell, processor); });
    co_return co_await PlayUntilStoppedAsync(processor, std::move(token));
}

Host::Task<int> SequenceController::PlayUntilStoppedAsync(Processor processor, Token token) {
    // Two tokens can end the run, and they differ for the caller. If StopAll did it, the exception
    // is swallowed and the result is -1, which the processor sets when cancelled. If only the
    // caller's own token did it, the exception goes on to him. If both are cancelled, the stop
    // wins.
    const Token stopped = NextStop();
    const auto linked = Host::CancellationSource::Linked(token, stopped);
    try {
        co_await processor->PlayAsync(linked.Token());
    } catch (const Host::CancelledException&) {
        if (!stopped.IsCancelled()) {
            throw;
        }
    }
    co_return processor->ReturnValue();
}

/// The queue is emptied first, or the next one would begin as soon as the running one has ended.
void SequenceController::StopAll() {
    // The queue is taken out of the member before anyone is told. A cancelled waiter erases itself
    // from m_queuesToPlayNormal, which would disturb a loop over that same queue.
    for (const auto& waiter : std::exchange(m_queuesToPlayNormal, {})) {
        waiter->turn.SetCancelled();
    }
    if (m_ctsPlay) {
        m_ctsPlay->Cancel();
    }
}

Host::CancellationToken SequenceController::NextStop() {
    // Sequences that begin before the next StopAll share one source, so a single Cancel ends them
    // all, normal and parallel. A cancelled source stays cancelled, so the first sequence after a
    // stop needs a new one, or it would end at once.
    if (!m_ctsPlay || m_ctsPlay->IsCancelled()) {
        m_ctsPlay.emplace();
    }
    return m_ctsPlay->Token();
}

// ---- The queue of normal sequences ----

Host::Task<> SequenceController::WaitQueueAsync(Processor processor, Token token) {
    // With nothing playing there is no wait at all. Otherwise the caller stays in line until
    // CheckDequeue gives it the turn, StopAll cancels it or its own token does. The turn alone
    // does not enter the processor as playing; the caller has to play it.
    if (m_playingProcessorsNormal.empty()) {
        co_return;
    }
    const auto waiter = std::make_shared<QueueToken>(std::move(processor));
    m_queuesToPlayNormal.push_back(waiter);
    // Needed when the wait is cancelled. After a regular turn CheckDequeue has already taken the
    // waiter out, and nothing is left to erase.
    const Host::Finally left([&] { std::erase(m_queuesToPlayNormal, waiter); });
    co_await waiter->turn.Async(std::move(token));
}

/// Starts the next waiting sequence if no normal one plays.
void SequenceController::CheckDequeue() {
    if (m_playingProcessorsNormal.empty() && !m_queuesToPlayNormal.empty()) {
        // The pointer is copied because pop_front drops the one in the queue. The waiter is
        // removed before its turn is set, so that a call of CheckDequeue from within the woken
        // code cannot pick it again.
        const auto next = m_queuesToPlayNormal.front();
        m_queuesToPlayNormal.pop_front();
        next->turn.SetResult();
    }
}

// For a sequence played by PlaySequenceAsync, the processor is still in the list when its token
// goes, so CheckDequeue does nothing then and the removal from the list hands on the turn.
Reservation SequenceController::CreateReserveToken(const Host::Identity& context) {
    const Reservation reservation = m_reserveContainerProcessor.CreateReserveToken(context);
    // A sequence may get its turn and give up without playing. Then it is the turn of the next one.
    reservation->OnDisposeAsObservable()
        .Where([this] { return !IsNormalPlaying(); })
        .Subscribe([this] { CheckDequeue(); })
        .AddTo(this);
    return reservation;
}

// Follows the reservations, not single sequences. If A and B overlap, there is one start with A
// and one end after the last of the two. PlayPararellSequenceAsync makes no reservation and so
// does not count.
Host::Observable<Host::Unit> SequenceController::OnFirstProcessStartedAsObservable() const {
    return m_reserveContainerProcessor.OnFirstReservedAsObservable();
}

Host::Observable<Host::Unit> SequenceController::OnLastProcessEndedAsObservable() const {
    return m_reserveContainerProcessor.OnLastRemovedAsObservable();
}

// ---- Priorities of parallel sequences ----

std::shared_ptr<PararellToken> SequenceController::CreatePararellToken(Processor processor, int priority) {
    // A newcomer cancels those of equal or lower priority: with 5, the tokens of 3 and 5 are told
    // to cancel and one of 7 stays. EmitCancel does not take them off the list; they leave it when
    // they are disposed.
    const auto living = m_tokensPararell;  // their owners may dispose of them meanwhile
    for (const auto& token : living) {
        if (token->Priority() <= priority) {
            token->EmitCancel();
        }
    }
    const auto token = std::make_shared<PararellToken>(std::move(processor), priority);
    m_tokensPararell.push_back(token);
    token->OnDisposedAsObservable()
        .Subscribe([this, disposed = token.get()] {
            std::erase_if(m_tokensPararell, [&](const auto& living) { return living.get() == disposed; });
        })
        .AddTo(this);
    return token;
}

int SequenceController::GetCurrentPararellPriority() const {
    // With no token the result is the lowest int, which no priority is below. Cancelled tokens
    // count until they are disposed.
    int highest = std::numeric_limits<int>::min();
    for (const auto& token : m_tokensPararell) {
        highest = std::max(highest, token->Priority());
    }
    return highest;
}

// ---- What follows, and what others are told ----

bool SequenceController::IsEndOfStory(int result) const {
    return StorylineReader().IsEndOfStory(result);
}

bool SequenceController::IsNextSeemless(int result) const {
    return StorylineReader().IsNextSeemless(result);
}

// Carries no sequence index, unlike the events that PlayStorylineSequenceAsync passes on.
void SequenceController::EmitGlobalCustomEvent(std::string name, int value) {
    m_subjectGlobalCustomEvent.Publish({std::move(name), value});
}

std::string SequenceController::DumpPlayingProcessorName() const {
    return fmt::format("{}", fmt::join(m_playingProcessorsNormal | std::views::transform([](const auto& playing) {
                                           return playing->ToString();
                                       }),
                                       ","));
}

std::string SequenceController::DumpPlayingProcessorDetailed(const std::string& separator) const {
    // Lists the normal ones first, then the parallel ones, then those still waiting for their
    // turn. The list is a copy, so the members stay as they are.
    Processors all = m_playingProcessorsNormal;
    std::ranges::copy(m_playingProcessorsPararell, std::back_inserter(all));
    std::ranges::transform(m_queuesToPlayNormal, std::back_inserter(all), &QueueToken::processor);
    const auto toText = [](const auto& processor) { return processor->GetDebugProcessorString(0, true); };
    return fmt::format("{}", fmt::join(all | std::views::transform(toText), separator));
}

}  // namespace Fennic::Velin
