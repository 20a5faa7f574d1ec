// The NPC's side of the pattern game: the talk before it, the game itself, the talk after it, and the record of a win.
// Start from the template "PatternGame/Player", which `SubQuestNPCDataAssigner` fills from a row.
//
// | he is    | when                               | a talk with him                                          |
// |----------|------------------------------------|----------------------------------------------------------|
// | open     | not cleared, or `IsInfinity`       | the talk before, the game, the talk after a win or loss  |
// | cleared  | `IsCleared`, and not `IsInfinity`  | only the cleared talk                                    |
// | vanished | cleared, and `IsVanish`            | none: he is switched off                                 |
//
// The `m_onTalk` event of the talk processor must call `PreTalk`. The processor must not have a talk sequence of its
// own, because its end would end the talk during the game.
//
// At the start of each game, this object is moved to the height of the player's eyes, and it stays there. Therefore it
// must be a child of the NPC, carry the buttons and the panel, and have the NPC's root as `m_parentTransform`. Leave
// three metres free around the NPC, and place him in a scene-based node.
//
// Invalid data and failures are logged, and end the game and the talk. If the player has already won, the win stays
// recorded.
#pragma once

#include "game/minigames/pattern/BaseSubQuestGame.h"
#include "game/minigames/pattern/EmotionType.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <span>

namespace Fennic::Velin {
class SequenceComponentScriptable;
}

namespace Fennic::Solvane::NPC {
class NPCFormChange;
class NPCTalkProcessor;
}  // namespace Fennic::Solvane::NPC

namespace Fennic::Solvane::SubQuest {

class SubQuest001BackPanel;
class SubQuest001Button;
class SubQuest001Data;
class SubQuest001Game;
class SubQuest001SoundEvent;

class SubQuest001Behaviour final : public Host::Component {
    HOST_TYPE(SubQuest001Behaviour, Host::Component, HOST_FIELD(SubQuestNPCID), HOST_FIELD(Buttons),
              HOST_FIELD(GuideParticle), HOST_FIELD(IntervalSequences), HOST_FIELD(RurVoiceSequence),
              HOST_FIELD(Processor), HOST_FIELD(FormChange), HOST_FIELD(m_preTalk), HOST_FIELD(m_onGameSuccess),
              HOST_FIELD(m_onGameFailed), HOST_FIELD(m_onGameCleared), HOST_FIELD(m_parentTransform),
              HOST_FIELD(m_soundEvent), HOST_FIELD(m_backPanel), HOST_OPERATION(PreTalk), HOST_OPERATION(InvisibleAll),
              HOST_OPERATION(SetClearedMaterial), HOST_OPERATION(DecideAnswer))

    using Token = Host::CancellationToken;
    using Talk = Host::Ref<Velin::SequenceComponentScriptable>;
    using Settings = std::shared_ptr<const SubQuest::SubQuest001Data>;
    using ResultType = BaseSubQuestGame::ResultType;

public:
    /// A talk between two patterns.
    struct IntervalSequence {
        HOST_TYPE(IntervalSequence, void, HOST_FIELD(Timing), HOST_FIELD(Sequence))

        int Timing = 0;  // the talk plays before the pattern with this number; from 2 on
        Talk Sequence;
    };

    static constexpr int RurVoiceVariable = 30000;  // local variable: selects the reaction

    // ---- A round, from talk to talk. The tasks leave their failures to the caller ----

    /// Begins a round. Does nothing while one is under way.
    void PreTalk() { Supervise(PlayPreTalk(RoundToken()), RoundToken()); }
    Host::Task<> PlayPreTalk(Token token);

    /// Starts a game in the next frame.
    void StartSubQuestGame(Settings data) {
        Supervise(StartSubQuestRoutine(std::move(data), RoundToken()), RoundToken());
    }
    Host::Task<> StartSubQuestRoutine(Settings data, Token token);

    /// Records a win, which is written to the disk by the next save. Then plays the closing talk and ends the NPC's
    /// talk.
    Host::Task<> PlayEndTalk(ResultType resultType, Token token);

    /// Runs a step of the round in the background. The round ends if the step fails, or is cancelled by anything but
    /// `token`.
    void Supervise(Host::Task<> step, Token token) { SuperviseAsync(std::move(step), std::move(token)).Forget(); }

    // ---- The game. Without one, both states are `None`, and answers are ignored ----

