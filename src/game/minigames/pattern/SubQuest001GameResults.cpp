// What follows a judged answer, the end of the game, and the banners that pace it.
#include "engine/scenes/placed/SequenceComponents.h"
#include "game/minigames/pattern/Banners.h"
#include "game/minigames/pattern/ObjectMove.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001Game.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/minigames/steps/PlayIfSetAsync.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::SubQuest {
namespace {

constexpr float GameOverClosing = 2;        // seconds for which the banner stays while the window closes
constexpr float GuideShareOfBanner = 0.4f;  // the guide appears when so much of its banner's time has passed
constexpr float GuideDepth = 0.2f;          // metres behind the holder

}  // namespace

// ---- After an answer ----

Host::Task<> SubQuest001Game::ResultSuccessRoutineAsync(Token token) {
    // A solved pattern counts before anything else happens, because the test for the end and the
    // choice of interval talks below both use the new number.
    ++m_step;
    ChangeAllButtonState(InteractableState::Locked);
    const auto& hooks = m_behaviour->Sound()->Game;
    (m_prevResult == PrevResult::Success ? hooks.OnSuccessTwice : hooks.OnSuccess).Invoke();
    // Must stay below the choice of the hook, which reads the result of the answer before this
    // one.
    m_prevResult = PrevResult::Success;
    m_behaviour->BackPanel()->ChangeColorWarning(false);
    co_await PlayCutIn(CutInType::Play_Clear, token);
    // With three patterns, the third success raises `m_step` from 2 to 3, and 3 >= 3 ends the
    // game. That path skips the reaction here, since the complete routine plays one of its own.
    if (m_step >= std::ssize(Data().PatternData->Patterns)) {
        ChangePhase(Phase::Result_Complete);
        co_return;
    }

    co_await ReactAsync(Timing().SuccessVoiceSequenceBeforeDelay, Voices().SuccessReaction,
                        Timing().SuccessVoiceSequenceAfterDelay, token);
    // The loop suspends while a talk plays, so it runs over a copy: if the behaviour's list
    // changed meanwhile, iterators into it could become invalid.
    for (const auto& interval : std::vector(m_behaviour->IntervalSequences)) {
        // `m_step` counts solved patterns, so the next one has the number `m_step + 1`: after the
        // first success `m_step` is 1, and talks with timing 2 play. Entries with equal timing
        // play one after another, in list order.
        if (interval.Timing == m_step + 1) {
            co_await StateSequence::PlayIfSetAsync(interval.Sequence, token);
        }
    }
    ChangePhase(Phase::QuestionReady);
}

Host::Task<> SubQuest001Game::ResultMissRoutineAsync(Token token) {
    --m_life;
    const auto& hooks = m_behaviour->Sound()->Game;
    (m_prevResult == PrevResult::Failed ? hooks.OnFailedTwice : hooks.OnFailed).Invoke();
    ChangeAllButtonState(InteractableState::Locked);
    hooks.OnFailed.Invoke();  // so a first miss raises it twice
    m_prevResult = PrevResult::Failed;
    // The panel keeps a life count of its own, so this call has to go with each decrement of
    // `m_life`.
    m_behaviour->BackPanel()->SubLife();

    // Read once, before the first wait, so that the banner and the voice agree on the reason.
    const bool isTimeUp = m_missReason == MissReason::TimeUp;
    co_await PlayCutIn(isTimeUp ? CutInType::TimeUp : CutInType::Miss, token);
    co_await ReactAsync(Timing().FailedVoiceSequenceBeforeDelay,
                        isTimeUp ? Voices().TimeupReaction : Voices().MissReaction,
                        Timing().FailedVoiceSequenceAfterDelay, token);
    // `m_step` is left as it was, so a miss brings the game no nearer to its end by success. A
    // miss with one life left makes `m_life` 0 and fails the game.
    ChangePhase(m_life <= 0 ? Phase::Result_Failed : Phase::QuestionReady);
}

/// Plays one of the reactions `lines`, between two waits of so many seconds.
Host::Task<> SubQuest001Game::ReactAsync(float before, std::vector<int> lines, float after, Token token) {
    // `lines` is taken by value, so that the coroutine owns the list and it outlives this first
    // wait.
    co_await Host::Delay(before, token);
    co_await m_behaviour->PlayRurVoiceSequence(lines, token);
    co_await Host::Delay(after, token);
}

// ---- The end ----

Host::Task<> SubQuest001Game::ResultCompleteRoutineAsync(Token token) {
    // `m_life` falls by one with each miss, so it still equals the starting count only if there
    // was none.
    const bool isPerfect = m_life == Data().DifficultyData->LifeCount;
    const auto& hooks = m_behaviour->Sound()->Game;
    (isPerfect ? hooks.OnGameEnd_Perfect : hooks.OnGameEnd_Success).Invoke();
    m_behaviour->BackPanel()->ChangeColorSafe(false);
    // The buttons have to be back before the banner, because the closing banner switches them off.
    co_await GatherButtonsAsync(Timing().CompleteButtonMoveTime, Timing().CompleteButtonMoveDelay, token);
    co_await PlayCutIn(isPerfect ? CutInType::Perfect : CutInType::GameClear, token);
    co_await ReactAsync(Timing().CompleteVoiceSequenceBeforeDelay, Voices().ClearReaction,
                        Timing().CompleteVoiceSequenceAfterDelay, token);
    co_await CleanUpAsync(ResultType::Success, token);
}

