#include "game/boot/title/AfterEndCredit.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Random.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/TrackerController.h"

namespace Fennic::Solvane::AfterEndCredit {

using Platform::VRPlatformManager;
using Velin::VelinManager;

void TitleReturnProcessor::OnCreated() {
    VRPlatformManager::Trackers()->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::AutoShow, this);
}

// Not even the end of this object stops the return, or the player would stay in the dark.
Host::Task<> TitleReturnProcessor::ReturnTitleAsync() {
    const Host::CancellationToken game = VelinManager::Events()->GameLifetime();
    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::Black, fadeOutDuration);
    if (game.IsCancelled()) {
        co_return;  // somebody else has returned to the title, or has started another game
    }
    VRPlatformManager::Trackers()->DisposeLaserVisibleState(this);
    VRPlatformManager::Instance()->Recenter();
    VelinManager::Instance()->ForceTitle();
}

void LocalizeRandomRenderer::OnStarted() {
    if (!m_localizedMaterials.empty()) {
        const int drawn = Host::Random::Int(0, std::ssize(m_localizedMaterials));
        m_localizedMaterialEvent->SetReference(m_localizedMaterials[static_cast<std::size_t>(drawn)]);
    }
}

}  // namespace Fennic::Solvane::AfterEndCredit
