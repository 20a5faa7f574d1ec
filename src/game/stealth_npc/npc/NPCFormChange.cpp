/*
 * Fades an NPC between a fish and a human figure, and swaps that figure for a second one while he
 * talks. Each frame derives the next state from the wanted type and the talk processor, and a new
 * state appends a coroutine to `m_curentTask`, so changes of form run one after another. The style
 * requests run beside this chain and meet it through `m_state`, `m_humanChanging` and
 * `m_toTalkRequesting`. No form is chosen until the wanted fish and the idle figure are set up.
 */
#include "game/stealth_npc/npc/NPCFormChange.h"

#include "engine/core/sequences/CommandUtility.h"
#include "foundation/core/IfThere.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/picture/particles/Particles.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::NPC {
namespace {

// Seconds.
constexpr float FishFade = 0.1f;
constexpr float SparkleTime = 0.3f;  // between the fish and the figure
constexpr float FigureFade = 0.2f;
constexpr float PoseFade = 0.3f;

}  // namespace

void NPCFormChange::OnCreated() {
    m_talkProcessor = Self()->Get<NPCTalkProcessor>();
    m_heartRenderer = Heart ? Heart->GetBelow<Host::Visual>(Host::Inactive::Include) : nullptr;
    m_farSleepPropState.MinAlpha = 0.2f;
    m_farWakePropState.SetupAnimationState("ani_v0010_fish3_01_idle0", "ani_v0010_fish3_01_change01", "");
    m_farWakePropState.RequestSetupRenderer(FarWakeProp);
    m_farSleepPropState.RequestSetupRenderer(FarSleepProp);
    m_idlePropState.RequestSetupRenderer(IdleProp);
    m_talkingPropState.RequestSetupRenderer(TalkingProp);
}

void NPCFormChange::OnFrame() {
    UpdateMaterial();
    UpdateFishPosition();
    UpdateState();
}

void NPCFormChange::RequestFormChangeType(FormChangeType type) {
    m_formChangeType = type;
    // During a talk only the wish is stored, and `UpdateState` switches the parents once the talk
    // is over. `GetTargetFish` follows the new type at once.
    if (!m_talkProcessor || !m_talkProcessor->Talking()) {
        SwitchParents();
    }
}

void NPCFormChange::SwitchParents() {
    // Recorded even for a type outside the range below, which would otherwise be tried again in
    // every frame. `Normal` keeps both parents active, as he can take either form.
    m_switchedType = m_formChangeType;
    if (m_formChangeType >= FormChangeType::Normal && m_formChangeType <= FormChangeType::ForceHuman) {
        SetActiveIfThere(FishParent, m_formChangeType != FormChangeType::ForceHuman);
        SetActiveIfThere(HumanParent, m_formChangeType != FormChangeType::ForceSleep);
    }
}

PropRendererState& NPCFormChange::GetTargetFish() {
    return m_formChangeType == FormChangeType::ForceSleep ? m_farSleepPropState : m_farWakePropState;
}

PropRendererState& NPCFormChange::OtherFish() {
    return &GetTargetFish() == &m_farWakePropState ? m_farSleepPropState : m_farWakePropState;
}

// ---- Materials, the fish's place and the heart ----

void NPCFormChange::UpdateMaterial() {
    const MaterialType type = m_reqestedMaterialType;
    const Host::Ref<Host::Material> material = type == MaterialType::Normal     ? NormalMaterial
                                               : type == MaterialType::Bug      ? BugMaterial
                                               : type == MaterialType::AROffice ? AROfficeMaterial
                                                                                : nullptr;
    m_idlePropState.SetMaterial(type, material);
    m_talkingPropState.SetMaterial(type, material);
}

void NPCFormChange::UpdateFishPosition() {
    // The idle figure's chest is the anchor for both fish, so that fish and figure fade in the
    // same place. Until it is found, the heart is left as it was too.
    const Host::Ref<Host::Transform>& chest = m_idlePropState.FindFishOrigin();
    if (!chest) {
        return;
    }
    for (const PropRendererState* const fish : {&m_farWakePropState, &m_farSleepPropState}) {
        if (const auto place = fish->TargetPlace(); place && place->Position() != chest->Position()) {
            place->SetPosition(chest->Position());
        }
    }
    // The heart follows the more opaque figure, and the idle one on a tie. As a talk begins, with
    // both at 1, it stays with the idle figure until that one starts to fade.
    PropRendererState& figure =
        m_talkingPropState.Alpha() > m_idlePropState.Alpha() ? m_talkingPropState : m_idlePropState;
    SetActiveIfThere(Heart, figure.CheckSpawned());
    if (Heart && figure.CheckSpawned() && figure.FindFishOrigin()) {
        Heart->Place()->SetPosition(figure.FindFishOrigin()->Position());
        SetHeartAlpha(figure.Alpha());
    }
}

void NPCFormChange::SetHeartAlpha(float alpha) {
    if (!m_heartRenderer) {
        return;
    }
    m_heartRenderer->SetEnabled(alpha > 0.0001f);
    if (const auto material = m_heartRenderer->OwnMaterial()) {
        SetMaterialAlpha(*material, alpha);
    }
}

