/*
 * Takes a preloaded particle effect, hangs it under this component's place and gives it back
 * later. SetupEffect sets the root and its particles together and detaching clears both, so Play
 * and Stop check only `m_effect` before they use either. SetupEffect does not start the effect;
 * Play does.
 */
#include "engine/entities/pictures/SpeakerHighlightEffect.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"
#include "foundation/math/TransformExtension.h"
#include "host/picture/particles/Particles.h"

#include <utility>

namespace Fennic::Velin {

void SpeakerHighlightEffect::SetupEffect(const std::string& name) {
    if (name != m_currentTargetName) {
        DetachCurrentEffect();
    }
    const auto root = VelinManager::Objects()->Effects()->GetInstantiatedAsset(name);
    const auto particles = root ? root->GetBelow<Host::Particles>(Host::Inactive::Include) : nullptr;
    // An effect of another name is already detached here, so a failed lookup leaves none attached.
    if (!particles) {
        return;
    }
    m_currentTargetName = name;
    m_effectRoot = root;
    m_effect = particles;
    root->Place()->SetParent(Place());
    TransformExtension::ResetLocal(*root->Place());
}

void SpeakerHighlightEffect::DetachCurrentEffect() {
    m_currentTargetName.clear();
    m_effect = nullptr;
    // The exchange empties the member first, so a second detach finds no root and does nothing.
    if (const auto root = std::exchange(m_effectRoot, nullptr)) {
        root->SetActive(false);
        root->Place()->SetParent(nullptr);
        root->Survive();
    }
}

void SpeakerHighlightEffect::Play() {
    if (m_effect) {
        m_effectRoot->SetActive(true);
        if (!m_effect->IsPlaying()) {
            m_effect->PlayAll();
        }
    }
}

void SpeakerHighlightEffect::Stop() {
    if (m_effect) {
        m_effect->StopAll();
        m_effectRoot->SetActive(false);
    }
}

}  // namespace Fennic::Velin
