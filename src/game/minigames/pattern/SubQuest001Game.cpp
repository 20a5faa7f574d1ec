/*
 * Lays out the buttons between the player and the NPC, plays a pattern with the guide and judges
 * what the player presses. The waiting is done in coroutines that share the game's members and one
 * cancellation source. `QuestionRoutineAsync` fills `m_questionList`, presses fill `m_answerList`
 * through `PushAnswer`, and `OnUpdateGame` compares the two once `DecideAnswer` has set
 * `m_answerDecidable`. `SetButtonHolder` has to come before the start, because the setup reaches
 * the scene through `m_behaviour`.
 */
#include "game/minigames/pattern/SubQuest001Game.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "foundation/math/Repeater.h"
#include "game/minigames/pattern/ObjectMove.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001SoundEvent.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "host/base/Bounds.h"
#include "host/base/Math.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::SubQuest {
namespace {

// Metres behind the holder, as the player sees it.
constexpr float DecorationDepth = 0.1f;
// Negative, so the ring lies on the player's side of the holder.
constexpr float RingDepth = -0.2f;
// Used straight along the holder's forward axis when there is no line of sight to a heart to
// follow.
constexpr float RingDepthWithoutHeart = 0.3f;

constexpr float RingRadius = 0.15f;  // metres
// 360 / 6 = 60 degrees for each place on the ring.
constexpr float SlotDegrees = 360.0f / SubQuest001Data::MostButtons;
constexpr float StartLeadIn = 0.2f;  // seconds between the two hooks of the start

/// Returns the horizontal part of `vector` with length 1, or zero when it has none.
glm::vec3 Heading(const glm::vec3& vector) {
    return Host::Normalised(Velin::PlayerMath::Flat(vector));
}

}  // namespace

// ---- Setting up ----

void SubQuest001Game::SetButtonHolder(const Host::Ref<SubQuest001Behaviour>& holder) {
    m_behaviour = holder;
    // The linked source is cancelled with the holder's lifetime or by `Stop`, whichever comes
    // first. Tokens must be taken after this line, since it replaces the source.
    m_cancellation = Host::CancellationSource::Linked(holder->Lifetime());
}

void SubQuest001Game::OnStartGame() {
    m_step = 0;
    m_life = Data().DifficultyData->LifeCount;
    // The order of these four calls matters. `DressButtons` fills the list that `PlaceButtons`
    // walks, `PlaceHolder` sets the pose from which the others measure, and
    // `PlaceDecorationAndGuide` finds the middle of the ring.
    DressButtons();
    const glm::vec3 direction = PlaceHolder();
    PlaceDecorationAndGuide();
    PlaceButtons(direction);
    ChangePhase(Phase::PreStart);
}

void SubQuest001Game::DressButtons() {
    for (const ButtonRef& button : m_behaviour->Buttons) {
        if (button) {
            button->SetOwner(m_behaviour);
        }
    }
    // Entry i dresses the NPC's button i and becomes `m_activeButtons[i]`, so the same index also
    // finds its position in `PlaceButtons`. The list is not cleared first, so this must run once
    // per game.
    for (std::size_t index = 0; const auto& look : Data().ButtonData->EnableButtons) {
        const ButtonRef& button = m_behaviour->Buttons.at(index++);
        button->SetEnable();
        button->SetMaterialInfo(m_behaviour->GetEmotionType(), look.ButtonColor, look.ButtonUV);
        button->Initialize();
        m_activeButtons.push_back({.Button = button});
    }
}

/// Puts the holder before the player's eyes, on the way to the NPC and with its back to him. Returns that direction.
glm::vec3 SubQuest001Game::PlaceHolder() {
    const SubQuest001CommonData& common = *Data().CommonData;
    Host::Transform& holder = *m_behaviour->Place();
    const glm::vec3 eyes = Velin::TrackingSpace::Head().Position();
    glm::vec3 direction = Heading(m_behaviour->ParentTransform()->Position() - eyes);
    // A zero direction would give the holder no rotation and put the middle at the player's own
    // eyes, so the holder's present heading is used instead.
    if (direction == glm::vec3(0)) {  // he stands right above the NPC's point
        direction = Heading(holder.Forward());
    }
    // With a `PlayerOffsetZ` of 2 and a `PlayerOffsetY` of -0.1, the middle is 2 m ahead of the
    // eyes and 0.1 m below them.
    const glm::vec3 middle = eyes + direction * common.PlayerOffsetZ + Host::Axis::Up * common.PlayerOffsetY;
    holder.SetPose({middle, Host::LookRotation(direction)});
    return direction;
}

