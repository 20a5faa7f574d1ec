// Something that has a list of commands to run: a component of a scene, or a sequence asset.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"

#include <string>

namespace Fennic::Velin {

/// A list of commands and its origin. A container that plays the list of an asset returns what the asset's
/// `CommandList` gave it.
struct CommandListSource {
    const ListOfCommands& List;

    /// Whether the list belongs to an asset. Its commands may be copied by others at any time, so only copies of them
    /// are run.
    bool IsOfAsset = false;
};

class ICommandContainer {
public:
    virtual ~ICommandContainer() = default;

    virtual std::string SequenceName() const = 0;

    /// The table with the texts of the sequence.
    virtual int ScenarioTextIndex() const = 0;

    /// The input value with which a run begins.
    virtual ParamVelinValueTarget InputValueOnPlay() const = 0;

    virtual CommandListSource CommandList() const = 0;
};

}  // namespace Fennic::Velin
