// Blocks, jumps, nested sequences and interactions in lists of commands.
#include "content/Content.h"
#include "engine/commands/entity/CommandEntityInteraction.h"
#include "engine/commands/flow/BaseCommandSelection.h"
#include "engine/commands/flow/BlockCommands.h"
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
    // The lists lie in differently named fields, "m_commands" here and "m_commandList" below. The
    // place has to carry the right one, because rules add an index to it and some look up the
    // source with it.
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
    // The bound is checked before the element is touched, so callers may ask for i + 1 at the last
    // command. An empty entry gives null as well, since dynamic_cast passes null through.
    return index < list.size() ? dynamic_cast<T*>(list[index].get()) : nullptr;
}

// The name has to match exactly. A label counts here whether or not it is enabled.
bool HasLabel(const ListOfCommands& list, const std::string& name) {
    return std::ranges::any_of(list, [&](const auto& command) {
        const auto* const label = dynamic_cast<CommandLogicLabel*>(command.get());
        return label && label->LabelName == name;
    });
}

/// Returns the first choice that has labels, but does not jump to them. The size of the list if there is none.
std::size_t ChoiceWithoutJump(const ListOfCommands& list) {
    const auto found = std::ranges::find_if(list, [](const auto& command) {
        const auto* const choice = dynamic_cast<BaseCommandSelection*>(command.get());
        return choice && !choice->IsUseJump && !choice->TargetJumpLabels.empty();
    });
    return static_cast<std::size_t>(found - list.begin());
}

