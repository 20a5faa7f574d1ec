// Sequences as authors write them: lists of commands, with the options that the engine needs to play them.
//
//     {"m_commandList": [{"$type": "CommandWaitFrame", "FrameCount": 2}], "SceneNamesToLoad": ["SampleRoom"]}
//
// A `DataSequence` belongs to the story and stands at the address of its index. A `DataSequenceMinimal` is played by a
// component of a scene. A `DataInsertToSequence` puts more commands into a sequence that stays as it is.
#pragma once

#include "engine/core/sequences/ICommandContainer.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class BaseDataSequence : public Host::Object, public ICommandContainer {
    HOST_TYPE(BaseDataSequence, Host::Object, HOST_FIELD(m_commandList))

public:
    std::string SequenceName() const override;
    CommandListSource CommandList() const final { return {.List = m_commandList, .IsOfAsset = true}; }

    /// "DataSq SqNo.105 (12 commands)"
    std::string ToString() const;

private:
    ListOfCommands m_commandList;
};

class DataInsertToSequence final : public BaseDataSequence {
    HOST_TYPE(DataInsertToSequence, BaseDataSequence, HOST_FIELD(m_commandIndexList), HOST_FIELD(m_scenarioIndex))

public:
    std::string SequenceName() const override { return "SqIns." + ObjectName(); }
    int ScenarioTextIndex() const override { return m_scenarioIndex; }
    ParamVelinValueTarget InputValueOnPlay() const override { return ParamVelinValueTarget::FromConstantInt(0); }

    /// For each command, its index in the sequence once the commands before it were inserted.
    const std::vector<int>& CommandIndexList() const { return m_commandIndexList; }

private:
    std::vector<int> m_commandIndexList;
    int m_scenarioIndex = -1;
};

/// What the player may do while the story's current node plays the sequence.
struct ParamGeneralOptions {
    HOST_TYPE(ParamGeneralOptions, void, HOST_FIELD(ScenarioTextIndex), HOST_FIELD(IsIgnoreAutoSave),
              HOST_FIELD(IsSaveProhibited), HOST_FIELD(DefaultAvatarIndex), HOST_FIELD(IsSkipable),
              HOST_FIELD(IsMenuOpenable), HOST_FIELD(IsAutoForwardAllowed))

public:
    bool IsAutoSaveRequired() const { return !IsIgnoreAutoSave; }

    int ScenarioTextIndex = -1;  // -1: the sequence's own index
    bool IsIgnoreAutoSave = false;
    bool IsSaveProhibited = false;
    int DefaultAvatarIndex = -1;
    bool IsSkipable = true;
    bool IsMenuOpenable = true;
    bool IsAutoForwardAllowed = true;
};

/// How the story goes on after a result of the sequence.
struct ParamNextOptions {
    HOST_TYPE(ParamNextOptions, void, HOST_FIELD(NextPreload))

public:
    HOST_INNER_ENUM(NextType, Normal, Reserve, Seemless, GameOver, Invalid)

    NextType NextPreload = NextType::Normal;
};

class DataSequence final : public BaseDataSequence {
    HOST_TYPE(DataSequence, BaseDataSequence, HOST_FIELD(m_inputValueOnPlay), HOST_FIELD(GeneralOption),
              HOST_FIELD(DefaultNextOptions), HOST_FIELD(NextIndexOptions), HOST_FIELD(SceneNamesToLoad),
              HOST_FIELD(GlobalProps), HOST_FIELD(m_insertSequence))

public:
    int ScenarioTextIndex() const override { return GeneralOption.ScenarioTextIndex; }
    ParamVelinValueTarget InputValueOnPlay() const override { return m_inputValueOnPlay; }
    const Host::Ref<DataInsertToSequence>& InsertSequence() const { return m_insertSequence; }

    const ParamNextOptions& GetReturnOption(int returnValue) const;

    /// Returns the name of a global prop; nothing if there is none with this index.
    std::optional<std::string> GetGlobalPropName(int index) const;

    ParamGeneralOptions GeneralOption;
    ParamNextOptions DefaultNextOptions;             // for results without an entry in `NextIndexOptions`
    std::vector<ParamNextOptions> NextIndexOptions;  // indexed by result
    std::vector<std::string> SceneNamesToLoad;
    std::vector<std::string> GlobalProps;  // commands refer to them by index

private:
    ParamVelinValueTarget m_inputValueOnPlay;
    Host::Ref<DataInsertToSequence> m_insertSequence;
};

class DataSequenceMinimal final : public BaseDataSequence {
    HOST_TYPE(DataSequenceMinimal, BaseDataSequence, HOST_FIELD(m_inputValueOnPlay), HOST_FIELD(m_scenarioTextIndex))

public:
    std::string SequenceName() const override { return "SqMin." + ObjectName(); }
    int ScenarioTextIndex() const override { return m_scenarioTextIndex; }
    ParamVelinValueTarget InputValueOnPlay() const override { return m_inputValueOnPlay; }

private:
    ParamVelinValueTarget m_inputValueOnPlay;
    int m_scenarioTextIndex = 0;
};

}  // namespace Fennic::Velin
