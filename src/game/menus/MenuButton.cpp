#include "game/menus/MenuButton.h"

#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/pointer/PointerSource.h"

namespace Fennic::Solvane::SystemMenu::UIView {

using Host::PointerKind;

void MenuButton::SetDisplayState(bool isActive) {
    Self()->SetActive(isActive);
}

void MenuButton::OnStarted() {
    m_eventWrapper->AsObservable(PointerKind::Enter)
        .Subscribe([this] { PlayHoverFeedback(m_hoverCueName, m_vibrateDuration, m_vibratePower); })
        .AddTo(this);
    m_eventWrapper->AsObservable(PointerKind::Click).Subscribe([this] { Click(); }).AddTo(this);
}

/// Compares real times. A delay would stand still if the player opens the menu again before it ends, and the button
/// would ignore him for as long as the game is paused.
void MenuButton::Click() {
    const double now = Host::Clock::UnscaledTime();
    if (now < m_ignoresUntil) {
        return;
    }
    m_ignoresUntil = now + m_disableDuration;
    m_onClickSubject.Publish();
    PlayMenuCue(m_selectCueName);
}

void OutGameTopButton::OnStarted() {
    m_meshRenderer->OwnMaterial()->SetKeyword("_ENABLE_EMISSION", true);
    m_eventWrapper->AsObservable(PointerKind::Enter).Subscribe([this] { Play(m_hoverStateName); }).AddTo(this);
    m_eventWrapper->AsObservable(PointerKind::Exit).Subscribe([this] { Play(m_normalStateName); }).AddTo(this);
}

void OutGameTopButton::Play(const std::string& stateName) {
    if (IsActiveAndEnabled()) {
        m_animator->Play(stateName);
    }
}

}  // namespace Fennic::Solvane::SystemMenu::UIView