// ---- Fish and figure ----

void NPCFormChange::UpdateState() {
    if (m_switchedType != m_formChangeType && !m_talkProcessor->Talking()) {
        SwitchParents();
    }
    if (!GetTargetFish().IsSetUp() || !m_idlePropState.IsSetUp()) {
        return;
    }
    const State next = NextState(m_talkProcessor->Talking());
    // A wrong fish enters `Fish` again, and `SwitchFormAsync` then hides the other kind and shows
    // the wanted one.
    if (next != m_state || IsWrongFish()) {
        ChangeState(next);
    }
}

/// Whether he is a fish, but the type has changed since, so that the other kind of fish should show.
bool NPCFormChange::IsWrongFish() {
    // The task must be done first: the other fish may still show while a swap is running, and each
    // frame would queue one more.
    return m_state == State::Fish && m_curentTask.IsDone() && OtherFish().State() == PropRendererState::FadeState::Show;
}

/// Once he is a figure he stays one before the player's eyes, also while a text keeps him from talking.
NPCFormChange::State NPCFormChange::NextState(bool isTalking) const {
    if (isTalking) {
        // A talk cuts a transition short by asking for its final form, and otherwise freezes the
        // state.
        return m_state == State::FishToHuman ? State::Human : m_state == State::HumanToFish ? State::Fish : m_state;
    }
    // Being near is enough to stay a figure but not to become one: with `Talkable()` false and the
    // player near, `Human` stays `Human` and `Fish` stays `Fish`.
    const bool isMet = m_talkProcessor->Talkable() || (m_state == State::Human && m_talkProcessor->IsPlayerNear());
    const bool isWanted =
        m_formChangeType == FormChangeType::Normal ? isMet : m_formChangeType == FormChangeType::ForceHuman;
    switch (m_state) {
        case State::None:
            // The first form appears without a transition.
            return isWanted ? State::Human : State::Fish;
        case State::Fish:
            return isWanted ? State::FishToHuman : m_state;
        case State::Human:
            return isWanted ? m_state : State::HumanToFish;
        default:
            // Both transitions are left by `OnChangeState` when their fades have ended.
            return m_state;
    }
}

void NPCFormChange::ChangeState(State state) {
    m_state = state;
    // The new coroutine gets the old task and awaits it before touching a prop. When a transition
    // calls this at its end, the new task waits for that very transition, which returns right
    // afterwards.
    m_curentTask = OnChangeState(state, m_curentTask);
    Host::Task<>(m_curentTask).Forget();
}

Host::Task<> NPCFormChange::OnChangeState(State state, Host::Task<> previous) {
    try {
        co_await std::move(previous);
    } catch (...) {
        Lifetime().ThrowIfCancelled();  // one that failed has been logged, and does not keep him from changing again
    }
    // Set only after the wait. Raised earlier, it would be cleared by the previous change's own
    // `Finally` while this one still had to run.
    m_humanChanging = true;
    const Host::Finally changed([this] { m_humanChanging = false; });
    if (state == State::Fish || state == State::Human) {
        co_await SwitchFormAsync(state == State::Human);
        co_return;
    }
    co_await (state == State::FishToHuman ? FishToHumanAsync() : HumanToFishAsync());
    if (m_state == state) {  // otherwise a talk has asked for the final form already
        ChangeState(state == State::FishToHuman ? State::Human : State::Fish);
    }
}

Host::Task<> NPCFormChange::SwitchFormAsync(bool isHuman) {
    if (!isHuman) {
        // `UpdateState` has checked only the wanted fish and the idle figure, so the other fish
        // may not be set up yet.
        if (OtherFish().IsSetUp()) {
            co_await OtherFish().Hide(0);
        }
        co_await Host::WhenAll(m_idlePropState.Hide(0), GetTargetFish().Show(0));
    } else if (!m_toTalkRequesting) {
        co_await Host::WhenAll(HideFishAsync(0), m_idlePropState.Show(0));
    }
}

Host::Task<> NPCFormChange::FishToHumanAsync() {
    co_await HideFishAsync(FishFade);
    co_await SparkleAsync();
    // Read after the fades, since a talk may have begun meanwhile. The idle figure is then left
    // out, and the talking one appears in its place.
    if (!m_toTalkRequesting) {
        co_await m_idlePropState.Show(FigureFade);
    }
}

Host::Task<> NPCFormChange::HumanToFishAsync() {
    // One form is gone before the next comes: 0.2 seconds for the figure, 0.3 for the sparkle and
    // 0.1 for the fish, 0.6 in all.
    co_await m_idlePropState.Hide(FigureFade);
    co_await SparkleAsync();
    co_await GetTargetFish().Show(FishFade);
}

/// Hides both kinds of fish, because the type may have changed since one of them was shown.
Host::Task<> NPCFormChange::HideFishAsync(float time) {
    for (PropRendererState* const fish : {&m_farWakePropState, &m_farSleepPropState}) {
        if (fish->IsSetUp()) {
            co_await fish->Hide(time);
        }
    }
}

