/*
 * Fills the reading view from an element's record and takes it through opening, reading and
 * closing. The current element is set before the object is activated, and the opened flag only
 * after the opening animation, so the two together tell a hidden view from one that is opening or
 * open. Both ways of closing meet in `Hide`, which resets these fields and drops the pictures.
 */
#include "game/inventory/archive/window/ArchiveDetail.h"

#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

// A view that is authored inactive is created by its first opening.
void ArchiveDetail::OnCreated() {
    // `OpenAsync` sets the element before it activates the object. If creation happens within that
    // activation, hiding here would undo the opening.
    if (!m_currentArchiveElement) {
        Hide();
    }
}

Host::Task<> ArchiveDetail::OpenAsync(Host::Ref<ArchiveElement> element, Host::CancellationToken cancellationToken) {
    if (m_isOpened) {
        co_return;
    }
    ShowPaper(element->GetArchiveDto()->Entity);
    m_currentArchiveElement = element;
    Self()->SetActive(true);
    co_await PlayAnimationAsync(m_openStateName, cancellationToken);
    // Set between the two animations, so the view already counts as open while the reading
    // animation is awaited.
    m_isOpened = true;
    co_await PlayAnimationAsync(m_waitStateName, cancellationToken);
}

Host::Task<> ArchiveDetail::CloseAsync(bool isForce, Host::CancellationToken cancellationToken) {
    if (!isForce) {
        co_await PlayAnimationAsync(m_closeStateName, cancellationToken);
    }
    Hide();
    PlayMenuCue(m_closeSoundCueName);
}

void ArchiveDetail::ShowPaper(const ArchiveEntity& paper) {
    // The second argument is the released flag, which `ArchiveElement` derives from the state.
    // Here the badge does not depend on the state.
    m_rankRenderer->SetSprite(m_rankSkin->BadgeOf(paper, true));
    ShowImage(*m_imageRenderer, paper.DetailImage);
    m_titleLocalizeStringEvent->SetReference(paper.TitleText());
    m_bodyLocalizeStringEvent->SetReference(paper.BodyText());
    if (const auto label = m_classificationData->LabelOf(paper.GetMaterialClassificationType())) {
        m_materialClassificationLocalizeStringEvent->SetReference(label->text);
        m_materialClassificationText->SetColor(label->color);
    }
}

void ArchiveDetail::Hide() {
    Self()->SetActive(false);
    m_currentArchiveElement = nullptr;
    m_isOpened = false;
    m_rankRenderer->SetSprite(nullptr);
    ShowImage(*m_imageRenderer, nullptr);
}

Host::Task<> ArchiveDetail::PlayAnimationAsync(const std::string& stateName,
                                               Host::CancellationToken cancellationToken) const {
    return m_openCloseAnimator->PlayToEndAsync(
        stateName, {.layer = 0, .time = 0, .isPastEnd = true, .token = std::move(cancellationToken)});
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
