/*
 * Keeps the open blocks as a stack at the back of a vector. `PopIndent` relies on `PeekIndent` for
 * the check that a block is open.
 */
#include "engine/core/sequences/ParamSequencePointer.h"

#include "engine/core/sequences/BaseCommand.h"

#include <fmt/ranges.h>

#include <ranges>

namespace Fennic::Velin {

ParamSequencePointer::Block ParamSequencePointer::PopIndent() {
    // Copied, since `PeekIndent` returns a reference into the vector that `pop_back` would leave
    // dangling. On an empty stack it throws before anything is removed.
    const Block innermost = PeekIndent();
    m_stackLogicIndent.pop_back();
    return innermost;
}

const ParamSequencePointer::Block& ParamSequencePointer::PeekIndent() const {
    if (m_stackLogicIndent.empty()) {
        throw Host::InvalidOperationException("No block is open.");
    }
    return m_stackLogicIndent.back();
}

std::string ParamSequencePointer::ToString() const {
    const auto toText = [](const Block& block) {
        // `Opener` is only known as an `ICommandIndenter`. If it is null or no `BaseCommand`, the
        // text stays empty.
        const auto* const opener = dynamic_cast<const BaseCommand*>(block.Opener);
        return fmt::format("({}, {})", block.StartIndex, opener ? opener->ToString() : "");
    };
    // Blocks opened at 2 and then at 5 are shown as 5 > 2.
    return fmt::format("Pointer (index: {}, stacks: [{}])", Index,
                       fmt::join(m_stackLogicIndent | std::views::reverse | std::views::transform(toText), " > "));
}

}  // namespace Fennic::Velin
