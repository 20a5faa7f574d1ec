// Blocks, jumps, nested sequences and interactions in lists of commands.
#include "content/Content.h"
#include "engine/commands/entity/CommandEntityInteraction.h"
#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/commands/flow/CommandLogicExternalSequence.h"
#include "engine/commands/flow/CommandLogicLabel.h"
#include "engine/commands/flow/InteractionCommands.h"
#include "engine/commands/flow/JumpCommands.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/placed/SequenceComponents.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

/// Every list that runs as it stands. Inserts, and the sequences that take them, are only halves of a list.
std::vector<Found<ListOfCommands>> WholeLists(const Content& content) {
    std::vector<Found<ListOfCommands>> lists;
    for (const auto& [component, place] : content.All<SequenceComponentEmbed>()) {
        lists.push_back({component.CommandList().List, place / "m_commands"});
    }
    for (const auto& [sequence, place] : content.All<DataSequenceMinimal>()) {
        lists.push_back({sequence.CommandList().List, place / "m_commandList"});
    }
    for (const auto& [sequence, place] : content.All<DataSequence>()) {
        if (!sequence.InsertSequence()) {
            lists.push_back({sequence.CommandList().List, place / "m_commandList"});
        }
    }
    return lists;
}

/// The command at this place if it is of the class; null otherwise, and past the end.
template <class T>
T* At(const ListOfCommands& list, std::size_t index) {
    return index < list.size() ? dynamic_cast<T*>(list[index].get()) : nullptr;
}

bool HasLabel(const ListOfCommands& list, const std::string& name) {
    return std::ranges::any_of(list, [&](const auto& command) {
        const auto* const label = dynamic_cast<CommandLogicLabel*>(command.get());
        return label && label->LabelName == name;
    });
}

CONTENT_RULE(BlocksArePaired) {
    for (const auto& [list, place] : WholeLists(content)) {
        std::vector<std::size_t> open;
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (At<ICommandDeindenter>(list, i) && open.empty()) {
                content.Report(place / i, "No block is open here. A selection with IsUseJump opens none.");
            } else if (At<ICommandDeindenter>(list, i)) {
                open.pop_back();
            }
            if (list[i] && AsBlockStart(*list[i])) {
                open.push_back(i);
            }
        }
        for (const std::size_t start : open) {
            content.Report(place / start, "This block has no CommandLogicEndBlock.");
        }
    }
}

CONTENT_RULE(JumpsFindTheirLabels) {
    for (const auto& [list, place] : WholeLists(content)) {
        for (std::size_t i = 0; i < list.size(); ++i) {
            auto* const jump = At<ICommandJump>(list, i);
            if (!jump || !list[i]->IsEnabled()) {
                continue;
            }
            if (At<CommandLogicJump>(list, i) && !content.Source(place / i).contains("MemberJumpDestinations")) {
                content.Report(place / i, "It leads nowhere: name its label in MemberJumpDestinations.");
                continue;
            }
            for (const std::string& name : jump->JumpDestinationNames()) {
                if (!name.empty() && !HasLabel(list, name)) {
                    content.Report(place / i, fmt::format("There is no label \"{}\".", name));
                }
            }
        }
    }
    for (const auto& [selection, place] : content.All<BaseCommandSelection>()) {
        if (selection.IsUseJump && (selection.TargetJumpLabels.empty() || selection.TargetJumpLabels[0].empty())) {
            content.Report(place / "TargetJumpLabels", "Entry 0 has to name the way out, which a hard skip takes.");
        }
    }
}

CONTENT_RULE(NestedSequencesExist) {
    for (const auto& [call, place] : content.All<CommandLogicExternalSequence>()) {
        if (!call.UseNextList && !content.HasAsset(VelinAddress::GetAddressSequence(call.SourceIndex))) {
            content.Report(place / "SourceIndex", fmt::format("There is no sequence {}.", call.SourceIndex));
        }
    }
}

CONTENT_RULE(TimeoutsStandBeforeTheirInteraction) {
    for (const auto& [list, place] : WholeLists(content)) {
        for (std::size_t i = 0; i < list.size(); ++i) {
            if (At<CommandInteractionTimeout>(list, i) && !At<CommandInteractionGeneral>(list, i + 1)) {
                content.Report(place / i, "A timeout has to stand directly before its CommandInteractionGeneral.");
            }
        }
    }
}

/// Reports a block with commands in it when the list offers things, but none of them asks for the block.
template <class Offer, class Interaction>
void RequireThatBlocksCanPlay(Content& content, const ListOfCommands& list, const Place& place) {
    bool isOffered = false;
    bool asksForBlock = false;
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (const auto* const offer = At<Offer>(list, i); offer && !offer->IsResetTrigger) {
            isOffered = true;
            asksForBlock |= offer->InteractionParameter.IsProcessInternalSequenceOnInteract;
        }
        if (At<Interaction>(list, i) && !At<ICommandDeindenter>(list, i + 1) && isOffered && !asksForBlock) {
            content.Report(place / i, "This block never plays: no thing has IsProcessInternalSequenceOnInteract.");
        }
    }
}

CONTENT_RULE(InteractionBlocksCanPlay) {
    for (const auto& [list, place] : WholeLists(content)) {
        RequireThatBlocksCanPlay<CommandEntityInteraction, CommandInteractionGeneral>(content, list, place);
        RequireThatBlocksCanPlay<CommandEntityExamine, CommandInteractionExamine>(content, list, place);
    }
}

}  // namespace
}  // namespace ContentCheck