void SubQuest001Game::PlaceDecorationAndGuide() {
    const Host::Transform& holder = *m_behaviour->Place();
    // Read after `PlaceHolder`, whose pose fixes the plane. A point on the line from the eyes to
    // the heart makes the ring seem centred on the heart, whatever its depth.
    m_guideInitialPosition =
        SightOfHeart(RingDepth).value_or(holder.Position() + holder.Forward() * RingDepthWithoutHeart);

    const Host::Ref<Host::SceneObject>& decoration = m_behaviour->BackPanel()->DynamicDecoration();
    // Without a heart the decoration is hidden. With a heart that the line of sight cannot project
    // onto the plane, it stays where it was.
    if (!m_behaviour->FormChange->Heart) {
        decoration->SetActive(false);
    } else if (const std::optional<glm::vec3> point = SightOfHeart(DecorationDepth)) {
        decoration->Place()->SetPosition(*point);
    }
}

void SubQuest001Game::PlaceButtons(const glm::vec3& direction) {
    // A shuffled list holds each place once, so no two buttons share one. If it begins 3, 0, 5,
    // then button 0 appears at place 3 and button 1 at place 0; with 3 buttons the other places
    // stay empty.
    std::array<int, SubQuest001Data::MostButtons> slots{};
    Algorithm::Iota(slots);
    Algorithm::Shuffle(slots);
    const SubQuest001CommonData& common = *Data().CommonData;
    for (std::size_t index = 0; index < m_activeButtons.size(); ++index) {
        ButtonInfos& info = m_activeButtons[index];
        info.InitialPosition =
            CalculateButtonInitialPosition(m_guideInitialPosition, direction, Host::Axis::Up, RingRadius, slots[index]);
        // The second argument is as long as the distance from the player to the middle, which lets
        // the callee step back from the holder to the player.
        info.MovedPosition =
            CalculateButtonlPosition(m_behaviour->Place()->Position(), direction * common.PlayerOffsetZ, common,
                                     Data().PositionData->Buttons.at(index));
    }
}

/// Returns where the player's line of sight to the NPC's heart is `depth` metres behind the holder. None without a
/// heart, or when the line never gets there.
std::optional<glm::vec3> SubQuest001Game::SightOfHeart(float depth) const {
    const Host::Ref<Host::SceneObject>& heart = m_behaviour->FormChange->Heart;
    if (!heart) {
        return {};
    }
    const Host::Transform& holder = *m_behaviour->Place();
    const glm::vec3 head = Velin::TrackingSpace::Head().Position();
    const Host::Ray sight{head, Host::Normalised(heart->Place()->Position() - head)};
    // The plane faces along the holder's forward axis, so a positive depth lies towards the NPC
    // and a negative one towards the player.
    return sight.MeetPlane(holder.Position() + holder.Forward() * depth, holder.Forward());
}

glm::vec3 SubQuest001Game::CalculateButtonInitialPosition(const glm::vec3& basePos, const glm::vec3& forward,
                                                          const glm::vec3& up, float distance, int index) {
    // The half step puts the places at 30, 90, 150, 210, 270 and 330 degrees from `up`, so none is
    // straight above or below the middle. `up` must be at right angles to `forward`, or the radius
    // comes out smaller than `distance`.
    return basePos + Host::AxisRotation((static_cast<float>(index) + 0.5f) * SlotDegrees, forward) * up * distance;
}

glm::vec3 SubQuest001Game::CalculateButtonlPosition(const glm::vec3& npcPos, const glm::vec3& plToNPC,
                                                    const SubQuest001CommonData& common,
                                                    const SubQuest001ButtonPositionData::ButtonPosition& position) {
    const glm::vec3 ahead = Host::Normalised(plToNPC);
    // Multiplied per component: a range of (30, 20) and a position of (1, -0.5) give 30 degrees to
    // the right and 10 degrees down.
    const glm::vec2 degrees = common.ButtonPositionRange * position.Position;
    const glm::quat yaw = Host::AxisRotation(degrees.x, Host::Axis::Up);
    const glm::quat pitch = Host::AxisRotation(degrees.y, glm::cross(ahead, Host::Axis::Up));
    // `npcPos - plToNPC` is the pivot, so the length of `plToNPC` counts and not just its
    // direction. The yaw is applied first and the pitch then turns about the side axis of the
    // unturned `ahead`, so the same pitch lifts a button less the further it is to the side. A
    // distance of 0.6 with a `ZOffset` of -0.1 puts it 0.5 m from the pivot.
    return npcPos - plToNPC + pitch * yaw * ahead * (common.ButtonPositionBasicDistance + position.ZOffset);
}

