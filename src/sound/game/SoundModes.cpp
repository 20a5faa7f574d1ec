/*
 * Changes the mix by fading named parameter controls of the mixer or of the current music. A
 * ControlSwitch moves one control between 0 and 1. The dream and the sub quest find a stem by its
 * authored comment, save the values of the stems, silence the others and later give the saved
 * values back. Their flags are read and set in one step by std::exchange, so repeated calls do not
 * save values that the mode itself has changed.
 */
#include "sound/game/SoundModes.h"

#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/data/FNSoundDataManager.h"

#include <algorithm>
#include <optional>

namespace FNSound {
namespace {

/// The voice of the player's piece that authors have marked with this comment. Empty when they have marked another,
/// none when the piece has no voices to choose from.
std::optional<std::string> VoiceMarked(const FNSound3D& player, std::string_view comment) {
    const auto* const cue = SoundManager::GetCueData(SoundDataType::BGM, player.GetCueName());
    if (!cue || cue->Aisacs.empty()) {
        return std::nullopt;
    }
    const auto found = std::ranges::find(cue->Aisacs, comment, &ADXAcbData::AisacData::Comment);
    return found == cue->Aisacs.end() ? "" : found->Name;
}

/// All voices but this one fall silent.
void LeaveOnly(FNSound3D& player, const std::string& voice, float seconds) {
    // A copy, so the loop does not depend on what AISAC() does to the player's own values.
    const BaseAisacFade::Values controls = player.FNSoundFadeAisac().FadeValueDict();
    for (const auto& [name, control] : controls) {
        player.FNSoundFadeAisac().AISAC(name, name == voice ? 1 : 0, seconds);
    }
}

void BringBack(FNSound3D& player, const BaseAisacFade::Values& voices, float seconds) {
    for (const auto& [name, control] : voices) {
        // The end value is where the stem was heading when it was saved. One caught at 0.4 on its
        // way to 1 therefore returns to 1, not to 0.4.
        player.FNSoundFadeAisac().AISAC(name, control.EndFadeValue, seconds);
    }
}

}  // namespace

void ControlSwitch::On(float seconds, const AisacModulation& modulation) {
    if (!std::exchange(m_isOn, true)) {
        m_controls->AISAC(m_control, 1, seconds, modulation);
    }
}

void ControlSwitch::Off(float seconds) {
    if (std::exchange(m_isOn, false)) {
        m_controls->AISAC(m_control, 0, seconds);
    }
}

// ---- The dream ----

void SoundDream::DreamOn() {
    // Set before the piece is examined, so further calls are ignored until DreamOff even if this
    // one finds no stems to change.
    if (std::exchange(m_isDreamFx, true)) {
        return;
    }
    FNSound3D& player = *SoundManager::Music()->CurrentFNSound3D();
    const auto voice = VoiceMarked(player, "拡張夢");
    if (!voice) {
        return;
    }
    const BaseAisacFade::Values& controls = player.FNSoundFadeAisac().FadeValueDict();
    const auto own = controls.find(*voice);
    // The stem must be loud now and also stay so: one at 0.9 that is fading to 0 has a minimum of
    // 0 and does not count.
    if (own != controls.end() && std::min(own->second.CurrentFadeValue, own->second.EndFadeValue) > 0.5f) {
        return;  // the piece dreams already, and goes on dreaming
    }
    // With no stem above 0.1 there is nothing audible to return to. The values are saved before
    // LeaveOnly, which gives the stems new targets.
    if (std::ranges::any_of(controls, [](const auto& each) { return each.second.CurrentFadeValue > 0.1f; })) {
        m_dreamOnCueName = player.GetCueName();
        m_voices = controls;
    }
    LeaveOnly(player, *voice, FadeTime);
}

void SoundDream::DreamOff() {
    if (!std::exchange(m_isDreamFx, false) || m_dreamOnCueName.empty()) {
        return;
    }
    // The music may have moved on during the dream, so the stems return on the piece that was
    // changed, if it still plays, and not on the current one.
    if (const auto player = SoundManager::Music()->FindPlaying(m_dreamOnCueName)) {
        BringBack(*player, m_voices, FadeTime);
    }
}

// ---- The sub quest ----

void SoundSubQuest::SubQuestOn() {
    if (std::exchange(m_isSubQuestFx, true)) {
        return;
    }
    FNSound3D& player = *SoundManager::Music()->CurrentFNSound3D();
    // Saved even if the piece has no stem to choose, because SubQuestOff asks for this piece by
    // name in either case.
    m_previousSubquestBgm = player.GetCueName();
    m_voices = player.FNSoundFadeAisac().FadeValueDict();
    if (const auto voice = VoiceMarked(player, "サブクエスト")) {
        LeaveOnly(player, *voice, FadeTime);
    }
}

void SoundSubQuest::SubQuestOff() {
    if (!std::exchange(m_isSubQuestFx, false)) {
        return;
    }
    const auto music = SoundManager::Music();
    // The earlier piece is requested first, and the saved stems then go to whichever player is
    // current after that.
    music->StartFade(m_previousSubquestBgm, {}, {}, 3, FadeType::Volume, 1, true, 0);
    BringBack(*music->CurrentFNSound3D(), m_voices, FadeTime);
}

}  // namespace FNSound
