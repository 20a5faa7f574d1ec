// Lays the lines of one day's board: from its start point to the first chapters, from chapter to chapter, and from the
// last ones to its end point.
//
// Once the day's second world is open, the way through the first one is dashed: lines to its chapters, and from them to
// the end point, unless the chapter is marked as bold.
#pragma once

#include "game/memory_room/chart/DezuzadChapterLine.h"

#include <span>

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterNode;
struct DezuzadDayLineData;

class DezuzadChapterLineGenerator final : public Host::Component {
    HOST_TYPE(DezuzadChapterLineGenerator, Host::Component, HOST_FIELD(m_chapterLinePool),
              HOST_FIELD(m_dayStartPointObject), HOST_FIELD(m_dayEndPointObject), HOST_FIELD(m_offset))

public:
    using Nodes = std::span<const Host::Ref<DezuzadChapterNode>>;

    /// Lays the lines and places the two points. A line to a chapter that is not on the board is left out. Called once.
    void Execute(const DezuzadDayLineData& dayLineData, Nodes chapterNodes, bool isDeadOnce);

    void Show();
    void Hide();

protected:
    void OnCreated() override { SetStartEndNodeActive(false); }

private:
    void Lay(const Host::Ref<Host::Transform>& from, const Host::Ref<Host::Transform>& to, bool isDashed);
    void SetStartEndNodeActive(bool isActive) const;

    Host::Ref<DezuzadChapterLinePool> m_chapterLinePool;
    Host::Ref<Host::SceneObject> m_dayStartPointObject;  // both have the same parent as the nodes
    Host::Ref<Host::SceneObject> m_dayEndPointObject;
    float m_offset = 0.1f;  // metres along x between such a point and the middle of the nodes that it joins

    std::vector<Host::Ref<DezuzadChapterLine>> m_lines;
    bool m_isEndNodeDisplayable = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
