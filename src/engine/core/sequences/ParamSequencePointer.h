// A position in a list of commands: the index of a command, and the blocks that are open there.
#pragma once

#include <string>
#include <vector>

namespace Fennic::Velin {

class ICommandIndenter;

class ParamSequencePointer {
public:
    struct Block {
        int StartIndex;
        ICommandIndenter* Opener;
        friend bool operator==(const Block&, const Block&) = default;
    };

    /// The index of the command; -1 for a position that was not found.
    int Index = 0;

    /// The innermost block comes last.
    const std::vector<Block>& StackLogicIndent() const { return m_stackLogicIndent; }

    /// Opens a block, at the pointer's own index unless another is given.
    void PushIndent(ICommandIndenter& opener) { PushIndent(Index, opener); }
    void PushIndent(int startIndex, ICommandIndenter& opener) { m_stackLogicIndent.push_back({startIndex, &opener}); }

    /// Return the innermost block; `PopIndent` also closes it. Both throw an `InvalidOperationException` if none is
    /// open.
    Block PopIndent();
    const Block& PeekIndent() const;

    void ClearIndent() { m_stackLogicIndent.clear(); }
    void Reset() { *this = {}; }

    /// For the debug screen, with the innermost block first.
    std::string ToString() const;

private:
    std::vector<Block> m_stackLogicIndent;
};

}  // namespace Fennic::Velin
