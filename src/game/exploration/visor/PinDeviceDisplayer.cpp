/*
 * Shows one of two looks of a gauge, which share a single slot for fades. Starting a fade ends the
 * one before it, so two tweens never compete for a sprite's opacity. A display switches objects on
 * or off first and then fades the sprites in from transparent. While it is up, filling the gauge
 * only writes a number to the material and leaves the fades alone.
 */
#include "game/exploration/visor/PinDeviceDisplayer.h"

#include "game/exploration/visor/AlphaTween.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::Visor {

void PinDeviceDisplayer::OnCreated() {
    // The material has to be fetched before the gauge is set, because SetGauge writes through it.
    m_gageMaterial = _gaugeImage->OwnMaterial();
    SetGauge(m_maxGaugeValue);
    Self()->SetActive(false);
}

std::array<Host::Ref<Host::SpriteVisual>, 6> PinDeviceDisplayer::Sprites() const {
    return {_gaugeBaseImage, _gaugeImage, _normalPinImage, _completePinImage, _gaugeBaseSepiaImage, _pinSepiaImage};
}

void PinDeviceDisplayer::Display(AreaStatus areaStatus, bool isValid) {
    const bool isActiveLook = isValid && AreaStatusRow::Of(areaStatus).isPinActive;
    Self()->SetActive(true);
    ShowLook(isActiveLook);
    SetGauge(m_maxGaugeValue);
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play2D(isActiveLook ? m_seStartUI : m_seNotValid);
    }

    Host::Sequence fade;
    for (const Sprite& sprite : Sprites()) {
        AlphaTween::Set(sprite, 0);
        // The pin for a completed hold stays transparent, so that CrossFadePinImage can bring it
        // in later.
        if (sprite != _completePinImage) {
            fade.Insert(0, AlphaTween::To(sprite, 1, _fadeInDuration));
        }
    }
    Play(fade);
}

void PinDeviceDisplayer::ShowLook(bool isActiveLook) {
    for (const Sprite& sprite : {_gaugeBaseImage, _gaugeImage, _normalPinImage}) {
        sprite->Self()->SetActive(isActiveLook);
    }
    _outerRing->SetActive(isActiveLook);
    for (const Sprite& sprite : {_gaugeBaseSepiaImage, _pinSepiaImage}) {
        sprite->Self()->SetActive(!isActiveLook);
    }
    _outerRingSepia->SetActive(!isActiveLook);
    _completePinImage->Self()->SetActive(false);
}

void PinDeviceDisplayer::SetGauge(float fillAmount) {
    // Caps the fill at the maximum: if that is 1, a value of 1.2 is written as 1.
    m_gageMaterial->SetFloat(m_gageParamName, std::min(fillAmount, m_maxGaugeValue));
}

void PinDeviceDisplayer::CrossFadePinImage() {
    _completePinImage->Self()->SetActive(true);
    Play(Host::Sequence()
             .Append(AlphaTween::To(_normalPinImage, 0, _crossFadeDuration))
             .Join(AlphaTween::To(_completePinImage, 1, _crossFadeDuration)));
}

void PinDeviceDisplayer::FadeOut() {
    Host::Sequence fade;
    // Fades the sprites of both looks, so it need not know which one Display chose.
    for (const Sprite& sprite : Sprites()) {
        fade.Insert(0, AlphaTween::To(sprite, 0, _fadeOutDuration));
    }
    Play(fade.OnComplete([this] { Self()->SetActive(false); }));
}

void PinDeviceDisplayer::Play(Host::Sequence fade) {
    _fadeSequence.Kill();
    _fadeSequence = fade.LinkTo(this);
    _fadeSequence.Play();
}

}  // namespace Fennic::Solvane::Visor
