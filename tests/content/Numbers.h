// The numbers of all rows of a kind, for rules that look for a missing one:
//
//     Numbers nodes;
//     nodes.Add(node.SequenceIndex);
//     if (nodes.Lack(next)) { content.Report(place, "There is no such node."); }
#pragma once

#include <set>

namespace ContentCheck {

class Numbers {
public:
    /// Returns false if the number stands there already.
    bool Add(int number) {
        const bool isNew = m_numbers.insert(number).second;
        m_areUnique &= isNew;
        return isNew;
    }

    /// A copied row whose number was not changed has left a gap elsewhere. Only the copy is reported then.
    bool Lack(int number) const { return m_areUnique && !m_numbers.contains(number); }

private:
    std::set<int> m_numbers;
    bool m_areUnique = true;
};

}  // namespace ContentCheck
