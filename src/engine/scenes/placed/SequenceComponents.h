// The three kinds of sequence component, which differ in where their commands come from:
//
//     {"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandWaitFrame", "FrameCount": 2}]}
//     {"$type": "SequenceComponentScriptable", "m_dataSequence": "Harbour/Greeting"}          // loads with the scene
//     {"$type": "SequenceComponentAddressable", "m_referenceSequence": "Harbour/Greeting"}    // loads at the start-up
#pragma once

#include "engine/core/data/AssetReferences.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/placed/HeldAsset.h"

#include <string>

namespace Fennic::Velin {

/// Holds its commands itself.
class SequenceComponentEmbed final : public BaseSequenceComponent {
    HOST_TYPE(SequenceComponentEmbed, BaseSequenceComponent, HOST_FIELD(m_inputOnPlay), HOST_FIELD(m_scenarioTextIndex),
              HOST_FIELD(m_commands))

public:
    std::string SequenceName() const override { return ObjectName() + "[EmbedSeq]"; }

    int ScenarioTextIndex() const override { return m_scenarioTextIndex; }
    void SetScenarioTextIndex(int index) { m_scenarioTextIndex = index; }

    ParamVelinValueTarget InputValueOnPlay() const override { return m_inputOnPlay; }
    void SetInputValueOnPlay(const ParamVelinValueTarget& input) { m_inputOnPlay = input; }

    /// A new list counts from the next load on: see `SetMarkNeedsReload`.
    CommandListSource CommandList() const override { return {.List = m_commands}; }
    void SetCommandList(ListOfCommands commands) { m_commands = std::move(commands); }

protected:
    Host::Task<bool> InternalBeforeLoadCommandsAsync(Token) override { co_return true; }

private:
    ParamVelinValueTarget m_inputOnPlay;
    int m_scenarioTextIndex = -1;
    ListOfCommands m_commands;
};

/// Plays copies of the commands of a sequence asset, so that any number of components can share one asset.
class BaseSequenceComponentOfAsset : public BaseSequenceComponent {
    HOST_TYPE(BaseSequenceComponentOfAsset, BaseSequenceComponent)

public:
    /// "Door[Knock]", or "Door[NULL]" without an asset.
    std::string SequenceName() const final;

    /// The constant 0 without an asset.
    ParamVelinValueTarget InputValueOnPlay() const final;

    /// Both need the asset.
    int ScenarioTextIndex() const final { return m_dataSequence->ScenarioTextIndex(); }
    CommandListSource CommandList() const final { return m_dataSequence->CommandList(); }

protected:
    Host::Ref<BaseDataSequence> m_dataSequence;
};

/// Its asset is authored, or assigned while the game runs.
class SequenceComponentScriptable final : public BaseSequenceComponentOfAsset {
    HOST_TYPE(SequenceComponentScriptable, BaseSequenceComponentOfAsset, HOST_FIELD(m_dataSequence),
              HOST_FIELD(m_useInstantiate), HOST_FIELD(m_waitLoadIfEmpty), HOST_OPERATION(SetDataSequence))

public:
    const Host::Ref<BaseDataSequence>& Data() const { return m_dataSequence; }

    /// The next play reads this asset. It also ends a load that waits for one, even when it is empty.
    void SetDataSequence(const Host::Ref<BaseDataSequence>& asset);

protected:
    Host::Task<bool> InternalBeforeLoadCommandsAsync(Token token) override;

private:
    bool m_useInstantiate = false;   // has no effect: an asset's commands always run as copies
    bool m_waitLoadIfEmpty = false;  // the load waits for `SetDataSequence`, and holds up the whole scene's start-up
};

/// Loads its asset from the catalogue when its list is loaded.
class SequenceComponentAddressable final : public BaseSequenceComponentOfAsset {
    HOST_TYPE(SequenceComponentAddressable, BaseSequenceComponentOfAsset, HOST_FIELD(m_referenceSequence))

public:
    const AssetReferenceDataSequence& ReferenceSequence() const { return m_referenceSequence; }

protected:
    Host::Task<bool> InternalBeforeLoadCommandsAsync(Token token) override;

private:
    AssetReferenceDataSequence m_referenceSequence;
    HeldAsset<BaseDataSequence> m_operationHandle{*this};
};

}  // namespace Fennic::Velin
