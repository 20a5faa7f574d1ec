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

/// A sequence component whose commands are written in the component itself.
class SequenceComponentEmbed final : public BaseSequenceComponent {
    HOST_TYPE(SequenceComponentEmbed, BaseSequenceComponent, HOST_FIELD(m_inputOnPlay), HOST_FIELD(m_scenarioTextIndex),
              HOST_FIELD(m_commands))

public:
    std::string SequenceName() const override { return ObjectName() + "[EmbedSeq]"; }

    int ScenarioTextIndex() const override { return m_scenarioTextIndex; }
    void SetScenarioTextIndex(int index) { m_scenarioTextIndex = index; }

    ParamVelinValueTarget InputValueOnPlay() const override { return m_inputOnPlay; }
    void SetInputValueOnPlay(const ParamVelinValueTarget& input) { m_inputOnPlay = input; }

    /// The commands to load. A new list takes effect with the next load: see `SetMarkNeedsReload`.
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
    /// Returns a text such as "Door[Knock]", or "Door[NULL]" without an asset.
    std::string SequenceName() const final;

    /// Returns the asset's input value, or the constant 0 without an asset.
    ParamVelinValueTarget InputValueOnPlay() const final;

    /// Returns the asset's commands, or none without an asset.
    CommandListSource CommandList() const final;

    /// Call this only while there is an asset.
    int ScenarioTextIndex() const final { return m_dataSequence->ScenarioTextIndex(); }

protected:
    Host::Ref<BaseDataSequence> m_dataSequence;
};

/// A sequence component whose asset is set in content, or assigned while the game runs.
class SequenceComponentScriptable final : public BaseSequenceComponentOfAsset {
    HOST_TYPE(SequenceComponentScriptable, BaseSequenceComponentOfAsset, HOST_FIELD(m_dataSequence),
              HOST_FIELD(m_useInstantiate), HOST_FIELD(m_waitLoadIfEmpty), HOST_OPERATION(SetDataSequence))

public:
    const Host::Ref<BaseDataSequence>& Data() const { return m_dataSequence; }

    /// Sets the asset that the next play uses. Also ends a load that waits for an asset (`m_waitLoadIfEmpty`), even if
    /// `asset` is empty.
    void SetDataSequence(const Host::Ref<BaseDataSequence>& asset);

protected:
    Host::Task<bool> InternalBeforeLoadCommandsAsync(Token token) override;

private:
    bool m_useInstantiate = false;   // has no effect: an asset's commands always run as copies
    bool m_waitLoadIfEmpty = false;  // the load, and so the scene's start-up, waits for `SetDataSequence`
};

/// A sequence component that loads its asset from the catalogue when its commands are loaded.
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
