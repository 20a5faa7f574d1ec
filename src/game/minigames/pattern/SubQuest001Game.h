// One round of the pattern game. Buttons fan out around the player, and a guide shows a pattern by flashing them one by
// one. The player must press the buttons in the same order before the time runs out. A miss costs a life, and the same
// pattern is shown again.
//
//     PreStart → QuestionReady → Question → Answer → Result_Success → Result_Complete
//                      ↑                       ↓           │
//                      ├───────────────── Result_Miss ─────│────────→ Result_Failed
//                      └───────────────────────────────────┘
//
// Each phase has a coroutine, whose last step enters the next phase. Only the phase `Answer` is ended by
// `OnUpdateGame`, which checks the answer. `SubQuest001Behaviour` creates and runs the game, and owns the buttons, the
// panel and the guide.
#pragma once

#include "game/minigames/pattern/CutInType.h"
#include "game/minigames/pattern/InteractableState.h"
#include "game/minigames/pattern/SubQuest001Data.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"

#include <glm/vec3.hpp>

#include <span>

namespace Fennic::Solvane::SubQuest {

struct Banner;
class SubQuest001Behaviour;
class SubQuest001Button;

class SubQuest001Game final : public BaseSubQuestGame {
    using Token = Host::CancellationToken;
    using ButtonRef = Host::Ref<SubQuest001Button>;

public:
    HOST_INNER_ENUM(Phase, PreStart, QuestionReady, Question, Answer, Result_Success, Result_Miss, Result_Complete,
                    Result_Failed)

    const SubQuest001Data& Data() const { return static_cast<const SubQuest001Data&>(*m_data); }
    Phase CurrentPhase() const { return m_phase; }

    /// Sets the NPC's behaviour, which owns the buttons. Call it before `StartGame`. The game's coroutines end when the
    /// behaviour is destroyed.
    void SetButtonHolder(const Host::Ref<SubQuest001Behaviour>& holder);

    /// Stops the game for good, without a result.
    void Stop() { m_cancellation.Cancel(); }

    // ---- Answering ----

    /// Adds a pressed button to the answer. Does nothing if the answer is as long as the pattern already.
    void PushAnswer(const ButtonRef& button);

    /// Lets the next `UpdateGame` check the answer, if it is as long as the pattern. Buttons call this when they are
    /// released. An answer whose last button is still pressed is checked when the time is up.
    void DecideAnswer();

    static bool AnswerCheckable(std::span<const ButtonRef> a, std::span<const ButtonRef> b);

    /// Whether both lists have the same `ButtonIndex` at each position.
    static bool CheckAnswer(std::span<const ButtonRef> a, std::span<const ButtonRef> b);

    // ---- Where the buttons stand, in the world ----

    /// Returns place `index` of six on a ring with the radius `distance` about the axis `forward`.
    static glm::vec3 CalculateButtonInitialPosition(const glm::vec3& basePos, const glm::vec3& forward,
                                                    const glm::vec3& up, float distance, int index);

    /// Returns the position of a button during the game. `plToNPC` is the horizontal direction from the player to
    /// `npcPos`.
    static glm::vec3 CalculateButtonlPosition(const glm::vec3& npcPos, const glm::vec3& plToNPC,
                                              const SubQuest001CommonData& common,
                                              const SubQuest001ButtonPositionData::ButtonPosition& position);

protected:
    void OnStartGame() override;
    void OnUpdateGame() override;

private:
    enum class MissReason { None, TimeUp, WrongTouch };
    enum class PrevResult { None, Success, Failed };

    struct ButtonInfos {
        ButtonRef Button;
        glm::vec3 InitialPosition{0};  // where the button appears, in a small ring
        glm::vec3 MovedPosition{0};    // where the button is during the game
    };

    const SubQuest001CommonData::Timing& Timing() const { return Data().CommonData->TimingData; }
    const SubQuest001CommonData::RurVoiceIndices& Voices() const { return Data().CommonData->Voices; }
    const SubQuest001PatternData::Pattern& CurrentPattern() const { return Data().PatternData->Patterns.at(m_step); }

    // ---- Setting up, asking and judging: SubQuest001Game.cpp ----

    void DressButtons();
    glm::vec3 PlaceHolder();
    void PlaceDecorationAndGuide();
    void PlaceButtons(const glm::vec3& direction);
    std::optional<glm::vec3> SightOfHeart(float depth) const;

    void ChangePhase(Phase phase);
    Host::Task<> EnterPhase(Phase phase, const Token& token);
    void Launch(Host::Task<> routine);
    void ChangeAllButtonState(InteractableState state) const;
    void SetPreStartButtons() const;

    Host::Task<> PreStartRoutineAsync(Token token);
    Host::Task<> QuestionReadyRoutineAsync(Token token);
    Host::Task<> QuestionRoutineAsync(Token token);
    Host::Task<> AnswerRoutineAsync(Token token);

    // ---- Results and banners: SubQuest001GameResults.cpp ----

    Host::Task<> ResultSuccessRoutineAsync(Token token);
    Host::Task<> ResultMissRoutineAsync(Token token);
    Host::Task<> ResultCompleteRoutineAsync(Token token);
    Host::Task<> ResultFailedRoutineAsync(Token token);
    Host::Task<> ReactAsync(float before, std::vector<int> lines, float after, Token token);
    Host::Task<> GatherButtonsAsync(float time, float after, Token token);
    Host::Task<> CleanUpAsync(ResultType result, Token token);

    Host::Task<> PlayCutIn(CutInType type, Token token);
    Host::Task<> PlayCutInA(Banner banner, Token token);
    Host::Task<> PlayCutInB(Banner banner, Token token);
    void ShowGuideParticle();

    Host::Ref<SubQuest001Behaviour> m_behaviour;
    Host::CancellationSource m_cancellation;

    Phase m_phase = Phase::PreStart;
    int m_step = 0;  // the number of solved patterns, which is the index of the current one
    int m_life = 0;
    float m_timer = 0;  // seconds left to answer
    Host::PlayTime m_playTime;
    MissReason m_missReason = MissReason::None;
    PrevResult m_prevResult = PrevResult::None;
    bool m_playingCutIn = false;
    bool m_answerDecidable = false;

    std::vector<ButtonInfos> m_activeButtons;  // the buttons that take part
    std::vector<ButtonRef> m_questionList;
    std::vector<ButtonRef> m_answerList;
    glm::vec3 m_guideInitialPosition{0};
};

}  // namespace Fennic::Solvane::SubQuest
