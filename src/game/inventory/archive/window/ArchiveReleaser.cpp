/*
 * Shows a gauge, sets its fill through a material property and hides it after a delay. A waiting
 * close runs in `m_closing`, which `Open` cancels, so a gauge reopened within the delay stays
 * visible.
 */
#include "game/inventory/archive/window/ArchiveReleaser.h"

#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

void ArchiveReleaser::OnCreated() {
    FillGageAmount(0);
    Self()->SetActive(m_isOpened);
}

void ArchiveReleaser::Open() {
    m_closing.Cancel();
    m_isOpened = true;
    m_isReleased = false;
    Self()->SetActive(true);
}

Host::Task<> ArchiveReleaser::OpenAsync(Host::CancellationToken) {
    Open();
    return {};
}

void ArchiveReleaser::FillGageAmount(float amount) {
    static const Host::Property FillAmount("_FillAmount");
    m_gageRenderer->OwnMaterial()->SetFloat(FillAmount, amount);
}

void ArchiveReleaser::DelayClose() {
    CloseAsync(m_delayCloseDuration, Lifetime()).Forget();
    FillGageAmount(0);
}

Host::Task<> ArchiveReleaser::CloseAsync(float delayDuration, Host::CancellationToken cancellationToken) {
    // The wait uses this run's token, not the caller's. If `Open` cancels it, the two lines after
    // the wait are skipped and the gauge still counts as opened.
    const auto run = m_closing.Start(cancellationToken);
    co_await Host::Delay(delayDuration, run.Token());
    Self()->SetActive(false);
    m_isOpened = false;
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
