/*
 * Joins the chapters of one day by pairs of transforms. Execute looks sequence numbers up among
 * the nodes, sets the two end points beside the chapters they belong to, and has Lay take a pooled
 * line for each connection. The lines gather in m_lines, which Show and Hide walk, so both reach
 * lines only after Execute has run.
 */
#include "game/memory_room/chart/DezuzadChapterLineGenerator.h"

#include "game/memory_room/chart/DezuzadChapterNode.h"
#include "host/base/Math.h"

#include <algorithm>

namespace Fennic::Solvane::MemoryRoom {
namespace {

using Node = Host::Ref<DezuzadChapterNode>;
using Nodes = DezuzadChapterLineGenerator::Nodes;

// Searches the board from the front, so the first node wins if a sequence occurs twice. The result
// is null when there is no match, and callers must test it.
Node FindNode(Nodes board, int sequenceId) {
    const auto found =
        std::ranges::find(board, sequenceId, [](const Node& node) { return node->ChapterEntity().SequenceId; });
    return found == board.end() ? nullptr : *found;
}

/// The nodes of those sequences that are on the board.
std::vector<Node> FindNodes(Nodes board, const std::vector<int>& sequenceIds) {
    std::vector<Node> nodes;
    for (const int sequenceId : sequenceIds) {
        if (const Node node = FindNode(board, sequenceId)) {
            nodes.push_back(node);
        }
    }
    return nodes;
}

/// The mean of their local positions; the origin when there are none.
glm::vec3 AveragePosition(Nodes nodes) {
    glm::vec3 mean{0};
    for (const Node& node : nodes) {
        // Dividing inside the loop means an empty list never divides by zero. Two nodes at x 1 and
        // 3 add 0.5 and 1.5, which gives 2.
        mean += node->Place()->LocalPosition() / static_cast<float>(nodes.size());
    }
    return mean;
}

}  // namespace

void DezuzadChapterLineGenerator::Execute(const DezuzadDayLineData& dayLineData, Nodes chapterNodes, bool isDeadOnce) {
    if (dayLineData.ChapterLineParams.empty() || chapterNodes.empty()) {
        return;
    }
    m_chapterLinePool->Initialize();
    // This counts records, not lines: one record with three end sequences can lay three lines, and
    // the day's start and end add more.
    m_chapterLinePool->Reserve(std::ssize(dayLineData.ChapterLineParams));
    // The node passed in decides the style. Between chapters that is the follower, so a line from
    // a first-world chapter into another world stays solid.
    const auto isDashed = [isDeadOnce](const Node& node) {
        return isDeadOnce && node->GetWorldType() == WorldType::First && !node->ChapterEntity().IsFirstWorldBoldLine;
    };

    const std::vector<Node> firstNodes = FindNodes(chapterNodes, dayLineData.DayStartSequences);
    // With the nodes' mean at x 0.5 and an offset of 0.1, the start point lands at 0.4; the end
    // point below mirrors this at 0.6 for the same mean.
    m_dayStartPointObject->Place()->SetLocalPosition(AveragePosition(firstNodes) - Host::Axis::Right * m_offset);
    for (const Node& first : firstNodes) {
        Lay(m_dayStartPointObject->Place(), first->NodePoint(), isDashed(first));
    }

    for (const DezuzadChapterLineParam& lines : dayLineData.ChapterLineParams) {
        if (const Node origin = FindNode(chapterNodes, lines.StartNodeSequence)) {
            for (const Node& follower : FindNodes(chapterNodes, lines.EndNodeSequences)) {
                Lay(origin->NodePoint(), follower->NodePoint(), isDashed(follower));
            }
        }
    }

    const std::vector<Node> lastNodes = FindNodes(chapterNodes, dayLineData.DayEndSequences);
    // SetStartEndNodeActive reads this flag, so it has to be settled before Show is called.
    m_isEndNodeDisplayable = !lastNodes.empty();
    m_dayEndPointObject->Place()->SetLocalPosition(AveragePosition(lastNodes) + Host::Axis::Right * m_offset);
    for (const Node& last : lastNodes) {
        Lay(last->NodePoint(), m_dayEndPointObject->Place(), isDashed(last));
    }
}

void DezuzadChapterLineGenerator::Lay(const Host::Ref<Host::Transform>& from, const Host::Ref<Host::Transform>& to,
                                      bool isDashed) {
    m_lines.push_back(m_chapterLinePool->Get());
    m_lines.back()->Setup(from, to, isDashed);
}

void DezuzadChapterLineGenerator::Show() {
    SetStartEndNodeActive(true);
    for (const auto& line : m_lines) {
        line->Show();
    }
}

void DezuzadChapterLineGenerator::Hide() {
    SetStartEndNodeActive(false);
    for (const auto& line : m_lines) {
        line->Hide();
    }
}

void DezuzadChapterLineGenerator::SetStartEndNodeActive(bool isActive) const {
    m_dayStartPointObject->SetActive(isActive);
    m_dayEndPointObject->SetActive(isActive && m_isEndNodeDisplayable);
}

}  // namespace Fennic::Solvane::MemoryRoom
