// The settings of a pattern game. They are five assets, which a bank lists by name, so that NPCs can share them. The
// row of an NPC names one of each kind (see SubQuest001NPCList.h). `content/pattern_game/settings/` has examples.
#pragma once

#include "game/minigames/pattern/BaseSubQuestGame.h"
#include "game/minigames/pattern/IconCell.h"
#include "host/base/Color.h"
#include "host/objects/LoadedAsset.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"

#include <glm/vec2.hpp>

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Solvane::SubQuest {

class SubQuest001CommonData final : public Host::Object {
    HOST_TYPE(SubQuest001CommonData, Host::Object, HOST_FIELD(TimingData), HOST_FIELD(PlayerOffsetZ),
              HOST_FIELD(PlayerOffsetY), HOST_FIELD(ButtonPositionBasicDistance), HOST_FIELD(ButtonPositionRange),
              HOST_FIELD(Voices))

public:
    /// All times are in seconds of game time.
    struct Timing {
        HOST_TYPE(Timing, void, HOST_FIELD(PreStartButtonDeployDelay), HOST_FIELD(PreStartButtonMoveDelay),
                  HOST_FIELD(PreStartButtonMoveTime), HOST_FIELD(PreStartLifeShowDelay), HOST_FIELD(PreStartPhaseDelay),
                  HOST_FIELD(SuccessVoiceSequenceBeforeDelay), HOST_FIELD(SuccessVoiceSequenceAfterDelay),
                  HOST_FIELD(FailedVoiceSequenceBeforeDelay), HOST_FIELD(FailedVoiceSequenceAfterDelay),
                  HOST_FIELD(CompleteButtonMoveTime), HOST_FIELD(CompleteButtonMoveDelay),
                  HOST_FIELD(CompleteVoiceSequenceBeforeDelay), HOST_FIELD(CompleteVoiceSequenceAfterDelay),
                  HOST_FIELD(GameOverButtonMoveTime), HOST_FIELD(GameOverButtonMoveDelay),
                  HOST_FIELD(GameOverVoiceSequenceBeforeDelay), HOST_FIELD(GameOverVoiceSequenceAfterDelay),
                  HOST_FIELD(CutInGameStartTime), HOST_FIELD(CutInGameStartAfterTime), HOST_FIELD(CutInGameClearTime),
                  HOST_FIELD(CutInGameClearAfterTime), HOST_FIELD(CutInGameOverTime),
                  HOST_FIELD(CutInGameOverAfterTime), HOST_FIELD(CutInPerfectTime), HOST_FIELD(CutInPerfectAfterTime),
                  HOST_FIELD(CutInMemory_StartTime), HOST_FIELD(CutInMemory_StartAfterTime),
                  HOST_FIELD(CutInTimeUpTime), HOST_FIELD(CutInTimeUpAfterTime), HOST_FIELD(CutInMissTime),
                  HOST_FIELD(CutInMissAfterTime), HOST_FIELD(CutInPlay_StartTime), HOST_FIELD(CutInPlay_StartAfterTime),
                  HOST_FIELD(CutInPlay_ClearTime), HOST_FIELD(CutInPlay_ClearAfterTime))

        // The waits from the start banner to the first question. Each begins when the one before it has ended.
        float PreStartButtonDeployDelay = 3;  // until the buttons appear, in a small ring
        float PreStartButtonMoveDelay = 1;    // until the buttons begin to fan out
        float PreStartButtonMoveTime = 0.5f;  // how long the buttons move; the next wait begins at once
        float PreStartLifeShowDelay = 0;      // until the lives show
        float PreStartPhaseDelay = 1;         // until the first question

        // The waits before and after the reaction to a solved pattern, and to a miss.
        float SuccessVoiceSequenceBeforeDelay = 0;
        float SuccessVoiceSequenceAfterDelay = 0.5f;
        float FailedVoiceSequenceBeforeDelay = 0;
        float FailedVoiceSequenceAfterDelay = 1;

        // After a won game: how long the buttons take to move back, the wait after that, and the waits before and after
        // the reaction.
        float CompleteButtonMoveTime = 1.5f;
        float CompleteButtonMoveDelay = 0;
        float CompleteVoiceSequenceBeforeDelay = 0;
        float CompleteVoiceSequenceAfterDelay = 1;

        // The same times for a lost game.
        float GameOverButtonMoveTime = 1.5f;
        float GameOverButtonMoveDelay = 0;
        float GameOverVoiceSequenceBeforeDelay = 1;
        float GameOverVoiceSequenceAfterDelay = 1;

        // How long each banner is shown, and the wait after it.
        float CutInGameStartTime = 1;
        float CutInGameStartAfterTime = 1;
        float CutInGameClearTime = 1;
        float CutInGameClearAfterTime = 1;
        float CutInGameOverTime = 1;
        float CutInGameOverAfterTime = 1;
        float CutInPerfectTime = 1;
        float CutInPerfectAfterTime = 1;
        float CutInMemory_StartTime = 1;
        float CutInMemory_StartAfterTime = 1;
        float CutInTimeUpTime = 1.5f;
        float CutInTimeUpAfterTime = 1;
        float CutInMissTime = 1.5f;
        float CutInMissAfterTime = 1;
        float CutInPlay_StartTime = 1.5f;
        float CutInPlay_StartAfterTime = 0.1f;
        float CutInPlay_ClearTime = 1.5f;
        float CutInPlay_ClearAfterTime = 1;
    };

    /// The indices of the reactions to each event. One is chosen at random; if the list is empty, nothing is said.
    /// "Rur" is the player's character, but the sequence can have anybody say these lines.
    struct RurVoiceIndices {
        HOST_TYPE(RurVoiceIndices, void, HOST_FIELD(SuccessReaction), HOST_FIELD(TimeupReaction),
                  HOST_FIELD(MissReaction), HOST_FIELD(ClearReaction), HOST_FIELD(GameOverReaction))

        std::vector<int> SuccessReaction;  // after each solved pattern except the last
        std::vector<int> TimeupReaction;
        std::vector<int> MissReaction;
        std::vector<int> ClearReaction;  // after the last pattern
        std::vector<int> GameOverReaction;
    };

    Timing TimingData;
    float PlayerOffsetZ = 0;  // metres from the player to the middle of the game, towards the NPC
    float PlayerOffsetY = 0;  // metres by which that middle, and so the buttons, lie above the player's eyes
    float ButtonPositionBasicDistance = 0;  // metres from the player to each button
    glm::vec2 ButtonPositionRange{0};       // degrees to the right and upwards for each unit of a button's `Position`
    RurVoiceIndices Voices;
};

class SubQuest001DifficultyData final : public Host::Object {
    HOST_TYPE(SubQuest001DifficultyData, Host::Object, HOST_FIELD(LifeCount))

public:
    int LifeCount = 0;  // the number of misses that end the game; 0 is the same as 1
};

class SubQuest001ButtonData final : public Host::Object, public Host::LoadedAsset {
    HOST_TYPE(SubQuest001ButtonData, Host::Object, HOST_FIELD(EnableButtons))

public:
    struct ButtonType {
        HOST_TYPE(ButtonType, void, HOST_FIELD(ButtonColor), HOST_FIELD(ButtonUV))

        Host::Color ButtonColor{1, 1, 1};  // the alpha is set to 1 when the asset loads
        IconCell ButtonUV;
    };

    /// The buttons that take part. Each entry sets the colour and icon of the NPC's button with the same index.
    std::vector<ButtonType> EnableButtons;

private:
    void OnLoaded() override;
};

class SubQuest001ButtonPositionData final : public Host::Object {
    HOST_TYPE(SubQuest001ButtonPositionData, Host::Object, HOST_FIELD(Buttons))

public:
    struct ButtonPosition {
        HOST_TYPE(ButtonPosition, void, HOST_FIELD(ZOffset), HOST_FIELD(Position))

        float ZOffset = 0;      // metres added to `ButtonPositionBasicDistance`
        glm::vec2 Position{0};  // to the right and upwards, in units of `ButtonPositionRange`
    };

    /// One entry for each button that takes part, in the same order.
    std::vector<ButtonPosition> Buttons;
};

class SubQuest001PatternData final : public Host::Object, public Host::LoadedAsset {
    HOST_TYPE(SubQuest001PatternData, Host::Object, HOST_FIELD(Patterns))

public:
    struct Pattern {
        HOST_TYPE(Pattern, void, HOST_FIELD(AnswerTime), HOST_FIELD(Patterns))

        struct ButtonCommand {
            HOST_TYPE(ButtonCommand, void, HOST_FIELD(ButtonIndex), HOST_FIELD(DelaySeconds))

            int ButtonIndex = 0;        // an index into the NPC's `Buttons`
            float DelaySeconds = 0.2f;  // seconds to reach this button; 0 or less becomes 1 when the asset loads
        };

        float AnswerTime = 10;  // seconds; 0 or less becomes 10 when the asset loads
        std::vector<ButtonCommand> Patterns;
    };

    /// The patterns that the player must repeat, in this order.
    std::vector<Pattern> Patterns;

private:
    void OnLoaded() override;
};

class SubQuest001BankData final : public Host::Object {
    HOST_TYPE(SubQuest001BankData, Host::Object, HOST_FIELD(CommonData), HOST_FIELD(DifficultyData),
              HOST_FIELD(ButtonData), HOST_FIELD(PositionData), HOST_FIELD(PatternData))

public:
    template <class T>
    struct ListElement {
        HOST_TYPE(ListElement, void, HOST_FIELD(Name), HOST_FIELD(Element))

        std::string Name;
        Host::Ref<T> Element;
    };

    std::vector<ListElement<SubQuest001CommonData>> CommonData;
    std::vector<ListElement<SubQuest001DifficultyData>> DifficultyData;
    std::vector<ListElement<SubQuest001ButtonData>> ButtonData;
    std::vector<ListElement<SubQuest001ButtonPositionData>> PositionData;
    std::vector<ListElement<SubQuest001PatternData>> PatternData;
};

/// The five settings of one NPC. The assets belong to the bank.
class SubQuest001Data final : public BaseSubQuestData {
public:
    /// The largest number of buttons: the ring in which they appear has this many places.
    static constexpr int MostButtons = 6;

    /// Returns a sentence that says why an NPC with `buttonCount` buttons cannot play this game, or `nullopt` if he
    /// can.
    std::optional<std::string> FindFault(int buttonCount) const;

    Host::Ref<SubQuest001CommonData> CommonData;
    Host::Ref<SubQuest001DifficultyData> DifficultyData;
    Host::Ref<SubQuest001ButtonData> ButtonData;
    Host::Ref<SubQuest001ButtonPositionData> PositionData;
    Host::Ref<SubQuest001PatternData> PatternData;

protected:
    std::shared_ptr<BaseSubQuestGame> CreateGameInstance() const override;
};

}  // namespace Fennic::Solvane::SubQuest