// ---- Phases ----

void SubQuest001Game::ChangePhase(Phase phase) {
    // The routine runs to its first wait before `m_phase` changes. `AnswerRoutineAsync` has
    // therefore cleared the old answer by the time `OnUpdateGame` can see `Phase::Answer`.
    Launch(EnterPhase(phase, m_cancellation.Token()));
    m_phase = phase;
}

/// Starts the phase's routine, which runs up to its first wait.
Host::Task<> SubQuest001Game::EnterPhase(Phase phase, const Token& token) {
    switch (phase) {
        case Phase::PreStart:
            return PreStartRoutineAsync(token);
        case Phase::QuestionReady:
            return QuestionReadyRoutineAsync(token);
        case Phase::Question:
            return QuestionRoutineAsync(token);
        case Phase::Answer:
            return AnswerRoutineAsync(token);
        case Phase::Result_Success:
            return ResultSuccessRoutineAsync(token);
        case Phase::Result_Miss:
            return ResultMissRoutineAsync(token);
        case Phase::Result_Complete:
            return ResultCompleteRoutineAsync(token);
        case Phase::Result_Failed:
            return ResultFailedRoutineAsync(token);
    }
    return {};
}

/// Lets a routine run on alone. It keeps the game's memory, and the holder deals with its failure.
void SubQuest001Game::Launch(Host::Task<> routine) {
    if (!m_behaviour) {  // a hook has destroyed the holder, and the routine has failed for that reason alone
        std::move(routine).Forget([](const std::exception_ptr&) {});
        return;
    }
    // The routines are member coroutines and hold only a plain `this`, so the lambda carries a
    // shared pointer to the game. This needs a game owned by a `shared_ptr`, as
    // `CreateGameInstance` makes it.
    m_behaviour->Supervise(Host::Start([game = shared_from_this(), routine] { return routine; }),
                           m_cancellation.Token());
}

void SubQuest001Game::ChangeAllButtonState(InteractableState state) const {
    for (const ButtonInfos& info : m_activeButtons) {
        info.Button->ChangeInteractableState(state);
    }
}

void SubQuest001Game::SetPreStartButtons() const {
    m_behaviour->HideButtons();
    for (const ButtonInfos& info : m_activeButtons) {
        // The same point is the start of the later move, so the buttons do not jump when they
        // begin to fan out.
        info.Button->Place()->SetPosition(info.InitialPosition);
    }
    ChangeAllButtonState(InteractableState::Locked);
}

Host::Task<> SubQuest001Game::PreStartRoutineAsync(Token token) {
    m_behaviour->Sound()->Game.OnGameStart_Pre.Invoke();
    co_await Host::Delay(StartLeadIn, token);

    m_behaviour->Sound()->Game.OnGameStart.Invoke();
    m_behaviour->BackPanel()->ChangeColorGameStart(true);
    // The banner is not awaited, so the deploy delay counts from its start and not from its end.
    Launch(PlayCutIn(CutInType::GameStart, token));
    co_await Host::Delay(Timing().PreStartButtonDeployDelay, token);

    SetPreStartButtons();
    co_await Host::Delay(Timing().PreStartButtonMoveDelay, token);

    for (const ButtonInfos& info : m_activeButtons) {
        // The moves run side by side and nothing waits for them. With the default times they take
        // 0.5 s and the two waits below add up to 1 s, so the buttons are at rest before the next
        // phase; a longer move would overlap it.
        Launch(ObjectMove(info.Button->Place(), info.InitialPosition, info.MovedPosition,
                          Timing().PreStartButtonMoveTime, Host::Ease::OutQuad, token));
    }
    co_await Host::Delay(Timing().PreStartLifeShowDelay, token);

    m_behaviour->BackPanel()->LifeReflesh(m_life);
    co_await Host::Delay(Timing().PreStartPhaseDelay, token);
    ChangePhase(Phase::QuestionReady);
}