    const std::shared_ptr<SubQuest001Game>& Game() const { return m_gameInstance; }
    BaseSubQuestGame::State GameState() const;
    ResultType GameResult() const;
    void PushAnswer(const Host::Ref<SubQuest001Button>& button);
    void DecideAnswer();

    /// Plays the reaction with this index, or a random one of several. Does nothing without `RurVoiceSequence`.
    Host::Task<> PlayRurVoiceSequence(int index, Token token);
    Host::Task<> PlayRurVoiceSequence(std::span<const int> indices, Token token);

    // ---- Looks ----

    void HideButtons();

    /// Hides the buttons, the guide and the panel.
    void InvisibleAll();

    /// Gives the NPC the material and the talk mark of an ordinary townsperson.
    void SetClearedMaterial();

    /// Turns the NPC into a fish that darts away. Ends when he is gone.
    Host::Task<> VanishFish(Token token);

    // ---- Parts and settings ----

    /// Whether the NPC no longer offers his game.
    bool CheckCleared() const { return IsCleared && !IsInfinity; }

    /// The transform around which the game is set up: `m_parentTransform`, or this object if that is empty.
    Host::Ref<Host::Transform> ParentTransform() const;
    const Host::Ref<SubQuest001SoundEvent>& Sound() const { return m_soundEvent; }
    const Host::Ref<SubQuest001BackPanel>& BackPanel() const { return m_backPanel; }

    EmotionType GetEmotionType() const { return m_emotionType; }
    void SetEmotionType(EmotionType type) { m_emotionType = type; }

    /// The release condition of the archive that a win fulfils; 0 for none. It only has an effect for the NPC with ID
    /// 500, and for NPCs with `IsVanish`.
    int ArchiveID() const { return m_archiveID; }
    void SetArchiveID(int id) { m_archiveID = id; }

    int SubQuestNPCID = 0;                              // the ID of the NPC's row, by which a win is saved
    std::vector<Host::Ref<SubQuest001Button>> Buttons;  // each button's `ButtonIndex` is its place in this list
    Host::Ref<Host::SceneObject> GuideParticle;         // moves from button to button while a pattern is shown
    std::vector<IntervalSequence> IntervalSequences;
    Talk RurVoiceSequence;  // plays the reaction that `RurVoiceVariable` selects; may be empty
    Host::Ref<NPC::NPCTalkProcessor> Processor;
    Host::Ref<NPC::NPCFormChange> FormChange;
    Settings SubQuest001Data;

    // The indices of the reactions after the NPC's talks.
    int PreTalkData_Rur = 0;
    int SuccessAfterTalkData_Rur = 0;  // has no effect
    int GameOverAfterTalkData_Rur = 0;
    int ClearedTalkData_Rur = 0;  // plays after the talk that follows a win

    bool IsCleared = false;   // the player has beaten this NPC, in any save slot
    bool IsInfinity = false;  // the NPC offers his game again after a win
    bool IsVanish = false;    // the NPC disappears after a win
    bool SkipFish = false;    // with `IsVanish`: the NPC disappears at once, not as a fish

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void RequirePlayable(const Settings& data) const;
    void RecordWin();

    /// Gives the save file what an earlier win has earned. The file may not know of it: the player has won in another
    /// file, or has left the game before it was saved.
    void CatchUp();
    void CountWins() const;
    Host::Task<> ReleaseArchiveAsync(Token token);

    /// Fires when the round is given up, or this object is destroyed.
    Token RoundToken() const;
    Host::Task<> SuperviseAsync(Host::Task<> step, Token token);
    void Abandon();
    void DropGame();
    void SetPlaying(bool isPlaying);

    Talk m_preTalk;
    Talk m_onGameSuccess;
    Talk m_onGameFailed;
    Talk m_onGameCleared;
    Host::Ref<Host::SceneObject> m_parentTransform;
    Host::Ref<SubQuest001SoundEvent> m_soundEvent;
    Host::Ref<SubQuest001BackPanel> m_backPanel;

    EmotionType m_emotionType = EmotionType::Angry;
    int m_archiveID = 0;
    std::shared_ptr<SubQuest001Game> m_gameInstance;
    Host::CancellationSource m_round;
    bool m_isPlaying = false;  // this behaviour has told the `SubQuestManager` that a game is being played
};

}  // namespace Fennic::Solvane::SubQuest