Host::Task<> SubQuest001Game::ResultFailedRoutineAsync(Token token) {
    m_behaviour->Sound()->Game.OnGameEnd_Failed.Invoke();
    m_behaviour->BackPanel()->ChangeColorError(false);
    // The same order as after a win: gather, banner, voice, cleanup. The banner for `GameOver`
    // closes the window in its own way.
    co_await GatherButtonsAsync(Timing().GameOverButtonMoveTime, Timing().GameOverButtonMoveDelay, token);
    co_await PlayCutIn(CutInType::GameOver, token);
    co_await ReactAsync(Timing().GameOverVoiceSequenceBeforeDelay, Voices().GameOverReaction,
                        Timing().GameOverVoiceSequenceAfterDelay, token);
    co_await CleanUpAsync(ResultType::Failed, token);
}

/// Moves the buttons back into their ring within `time` seconds, and waits `after` more.
Host::Task<> SubQuest001Game::GatherButtonsAsync(float time, float after, Token token) {
    // The moves are launched without being awaited, so all buttons travel at once. The first delay
    // below lasts as long as one move and stands in for their end: with a time of 2 and an `after`
    // of 1, the method takes about 3 seconds, however many buttons there are.
    for (const ButtonInfos& info : m_activeButtons) {
        Launch(ObjectMove(info.Button->Place(), info.MovedPosition, info.InitialPosition, time, Host::Ease::InOutCubic,
                          token));
    }
    co_await Host::Delay(time, token);
    co_await Host::Delay(after, token);
}

Host::Task<> SubQuest001Game::CleanUpAsync(ResultType result, Token token) {
    m_behaviour->Sound()->Game.OnCleanup.Invoke();
    co_await Host::NextFrame(token);
    m_behaviour->Sound()->Game.OnCleanupAfter.Invoke();
    // Comes last, so that both cleanup hooks have been raised by the time the game is reported as
    // finished.
    FinishGame(result);
}

// ---- Banners ----

/// Ends after the banner and the wait that follows it. Banners never overlap: one that comes early waits its turn.
Host::Task<> SubQuest001Game::PlayCutIn(CutInType type, Token token) {
    if (m_playingCutIn) {
        co_await Host::WaitWhile([this] { return m_playingCutIn; }, token);
    }
    m_playingCutIn = true;
    // Has to precede the start of the banner, whose sound and looks depend on the type set here.
    m_behaviour->BackPanel()->SetCutIn(type);
    // The type must have an entry in the banner table, as the result is dereferenced at once.
    const Banner& banner = *Banner::Of(type);
    co_await (banner.kind == BannerKind::A ? PlayCutInA(banner, token) : PlayCutInB(banner, token));
    // `afterTime` is a pointer to a member and picks the field of the timing settings that belongs
    // to this banner. The wait is part of the banner's turn, so the flag falls only after it.
    co_await Host::Delay(Timing().*banner.afterTime, token);
    m_playingCutIn = false;
}

// Banners of this kind also move the window: `GameStart` opens it, and the others close it and
// switch off the buttons. `banner` is a copy held by the coroutine.
Host::Task<> SubQuest001Game::PlayCutInA(Banner banner, Token token) {
    const Host::Ref<SubQuest001BackPanel> panel = m_behaviour->BackPanel();
    panel->StartCutInA();
    co_await Host::Delay(Timing().*banner.time, token);
    if (banner.type == CutInType::GameStart) {
        co_await panel->OpenWindowRoutine(token);
    } else {
        if (banner.type == CutInType::GameOver) {
            co_await panel->CloseFailedWindowRoutine(token);
            // The close routine returns as soon as its animation has started, so this delay is
            // what keeps the banner up during the closing.
            co_await Host::Delay(GameOverClosing, token);
        } else {
            co_await panel->CloseWindowRoutine(token);
        }
        for (const ButtonInfos& info : m_activeButtons) {
            info.Button->Self()->SetActive(false);
        }
    }
    panel->EndCutInA();
}

Host::Task<> SubQuest001Game::PlayCutInB(Banner banner, Token token) {
    m_behaviour->BackPanel()->StartCutInB();
    float time = Timing().*banner.time;
    // The wait is split without changing its total: with a banner time of 5, the guide appears
    // after 5 * 0.4 = 2 seconds and the banner ends 5 * 0.6 = 3 seconds later.
    if (banner.type == CutInType::Memory_Start) {
        co_await Host::Delay(time * GuideShareOfBanner, token);
        ShowGuideParticle();
        time *= 1 - GuideShareOfBanner;
    }
    co_await Host::Delay(time, token);
    m_behaviour->BackPanel()->EndCutInB();
}

void SubQuest001Game::ShowGuideParticle() {
    // If no position can be found now, the last known one is used again.
    m_guideInitialPosition = SightOfHeart(GuideDepth).value_or(m_guideInitialPosition);
    m_behaviour->GuideParticle->Place()->SetPosition(m_guideInitialPosition);
    m_behaviour->GuideParticle->SetActive(true);
}

}  // namespace Fennic::Solvane::SubQuest
