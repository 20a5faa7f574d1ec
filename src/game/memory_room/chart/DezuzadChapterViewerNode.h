// One day's board: its chapter nodes at their places, and the lines between them. The browser takes one from its pool
// for each day:
//
//     board->Initialize(browser);
//     board->Spawn(day);
//     co_await board->ShowAllChapterNodeAsync(true, token);
#pragma once

#include "game/memory_room/chart/DezuzadChapterNode.h"
#include "game/memory_room/chart/DezuzadPool.h"

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterLineGenerator;

class IDezuzadChapterNodeSpawner {
public:
    virtual ~IDezuzadChapterNodeSpawner() = default;

    /// Creates the day's nodes and lines, hidden. Call it only once.
    virtual void Spawn(const DezuzadDailyDto& dailyDto) = 0;
};

class IDezuzadChapterNodesViewer {
public:
    virtual ~IDezuzadChapterNodesViewer() = default;

    virtual void Initialize(Host::Ref<IDezuzadChapterNodeBrowser> browser) = 0;

    /// Start to show or hide all nodes. The tasks end when the fades have begun, not when they are over. A board
    /// without nodes shows nothing.
    virtual Host::Task<> ShowAllChapterNodeAsync(bool playAnimation, Host::CancellationToken token) = 0;
    virtual Host::Task<> HideAllChapterNodeAsync(bool playAnimation, HoverDirectionType hoverDirectionType,
                                                 Host::CancellationToken token) = 0;
};

class DezuzadChapterPool final : public DezuzadPool<DezuzadChapterNode> {
    HOST_TYPE(DezuzadChapterPool, DezuzadPool, HOST_FIELD(m_dezuzadChapterNode))

    const Host::Ref<DezuzadChapterNode>& Template() const override { return m_dezuzadChapterNode; }
    void HideNew(DezuzadChapterNode& node) const override { node.HideWithSpecificAsync(0, {}).Forget(); }

    Host::Ref<DezuzadChapterNode> m_dezuzadChapterNode;
};

class DezuzadChapterViewerNode final : public PoolableComponent,
                                       public IDezuzadChapterNodeSpawner,
                                       public IDezuzadChapterNodesViewer {
    HOST_TYPE(DezuzadChapterViewerNode, PoolableComponent, HOST_FIELD(m_chapterPool),
              HOST_FIELD(m_dezuzadChapterLineGenerator))

public:
    /// The chapter nodes, in the order of the day's records.
    const std::vector<Host::Ref<DezuzadChapterNode>>& ChapterNodes() const { return m_chapterNodes; }

    void Initialize(Host::Ref<IDezuzadChapterNodeBrowser> browser) override;
    void Spawn(const DezuzadDailyDto& dailyDto) override;
    Host::Task<> ShowAllChapterNodeAsync(bool playAnimation, Host::CancellationToken token) override;
    Host::Task<> HideAllChapterNodeAsync(bool playAnimation, HoverDirectionType hoverDirectionType,
                                         Host::CancellationToken token) override;

private:
    Host::Ref<DezuzadChapterPool> m_chapterPool;
    Host::Ref<DezuzadChapterLineGenerator> m_dezuzadChapterLineGenerator;

    Host::Ref<IDezuzadChapterNodeBrowser> m_chapterNodeBrowser;
    std::vector<Host::Ref<DezuzadChapterNode>> m_chapterNodes;
};

class DezuzadChapterViewerPool final : public DezuzadPool<DezuzadChapterViewerNode> {
    HOST_TYPE(DezuzadChapterViewerPool, DezuzadPool, HOST_FIELD(m_dezuzadChapterViewerNode), HOST_FIELD(m_poolCount))

protected:
    void OnCreated() override;

private:
    const Host::Ref<DezuzadChapterViewerNode>& Template() const override { return m_dezuzadChapterViewerNode; }
    void HideNew(DezuzadChapterViewerNode& /*board*/) const override {}  // a new board is empty

    Host::Ref<DezuzadChapterViewerNode> m_dezuzadChapterViewerNode;
    int m_poolCount = 10;  // how many boards are created in advance
};

}  // namespace Fennic::Solvane::MemoryRoom