Host::Task<> NPCFormChange::SparkleAsync() {
    if (Particle) {
        Particle->Play();
    }
    // The pause is kept without a particle system, so the timing stays the same.
    return Host::Delay(SparkleTime, Lifetime());
}

// ---- Styles ----

/// Waits until no change of form runs. Returns true if he is a figure then, and has a second figure for talking.
Host::Task<bool> NPCFormChange::WaitForFigureAsync(Token token) {
    const auto isFish = [this] { return m_state == State::Fish || m_state == State::HumanToFish; };
    // A fish, or a figure turning into one, ends the wait at once. The state is tested again
    // afterwards, because it can change during the wait.
    co_await Velin::CommandUtility::WaitWhileAsync(
        [&] { return !isFish() && (m_state == State::FishToHuman || m_humanChanging); }, token);
    co_return !isFish() && m_idlePropState.IsSetUp() && m_talkingPropState.IsSetUp();
}

Host::Task<> NPCFormChange::RequestStyleChangeToTalking(Token token) {
    const auto cancellation = Host::CancellationSource::Linked(token, Lifetime());
    // Raised before the wait, so that a running change to the figure sees it. Without a talking
    // figure it stays false, or the idle one would be held back with nothing to replace it.
    m_toTalkRequesting = m_talkingPropState.IsSetUp();
    const Host::Finally ended([this] { m_toTalkRequesting = false; });
    if (co_await WaitForFigureAsync(cancellation.Token())) {
        TurnTalkingPropToPlayer();
        // The new figure is shown in full before the old one fades, so he does not vanish in
        // between.
        co_await m_talkingPropState.Show(PoseFade, token);
        co_await m_idlePropState.Hide(PoseFade, token);
    }
}

Host::Task<> NPCFormChange::RequestStyleChangeToIdle(Token token) {
    const auto cancellation = Host::CancellationSource::Linked(token, Lifetime());
    const bool isFigure = co_await WaitForFigureAsync(cancellation.Token());
    // When he has escaped during the talk, the talking figure is gone already, and the idle one must not come.
    if (isFigure && m_talkingPropState.State() == PropRendererState::FadeState::Show) {
        co_await m_idlePropState.Show(PoseFade, token);
        co_await m_talkingPropState.Hide(PoseFade, token);
    }
}

void NPCFormChange::TurnTalkingPropToPlayer() {
    const auto idle = m_idlePropState.TargetPlace();
    const auto talking = m_talkingPropState.TargetPlace();
    if (!idle || !talking) {
        return;
    }
    const glm::vec3 head = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
    // The figure's height stands in for the head's, so a tall or crouching player does not tilt
    // the direction.
    const glm::vec3 toPlayer = glm::vec3(head.x, talking->Position().y, head.z) - idle->Position();
    // A player standing on the spot gives no direction to turn to.
    if (glm::length(toPlayer) < 0.001f) {
        return;
    }
    const float angle = Host::SignedAngle(idle->Forward(), toPlayer, Host::Axis::Up);
    // `RotateLock` is the whole arc, half to each side: at 90, an angle of 70 becomes 45 and -20
    // stays. 0 forbids turning, and a negative value lifts the limit.
    const float allowed = RotateLock < 0 ? angle : std::clamp(angle, -RotateLock / 2, RotateLock / 2);
    // Built on the idle figure's rotation, so turns from earlier talks do not add up.
    talking->SetRotation(Host::AxisRotation(allowed, Host::Axis::Up) * idle->Rotation());
}

Host::Task<> NPCFormChange::RequestStyleChangeToEscape(Token token) {
    const auto cancellation = Host::CancellationSource::Linked(token, Lifetime());
    const auto setFishAlpha = [this](float alpha) { SetMaterialAlpha(*EscapeFishRenderer->OwnMaterial(), alpha); };
    PlayIfSet(EscapeSound1);
    // These fades are not awaited, so they overlap, and the escaping fish appears 0.1 seconds
    // after they start.
    m_talkingPropState.Hide(PoseFade, token).Forget();
    m_idlePropState.Hide(PoseFade, token).Forget();
    HideFishAsync(PoseFade).Forget();
    co_await Host::Delay(0.1f, cancellation.Token());

    EscapeFish->SetActive(true);
    EscapeFish->GetBelow<Host::StateAnimator>()->Play(Host::Random::Int(0, 2) == 0 ? "scatter0" : "scatter1", 0, 0);
    // No wait may come between activation and this line, or the fish could flash up before its
    // fade.
    setFishAlpha(0);
    co_await RampAsync(0.2f, setFishAlpha, cancellation.Token());
    co_await Host::Delay(0.7f, cancellation.Token());
    co_await RampAsync(0.5f, [&](float share) { setFishAlpha(1 - share); }, cancellation.Token());

    PlayIfSet(EscapeSound2);
    // A caller that awaits this goes on about 2.5 seconds after the start: 0.1, 0.2, 0.7 and 0.5
    // for the fish, and this last second.
    co_await Host::Delay(1, cancellation.Token());
}

}  // namespace Fennic::Solvane::NPC