// Keeps a stack of the blocks that are open, by index. With starts at 2 and 5 and one closing
// command at 7, the 7 closes the 5, and the 2 is left over and reported. Disabled commands take
// part like the others.
CONTENT_RULE(BlocksArePaired) {
    for (const auto& [list, place] : WholeLists(content)) {
        if (const std::size_t forgotten = ChoiceWithoutJump(list); forgotten < list.size()) {
            content.Report(place / forgotten / "TargetJumpLabels", "It has no effect without \"IsUseJump\": true.");
            continue;  // the choice seems to open a block, and the fault to be elsewhere
        }
        std::vector<std::size_t> open;
        for (std::size_t i = 0; i < list.size(); ++i) {
            // Closing comes before opening, because one command may do both: it ends the block
            // before it and begins the next. In the other order it would close the block that it
            // has just opened.
            if (At<ICommandDeindenter>(list, i) && open.empty()) {
                // Nothing is taken from the stack here, as pop_back on an empty vector is
                // undefined. The check goes on with the next command.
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

// Takes two passes: first the jumps of whole lists, whose names need a label in the same list,
// then the selections wherever they are, whose entry 0 must be filled when they jump.
CONTENT_RULE(JumpsFindTheirLabels) {
    for (const auto& [list, place] : WholeLists(content)) {
        for (std::size_t i = 0; i < list.size(); ++i) {
            auto* const jump = At<ICommandJump>(list, i);
            if (!jump || !list[i]->IsEnabled()) {
                continue;
            }
            // Asks the source for the key and not the command for its value. A key that is there
            // but holds an empty name gets past this check, and the loop below passes over empty
            // names too.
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
        // The test for an empty list has to come first, since entry 0 is read right after it.
        if (selection.IsUseJump && (selection.TargetJumpLabels.empty() || selection.TargetJumpLabels[0].empty())) {
            content.Report(place / "TargetJumpLabels", "Entry 0 has to name the way out, which a hard skip takes.");
        }
    }
}

CONTENT_RULE(LabelsStandOnce) {
    for (const auto& [list, place] : WholeLists(content)) {
        // Made anew for each list, so two lists may use the same label name. Within a list the
        // first label passes and every later one of that name is reported, because insert then
        // returns false.
        std::set<std::string> names;
        for (std::size_t i = 0; i < list.size(); ++i) {
            const auto* const label = At<CommandLogicLabel>(list, i);
            if (label && !names.insert(label->LabelName).second) {
                content.Report(place / i, fmt::format("There is a label \"{}\" already.", label->LabelName));
            }
        }
    }
}

CONTENT_RULE(NestedSequencesExist) {
    for (const auto& [call, place] : content.All<CommandLogicExternalSequence>()) {
        // A call with UseNextList is not judged by its SourceIndex, so a number without a sequence
        // is no fault there.
        if (!call.UseNextList && !content.HasAsset(VelinAddress::GetAddressSequence(call.SourceIndex))) {
            content.Report(place / "SourceIndex", fmt::format("There is no sequence {}.", call.SourceIndex));
        }
    }
}

// First notes which numbers each sequence calls, then follows these calls from every sequence to
// see whether they come back to it. The calls of all sequences must be gathered before the first
// search.
CONTENT_RULE(SequencesDoNotNestThemselves) {
    std::map<std::string, std::set<std::string>> nested;  // by number
    const auto numberOf = [](const DataSequence& sequence) {
        // Takes what follows the last slash, so "a/b/12" gives "12". Without a slash rfind returns
        // npos, npos + 1 is 0, and the whole name remains. The result must read like
        // std::to_string of a SourceIndex, or the calls do not meet their sequence.
        return sequence.ObjectName().substr(sequence.ObjectName().rfind('/') + 1);
    };
    for (const auto& [sequence, place] : content.All<DataSequence>()) {
        for (const auto& command : sequence.CommandList().List) {
            const auto* const call = dynamic_cast<CommandLogicExternalSequence*>(command.get());
            if (call && !call->UseNextList) {
                nested[numberOf(sequence)].insert(std::to_string(call->SourceIndex));
            }
        }
    }
    for (const auto& [sequence, place] : content.All<DataSequence>()) {
        // The sequence itself is not put in here at the start, so its number appears only if a
        // call leads to it. If 1 calls 2, 2 calls 3 and 3 calls 2, the search from 1 finds {2, 3}
        // and passes, while those from 2 and 3 find themselves.
        std::set<std::string> below;
        std::vector<std::string> open{numberOf(sequence)};
        while (!open.empty()) {
            // A copy, since pop_back destroys the element and a reference to it would dangle.
            const std::string next = open.back();
            open.pop_back();
            for (const std::string& each : nested[next]) {
                // Each number is followed once. Without this check a circle would keep the loop
                // running for ever.
                if (below.insert(each).second) {
                    open.push_back(each);
                }
            }
        }
        if (below.contains(numberOf(sequence))) {
            content.Report(place / "m_commandList", "A CommandLogicExternalSequence leads back to this sequence.");
        }
    }
}

CONTENT_RULE(TimeoutsStandBeforeTheirInteraction) {
    for (const auto& [list, place] : WholeLists(content)) {
        for (std::size_t i = 0; i < list.size(); ++i) {
            // For a timeout at the end of the list, At gives null for i + 1, so it is reported
            // too.
            if (At<CommandInteractionTimeout>(list, i) && !At<CommandInteractionGeneral>(list, i + 1)) {
                content.Report(place / i, "A timeout has to stand directly before its CommandInteractionGeneral.");
            }
        }
    }
}

/// Reports a block with commands in it when the list offers things, but none of them asks for the block.
template <class Offer, class Interaction>
void RequireThatBlocksCanPlay(Content& content, const ListOfCommands& list, const Place& place) {
    // Both flags gather what stands before the interaction, and they are not reset after it. One
    // offer that asks for its block is therefore enough for all later interactions of its kind in
    // the list.
    bool isOffered = false;
    bool asksForBlock = false;
    for (std::size_t i = 0; i < list.size(); ++i) {
        // An offer with IsResetTrigger does not count as one, whatever its parameters say.
        if (const auto* const offer = At<Offer>(list, i); offer && !offer->IsResetTrigger) {
            isOffered = true;
            asksForBlock |= offer->InteractionParameter.IsProcessInternalSequenceOnInteract;
        }
        // A closing command at i + 1 means that the block is empty and there is nothing to play. A
        // list that offers nothing itself is let through. For example, an offer at 0 that does not
        // ask, an interaction at 1 and a command at 2 give a report at 1.
        if (At<Interaction>(list, i) && !At<ICommandDeindenter>(list, i + 1) && isOffered && !asksForBlock) {
            content.Report(place / i, "This block never plays: no thing has IsProcessInternalSequenceOnInteract.");
        }
    }
}

CONTENT_RULE(InteractionBlocksCanPlay) {
    for (const auto& [list, place] : WholeLists(content)) {
        // Each kind of offer is paired with its own interaction, so an examine offer does not
        // excuse the block of a general interaction, nor the other way round.
        RequireThatBlocksCanPlay<CommandEntityInteraction, CommandInteractionGeneral>(content, list, place);
        RequireThatBlocksCanPlay<CommandEntityExamine, CommandInteractionExamine>(content, list, place);
    }
}

/// The ways through a list of commands. Conditions may turn out either way.
class Ways {
public:
    // Both tables begin with the size of the list in every entry, which stands for "none" and also
    // for the end. m_loops is copied from m_partner, so m_partner must stay declared before it.
    // The list is kept by reference and has to outlive this object.
    explicit Ways(const ListOfCommands& list) : m_list(list), m_partner(list.size(), list.size()), m_loops(m_partner) {
        std::vector<std::size_t> open;
        for (std::size_t i = 0; i < list.size(); ++i) {
            // Pairs the blocks with a stack, as BlocksArePaired does, but passes over a closing
            // command without a block. A start that is not closed keeps the size of the list as
            // its partner, so skipping it leads to the end.
            if (At<ICommandDeindenter>(list, i) && !open.empty()) {
                m_partner[open.back()] = i;
                // With a loop that starts at 1 and closes at 4, m_partner[1] is 4 and m_loops[4]
                // is 1. For a block that is no loop, the entry stays at the size of the list: no
                // way back.
                m_loops[i] = At<ICommandLoopIndenter>(list, open.back()) ? open.back() : list.size();
                open.pop_back();
            }
            if (list[i] && AsBlockStart(*list[i])) {
                open.push_back(i);
            }
        }
    }

    /// Returns for each command whether this one can lead to it, and as the last entry whether it can lead to the end.
    std::vector<bool> From(std::size_t start) const {
        // One entry more than there are commands, for the end. The start counts as reached, even
        // if nothing leads back to it.
        std::vector<bool> reached(m_list.size() + 1);
        std::vector<std::size_t> open{start};
        while (!open.empty()) {
            const std::size_t at = open.back();
            open.pop_back();
            // A command is expanded once, which lets the search finish although loops and jumps
            // lead back.
            if (!reached[at]) {
                reached[at] = true;
                std::ranges::copy(After(at), std::back_inserter(open));
            }
        }
        return reached;
    }

    /// Returns the commands that can follow this one. The size of the list stands for its end.
    std::vector<std::size_t> After(std::size_t at) const {
        const std::size_t end = m_list.size();
        // The end has no command, so this must return before m_list is read at that index.
        if (at == end) {
            return {};
        }
        std::vector<std::size_t> next{at + 1};
        if (!m_list[at] || !m_list[at]->IsEnabled()) {
            next.push_back(m_partner[at]);
        } else if (At<CommandLogicEnd>(m_list, at)) {
            return {end};
        } else if (At<CommandLogicBreak>(m_list, at) || At<CommandLogicContinue>(m_list, at)) {
            // Does not work out which loop is meant. Each CommandLogicEndBlock from here on is a
            // possible target: itself, from which a loop goes back to its start, and the command
            // after it. With end blocks at 4 and 7 the result is 4, 5, 7 and 8. This may allow too
            // many ways, so the rules report less rather than wrongly.
            next.clear();
            for (std::size_t i = at; i < end; ++i) {
                if (At<CommandLogicEndBlock>(m_list, i)) {
                    next.insert(next.end(), {i, i + 1});
                }
            }
        } else if (AsBlockStart(*m_list[at])) {
            // Either into the block, by at + 1 from above, or to the command that closes it.
            next.push_back(m_partner[at]);
        } else if (auto* const jump = At<ICommandJump>(m_list, at)) {
            const auto& names = jump->JumpDestinationNames();
            const auto* const plain = At<CommandLogicJump>(m_list, at);
            // Decides whether the next command stays a possible way. A plain jump leaves it out
            // unless IsBulkWithVariable is set. A selection leaves it out when it has names and
            // none of them is empty. Other jumps may go on to the next command.
            if (plain ? !plain->IsBulkWithVariable
                      : At<BaseCommandSelection>(m_list, at) && !names.empty() && std::ranges::count(names, "") == 0) {
                next.clear();
            }
            for (const std::string& name : names) {
                // All labels of the name are taken, not just the first. If there is none, nothing
                // is added, and a jump that always leaves then has no way on at all.
                for (std::size_t i = 0; i < end; ++i) {
                    if (const auto* const label = At<CommandLogicLabel>(m_list, i); label && label->LabelName == name) {
                        next.push_back(i);
                    }
                }
            }
        }
        // The end of a loop has two ways: on to the next command, which is already in the list,
        // and back to its start.
        if (m_loops[at] < end) {
            next.push_back(m_loops[at]);
        }
        return next;
    }

private:
    const ListOfCommands& m_list;
    std::vector<std::size_t> m_partner;  // of a block's start: the command that closes it
    std::vector<std::size_t> m_loops;    // of a block's end: the start to which it may go back
};

CONTENT_RULE(CommandsAreReached) {
    for (const auto& [list, place] : WholeLists(content)) {
        const std::vector<bool> reached = Ways(list).From(0);
        // Begins at 1, since From(0) marks the first command as reached. Of several unreached
        // commands in a row the first is reported: if 2 and 3 are not reached, only 2 has a
        // reached one before it.
        for (std::size_t i = 1; i < list.size(); ++i) {
            if (!reached[i] && reached[i - 1]) {
                content.Report(place / i,
                               "Nothing leads here: the command before it always leaves, and no jump that is "
                               "reached names a label here.");
            }
        }
    }
}

CONTENT_RULE(JumpsBackHaveAWayOut) {
    for (const auto& [list, place] : WholeLists(content)) {
        const Ways ways(list);
        const std::vector<bool> reached = ways.From(0);
        for (std::size_t i = 0; i < list.size(); ++i) {
            // The last entry of From tells whether the end can be reached. A jump without any way
            // on is left to JumpsFindTheirLabels, as its label is missing and it goes round in no
            // circle.
            if (reached[i] && At<ICommandJump>(list, i) && !ways.After(i).empty() && !ways.From(i).back()) {
                content.Report(place / i, "From here the commands go round in a circle without a way out.");
                // One report per list, because the other jumps of the same circle would fail in
                // the same way.
                break;
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
