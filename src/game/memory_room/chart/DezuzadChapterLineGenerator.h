// Creates the lines of one day's board: from the day's start point to its first chapters, from chapter to chapter, and
// from the last chapters to the day's end point.
//
// Once the day's second world is open, the lines of the first world are dashed: those that lead to its chapters, and
// those from its chapters to the end point. Chapters marked with `IsFirstWorldBoldLine` keep solid lines.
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

    /// Creates the lines and places the start and end points. Lines to chapters that are not on the board are left out.
    /// Call it only once.
    void Execute(const DezuzadDayLineData& dayLineData, Nodes chapterNodes, bool isDeadOnce);

    void Show();
    void Hide();

protected:
    void OnCreated() override { SetStartEndNodeActive(false); }

private:
    void Lay(const Host::Ref<Host::Transform>& from, const Host::Ref<Host::Transform>& to, bool isDashed);
    void SetStartEndNodeActive(bool isActive) const;

    Host::Ref<DezuzadChapterLinePool> m_chapterLinePool;
    Host::Ref<Host::SceneObject> m_dayStartPointObject;  // both points must have the same parent as the chapter nodes
    Host::Ref<Host::SceneObject> m_dayEndPointObject;
    float m_offset = 0.1f;  // metres along x between the start or end point and the middle of the nodes it is joined to

    std::vector<Host::Ref<DezuzadChapterLine>> m_lines;
    bool m_isEndNodeDisplayable = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
