/*
 * Fills one shared panel from a chapter's entity, places it by the node and starts its entry
 * state. Hiding deactivates the panel object, so the next call has to activate it again.
 */
#include "game/memory_room/chart/DezuzadSummaryVisualizer.h"

#include "game/memory_room/chart/DezuzadChapterNode.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::MemoryRoom {

void DezuzadSummaryVisualizer::Visualize(const DezuzadChapterNode& chapterNode) {
    const DezuzadChapterEntity& chapter = chapterNode.ChapterEntity();
    const bool hasSummary = chapter.ChapterType != DezuzadChapterType::ThemeSong;
    // The title's place and the summary's active flag are set on each call, because the panel is
    // reused: what a theme song leaves behind would otherwise show on the next chapter.
    m_titleText->Place()->SetLocalPosition(hasSummary ? m_defaultTitleLocalPosition : m_themeSongTitleLocalPosition);
    m_titleText->Self()->SetActive(true);
    m_titleLocalizedStringEvent->SetReference(chapter.SummaryTitle);
    m_summaryText->Self()->SetActive(hasSummary);
    if (hasSummary) {
        m_summaryLocalizedStringEvent->SetReference(chapter.SummaryDescription);
    }

    m_panelObject->Place()->SetPosition(chapterNode.Place()->Position() + m_offsetPosition);
    m_panelObject->SetActive(true);
    m_animator->Play(m_frameInStateName);
}

void DezuzadSummaryVisualizer::Hide() {
    m_animator->Play(m_frameOutStateName);
    m_panelObject->SetActive(false);
}

}  // namespace Fennic::Solvane::MemoryRoom
