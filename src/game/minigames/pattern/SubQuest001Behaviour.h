// The NPC's side of the pattern game: the talk before it, the game itself, the talk after it, and the record of a win.
// Start from the template "PatternGame/Player", which `SubQuestNPCDataAssigner` fills from a row.
//
// | he is    | when                               | a talk with him                                          |
// |----------|------------------------------------|----------------------------------------------------------|
// | open     | not cleared, or `IsInfinity`       | the talk before, the game, the talk after a win or loss  |
// | cleared  | `IsCleared`, and not `IsInfinity`  | only the cleared talk                                    |
// | vanished | cleared, and `IsVanish`            | none: he is switched off                                 |
//
// The talk processor's `m_onTalk` calls `PreTalk`. It must have no talk sequence of its own, or it ends the talk in
// mid-game. Each game moves this object to the height of the player's eyes, and never puts it back: so it is a child of
// the NPC, which carries the buttons and the panel, and names the NPC's root as `m_parentTransform`. Leave three metres
// free around him, in a scene-based node.
//
// Bad data and failures are logged, and end the game and the talk. A win that is recorded by then stays.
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

        int Timing = 0;  // the number of the pattern before which it plays, from 2 on
        Talk Sequence;
    };

    static constexpr int ClearedCountVariable = 9100;  // the file variable that counts the NPCs who were beaten
    static constexpr int RurVoiceVariable = 30000;     // the local variable that tells the companion her line

    // ---- A round, from talk to talk. The tasks leave their failures to the caller ----

    /// Begins a round, unless one runs.
    void PreTalk() { Supervise(PlayPreTalk(Lifetime()), Lifetime()); }
    Host::Task<> PlayPreTalk(Token token);

    /// Starts a game in the next frame.
    void StartSubQuestGame(Settings data) { Supervise(StartSubQuestRoutine(std::move(data), Lifetime()), Lifetime()); }
    Host::Task<> StartSubQuestRoutine(Settings data, Token token);

    /// Records a win, which reaches the disk with the next save. Then plays the closing talk, and ends the NPC's talk.
    Host::Task<> PlayEndTalk(ResultType resultType, Token token);

    /// Lets a step of the round run on alone. When it fails or is stopped before `token` fires, the round ends.
    void Supervise(Host::Task<> step, Token token) { SuperviseAsync(std::move(step), std::move(token)).Forget(); }

    // ---- The game. Without one, both states are `None`, and answers are ignored ----

    const std::shared_ptr<SubQuest001Game>& Game() const { return m_gameInstance; }
    BaseSubQuestGame::State GameState() const;
    ResultType GameResult() const;
    void PushAnswer(const Host::Ref<SubQuest001Button>& button);
    void DecideAnswer();

    /// Lets the companion say this line, or one drawn from the list. Does nothing without `RurVoiceSequence`.
    Host::Task<> PlayRurVoiceSequence(int index, Token token);
    Host::Task<> PlayRurVoiceSequence(std::span<const int> indices, Token token);

    // ---- Looks ----

    void HideButtons();

    /// Hides the buttons, the guide and the panel.
    void InvisibleAll();

    /// Gives him the material and the talk mark of any townsperson.
    void SetClearedMaterial();

    /// Ends when he has darted off as a fish.
    Host::Task<> VanishFish(Token token);

    // ---- Parts and settings ----

    /// Whether he no longer offers his game.
    bool CheckCleared() const { return IsCleared && !IsInfinity; }

    /// The point towards which the game is set up: `m_parentTransform`, or else this object.
    Host::Ref<Host::Transform> ParentTransform() const;
    const Host::Ref<SubQuest001SoundEvent>& Sound() const { return m_soundEvent; }
    const Host::Ref<SubQuest001BackPanel>& BackPanel() const { return m_backPanel; }

    EmotionType GetEmotionType() const { return m_emotionType; }
    void SetEmotionType(EmotionType type) { m_emotionType = type; }

    /// The archive's release condition that a win fulfils, or 0. It counts only for NPC 500, and for one who vanishes.
    int ArchiveID() const { return m_archiveID; }
    void SetArchiveID(int id) { m_archiveID = id; }

    int SubQuestNPCID = 0;                              // the id of his row, by which a win is remembered
    std::vector<Host::Ref<SubQuest001Button>> Buttons;  // each button's `ButtonIndex` is its place in this list
    Host::Ref<Host::SceneObject> GuideParticle;         // travels from button to button while a pattern is shown
    std::vector<IntervalSequence> IntervalSequences;
    Talk RurVoiceSequence;  // branches on `RurVoiceVariable`; may be empty
    Host::Ref<NPC::NPCTalkProcessor> Processor;
    Host::Ref<NPC::NPCFormChange> FormChange;
    Settings SubQuest001Data;

    // The companion's lines after his talks.
    int PreTalkData_Rur = 0;
    int SuccessAfterTalkData_Rur = 0;  // is never said
    int GameOverAfterTalkData_Rur = 0;
    int ClearedTalkData_Rur = 0;  // follows the talk after a win

    bool IsCleared = false;   // he has been beaten, in any save slot
    bool IsInfinity = false;  // he offers his game even so
    bool IsVanish = false;    // he leaves after a win
    bool SkipFish = false;    // he leaves at once, not as a fish

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void RequirePlayable(const Settings& data) const;
    void RecordWin();
    Host::Task<> ReleaseArchiveAsync(Token token);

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
    bool m_isPlaying = false;  // the manager's flag was set by this behaviour
};

}  // namespace Fennic::Solvane::SubQuest
