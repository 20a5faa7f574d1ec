// Something that has a list of commands to run: a component of a scene, or a sequence asset.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"

#include <string>

namespace Fennic::Velin {

/// Whoever plays the list of an asset hands on what the asset gave him, with its mark.
struct CommandListSource {
    const ListOfCommands& List;

    /// Somebody else may be copying the commands of an asset at this moment: they are never run themselves, only
    /// copies.
    bool IsOfAsset = false;
};

class ICommandContainer {
public:
    virtual ~ICommandContainer() = default;

    virtual std::string SequenceName() const = 0;

    /// The table with the texts of the sequence.
    virtual int ScenarioTextIndex() const = 0;

    /// What a run begins with.
    virtual ParamVelinValueTarget InputValueOnPlay() const = 0;

    virtual CommandListSource CommandList() const = 0;
};

}  // namespace Fennic::Velin
