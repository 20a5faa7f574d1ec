/*
 * Shows and hides a terminal screen with an animation and a sound. Opening takes effect at once,
 * while closing waits for its animation before it hides the target. The cancellation source ties
 * the two together, as opening calls off a closing that is still waiting.
 */
#include "game/devices/scene/monitors/UIPcMonitorPanel.h"

#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::UI::PCMonitor {

void UIPcMonitorPanel::OnStarted() {
    // The screen may be opened before it starts, and must then neither be hidden nor sound twice.
    if (m_wasOpened) {
        return;
    }
    if (m_disableOnStart) {
        Target().SetActive(false);
    } else {
        PlayCue(m_seOpen);
    }
}

void UIPcMonitorPanel::Open() {
    m_wasOpened = true;
    // The old source is replaced as well as cancelled, since a later `Close` needs a token that is
    // not cancelled yet.
    std::exchange(m_closing, {}).Cancel();
    Target().SetActive(true);
    PlayAnimation(AnimationType::Open);
    PlayCue(m_seOpen);
}

Host::Task<> UIPcMonitorPanel::ProcessCloseAsync(Host::CancellationToken token) {
    PlayAnimation(AnimationType::Close);
    PlayCue(m_seClose);
    // The reference is checked after the wait, because the target may be destroyed in the
    // meantime.
    const Host::Ref<Host::SceneObject> target = &Target();
    co_await Host::Delay(m_closeAnimationDuration, token);
    if (target) {
        target->SetActive(false);
    }
}

void UIPcMonitorPanel::PlayAnimation(AnimationType type) {
    if (const auto animator = m_animator ? m_animator : Self()->Get<Host::StateAnimator>()) {
        animator->Set(m_paramTransition, static_cast<int>(type));
    }
}

Host::SceneObject& UIPcMonitorPanel::Target() const {
    return m_targetObject ? *m_targetObject : *Self();
}

void UIPcMonitorPanel::PlayCue(const std::string& cueName) const {
    if (const auto effects = FNSound::SoundManager::SE(); effects && !cueName.empty()) {
        effects->Play3D(cueName, Target().Place());
    }
}

}  // namespace Fennic::Solvane::UI::PCMonitor
