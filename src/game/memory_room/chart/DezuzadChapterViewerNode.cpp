/*
 * Builds a day's board from its record, then passes show and hide requests on to the nodes and
 * lines. Spawn gives each node the browser stored by Initialize, so that call has to come first.
 */
#include "game/memory_room/chart/DezuzadChapterViewerNode.h"

#include "game/memory_room/chart/DezuzadChapterLineGenerator.h"

namespace Fennic::Solvane::MemoryRoom {

void DezuzadChapterViewerNode::Initialize(Host::Ref<IDezuzadChapterNodeBrowser> browser) {
    m_chapterNodeBrowser = std::move(browser);
}

void DezuzadChapterViewerNode::Spawn(const DezuzadDailyDto& dailyDto) {
    m_chapterPool->Initialize();
    m_chapterPool->Reserve(std::ssize(dailyDto.DezuzadChapterDtos));
    for (const DezuzadChapterDto& chapter : dailyDto.DezuzadChapterDtos) {
        m_chapterNodes.push_back(m_chapterPool->Get());
        m_chapterNodes.back()->Initialize(chapter, chapter.DezuzadOpenState, m_chapterNodeBrowser);
    }
    // Comes after the loop because the generator reads the sequences and positions that each node
    // receives in its own Initialize.
    m_dezuzadChapterLineGenerator->Execute(dailyDto.DayLineData, m_chapterNodes, dailyDto.IsDeadOnce);
}

Host::Task<> DezuzadChapterViewerNode::ShowAllChapterNodeAsync(bool playAnimation, Host::CancellationToken token) {
    // Without this test, an empty day would still show the start point, which the generator
    // switches on regardless of nodes.
    if (!m_chapterNodes.empty()) {
        m_dezuzadChapterLineGenerator->Show();
    }
    for (const auto& node : m_chapterNodes) {
        // Not awaited, so the nodes fade together instead of one after another.
        node->ShowAsync(playAnimation, token).Forget();
    }
    return {};
}

Host::Task<> DezuzadChapterViewerNode::HideAllChapterNodeAsync(bool playAnimation,
                                                               HoverDirectionType hoverDirectionType,
                                                               Host::CancellationToken token) {
    m_dezuzadChapterLineGenerator->Hide();
    for (const auto& node : m_chapterNodes) {
        node->HideAsync(playAnimation, hoverDirectionType, token).Forget();
    }
    return {};
}

void DezuzadChapterViewerPool::OnCreated() {
    // Sets the template that Reserve copies, so it has to run first.
    Initialize();
    Reserve(m_poolCount);
}

}  // namespace Fennic::Solvane::MemoryRoom
