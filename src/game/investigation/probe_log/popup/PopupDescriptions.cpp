/*
 * Fills the shared panel and folds it in and out. Init writes the obtained descriptions into the
 * lines and leaves the panel at scale 0 with its texts off. Opening activates the root, scales it
 * up and then shows the texts; closing runs these steps backwards. The count that Init stores
 * decides which lines are shown, so Init has to come before opening.
 */
#include "game/investigation/probe_log/popup/PopupDescriptions.h"

#include "game/investigation/probe_log/diagram/Motions.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "host/objects/SceneObject.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

void PopupDescriptions::Init(const Host::TextRef& title, std::span<const DescriptionState> descriptions) {
    UpdateTitleText(title);
    m_obtainedCount = 0;
    for (const DescriptionState& description : descriptions) {
        if (description.IsObtained() && m_obtainedCount < m_texts.size()) {
            m_texts[m_obtainedCount++]->SetReference(description.DescriptionText());
        }
    }
    // The default text takes up a line like a description does, so the count is at least 1 from
    // here on.
    if (m_obtainedCount == 0) {
        m_texts.at(m_obtainedCount++)->SetReference(m_defaultText);
    }
    for (std::size_t frame = 0; frame < m_frames.size(); ++frame) {
        // With 3 frames and 5 lines in use the minimum is 3, so only the frame at index 2 is
        // active.
        m_frames[frame]->Self()->SetActive(frame + 1 == std::min(m_obtainedCount, m_frames.size()));
    }
    m_rootTransform->SetLocalScale({0, 0, 0});
    HideText();
}

void PopupDescriptions::UpdateTitleText(const Host::TextRef& title) {
    if (!title.IsEmpty()) {
        m_title->SetReference(title);
    }
}

Host::Task<> PopupDescriptions::OpenAsync(float duration) {
    m_rootTransform->Self()->SetActive(true);
    co_await ScaleAsync(true, duration);
    ShowText();
}

Host::Task<> PopupDescriptions::CloseAsync(float duration) {
    HideText();
    co_await ScaleAsync(false, duration);
    m_rootTransform->Self()->SetActive(false);
}

Host::Task<> PopupDescriptions::ScaleAsync(bool isGrowing, float duration) {
    return GrowAsync(m_rootTransform, isGrowing, {.seconds = duration, .ease = EaseFunction::Types::InOutQuad},
                     m_animation.Start(Lifetime()).Token());
}

void PopupDescriptions::SetTextShown(bool isShown) {
    m_title->Self()->SetActive(isShown);
    // Init does not clear unused lines, so they may still hold an earlier subject's text and have
    // to stay off.
    for (std::size_t line = 0; line < m_texts.size(); ++line) {
        m_texts[line]->Self()->SetActive(isShown && line < m_obtainedCount);
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
