// Fades the alpha of the visor's sprites, texts and images. The colour does not change, and visuals that were destroyed
// are skipped:
//
//     Host::Sequence().Append(AlphaTween::To(m_pin, 0, 0.1f)).Join(AlphaTween::To(m_ring, 0, 0.1f)).Play();
#pragma once

#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::AlphaTween {

template <class Visual>
void Set(const Host::Ref<Visual>& visual, float alpha) {
    if (visual) {
        visual->SetColor(visual->GetColor().WithAlpha(alpha));
    }
}

template <class Visual>
Host::Tween To(const Host::Ref<Visual>& visual, float end, float seconds) {
    return Host::Tween::To([visual] { return visual ? visual->GetColor().a : 0.0f; },
                           [visual](float alpha) { Set(visual, alpha); }, end, seconds);
}

}  // namespace Fennic::Solvane::AlphaTween