Host::Task<> SubQuest001Game::QuestionReadyRoutineAsync(Token token) {
    // `AnswerRoutineAsync` made the buttons touchable, and the game comes back here after a miss
    // or a solved pattern.
    ChangeAllButtonState(InteractableState::Locked);
    co_await PlayCutIn(CutInType::Memory_Start, token);
    ChangePhase(Phase::Question);
}

Host::Task<> SubQuest001Game::QuestionRoutineAsync(Token token) {
    // A copy, so that the loop keeps one pattern through all its waits.
    const SubQuest001PatternData::Pattern pattern = CurrentPattern();
    const Host::Ref<Host::Transform> guide = m_behaviour->GuideParticle->Place();
    // Only set here: the time does not run until the phase is `Answer`.
    m_timer = pattern.AnswerTime;
    m_questionList.clear();
    for (const auto& command : pattern.Patterns) {
        const ButtonRef button = m_behaviour->Buttons.at(command.ButtonIndex);
        m_questionList.push_back(button);
        // Each leg starts where the guide is now, which is the previous button after the first
        // leg. Three commands of 0.2 s take 0.6 s plus the three flashes.
        co_await ObjectMove(guide, guide->Position(), button->Place()->Position(), command.DelaySeconds,
                            Host::Ease::OutQuad, token);
        button->FlashGlow();
        // Waiting for the glow to end keeps two flashes apart when a pattern names the same button
        // twice in a row. The test of `button` ends the wait if the button is destroyed.
        co_await Host::WaitWhile([button] { return button && button->IsFlashing(); }, token);
    }
    guide->Self()->SetActive(false);
    ChangePhase(Phase::Answer);
}

/// The time to answer runs while the banner still shows.
Host::Task<> SubQuest001Game::AnswerRoutineAsync(Token token) {
    m_answerList.clear();
    // The flag is still set from the last judged answer. Left so, the first update would judge the
    // empty list as a miss.
    m_answerDecidable = false;
    ChangeAllButtonState(InteractableState::Touchable);
    // No change of phase follows, because `OnUpdateGame` may leave this phase while the banner is
    // still being awaited.
    co_await PlayCutIn(CutInType::Play_Start, token);
}

// ---- Answering ----

void SubQuest001Game::PushAnswer(const ButtonRef& button) {
    if (m_answerList.size() < m_questionList.size()) {
        m_answerList.push_back(button);
    }
}

void SubQuest001Game::DecideAnswer() {
    // A release after 2 of 3 presses changes nothing, so the player can go on.
    if (AnswerCheckable(m_questionList, m_answerList)) {
        m_answerDecidable = true;
    }
}

bool SubQuest001Game::AnswerCheckable(std::span<const ButtonRef> a, std::span<const ButtonRef> b) {
    return a.size() == b.size();
}

bool SubQuest001Game::CheckAnswer(std::span<const ButtonRef> a, std::span<const ButtonRef> b) {
    const auto indexOf = [](const ButtonRef& button) { return button->ButtonIndex; };
    // Compares indices and not references, and gives false for lists of different lengths. For 0,
    // 2, 1 against 0, 1, 2 it stops at the second entry. The references must not be null.
    return std::ranges::equal(a, b, {}, indexOf, indexOf);
}

void SubQuest001Game::OnUpdateGame() {
    if (m_phase != Phase::Answer) {
        return;
    }
    m_timer -= m_playTime.FrameTime();
    if (m_timer < 0) {
        DecideAnswer();  // a hand may still rest on the last button
    }
    // Tested before the time, so a complete answer is judged even in the frame in which the time
    // runs out. With 0.01 s left and a frame of 0.02 s, 3 of 3 presses are compared, while 2 of 3
    // count as `TimeUp`.
    if (m_answerDecidable) {
        const bool isRight = CheckAnswer(m_questionList, m_answerList);
        // Set before `ChangePhase`, because the result's routine already starts inside that call.
        m_missReason = isRight ? MissReason::None : MissReason::WrongTouch;
        ChangePhase(isRight ? Phase::Result_Success : Phase::Result_Miss);
    } else if (m_timer < 0) {
        m_missReason = MissReason::TimeUp;
        ChangePhase(Phase::Result_Miss);
    }
}

}  // namespace Fennic::Solvane::SubQuest
