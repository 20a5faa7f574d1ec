// What the game's sound manager does when a cue tells a tag.
#include "host/sound/banks/SoundRecords.h"
#include "sound/game/SoundManagerSolvane.h"
#include "sound/library/ADXEventHandler.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <optional>

namespace FNSound {
namespace {

/// Authors may write blanks, a plus, and commas between thousands. None for any other text.
std::optional<float> ToNumber(std::string text) {
    // std::from_chars takes no leading plus or blank and would stop at a comma, so these go first:
    // "+1,000.5" becomes "1000.5".
    std::erase_if(text, [](char letter) { return letter == ' ' || letter == ',' || letter == '+'; });
    const char* const last = text.data() + text.size();
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), last, number);
    // The number must use up the whole text, so "0.35x" gives none, and so does an empty text. The
    // check for finite values is needed because std::from_chars also reads "inf" and "nan".
    return error == std::errc() && end == last && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

}  // namespace

// Records the tag and publishes it to subscribers before the manager acts on it, so subscribers
// hear of every tag, whether or not it also vibrates or switches something.
void SoundManagerSolvane::SequencerEventCallback(const Host::SequencerTag& info) {
    SetLastCallbackStringName(info.tag);
    if (const auto events = Events()) {
        events->Process(info.tag);
    }
    // The first of these that takes the tag ends the search. VibrateBy takes a tag for its prefix
    // alone, even when the number behind it cannot be read, so such a tag reaches neither the
    // switches nor the music.
    if (!VibrateBy(info.tag) && !SwitchBy(info.tag) && info.tag.contains('@')) {
        Music()->SeqCallback(info.tag);
    }
}

/// The tag names the hand and how much: "VL_0.35".
bool SoundManagerSolvane::VibrateBy(std::string_view tag) {
    // Built anew on each call, because the hand for "VH_" is asked for when the tag arrives. The
    // underscore belongs to the prefix, so "V_" does not match "VL_0.35" and the order of the
    // entries does not matter.
    const std::pair<std::string_view, HandType> prefixes[] = {
        {"V_", HandType::Both}, {"VL_", HandType::Left}, {"VR_", HandType::Right}, {"VH_", VibrateHandType()}};
    const auto* const prefix =
        std::ranges::find_if(prefixes, [&](const auto& each) { return tag.starts_with(each.first); });
    if (prefix == std::end(prefixes)) {
        return false;
    }
    const std::string_view text = tag.substr(prefix->first.size());
    // Applies to "V_" alone: "V_0.35" vibrates, while "V_0.5" counts as handled but does nothing.
    // "VL_0.5" vibrates, since the other prefixes take a number of any length.
    const bool isShort = prefix->first == "V_" && !(text.size() == 4 && text[1] == '.');  // these have two decimals
    if (const auto power = isShort ? std::nullopt : ToNumber(std::string(text))) {
        // One number sets all three values. The amplitude stops growing at 0.5, and the frequency
        // falls as the power rises, down to 0 from a power of 1 on. For 0.35 the duration is
        // 0.005, the amplitude 0.35 and the frequency 0.65.
        Vibrate(prefix->second, *power / 70, std::min(0.5f, *power), 1 - std::min(1.0f, *power));
    }
    return true;
}

bool SoundManagerSolvane::SwitchBy(std::string_view tag) {
    using Self = SoundManagerSolvane;
    using Action = void (*)(Self&);
    constexpr float Short = 0.5f;
    // The lambdas capture nothing, so they fit a plain function pointer and one table serves all
    // calls; the manager is handed in as `self`. The keys are views of literals, which live as
    // long as the program.
    static const std::map<std::string_view, Action> actions{
        {"CUE_Dream_On",
         [](Self& self) {
             // A dream acts in two places: on the stems of the current music and on a control of
             // the mixer. Each has its own flag, so a repeated tag changes neither.
             self.m_soundDream.DreamOn();
             self.m_dreamFx.On(4, {AisacModulationType::Triangle, 0.25f, 0.75f, 0.25f, 0.5f});
         }},
        {"CUE_Dream_Off",
         [](Self& self) {
             // The mixer effect fades within half a second, while the stems take the longer
             // FadeTime of SoundDream to return.
             self.m_dreamFx.Off(Short);
             self.m_soundDream.DreamOff();
         }},
        {"CUE_MemoryDive_On",
         [](Self& self) { self.m_memoryDiveFx.On(2, {AisacModulationType::Triangle, 8, 0.75f, 0.25f, 0.5f}); }},
        {"CUE_MemoryDive_Off", [](Self& self) { self.m_memoryDiveFx.Off(2.5f); }},
        {"CUE_Tobashi_On", [](Self& self) { self.m_tobashiFx.On(Short); }},
        {"CUE_Tobashi_Off", [](Self& self) { self.m_tobashiFx.Off(1.5f); }},
        {"CUE_Tobashi_Off0", [](Self& self) { self.m_tobashiFx.Off(0); }},
        {"CUE_Subquest_On", [](Self& self) { self.m_soundSubQuest.SubQuestOn(); }},
        {"CUE_Subquest_Off", [](Self& self) { self.m_soundSubQuest.SubQuestOff(); }},
        {"CUE_Subquest_Abort", [](Self& self) { self.m_soundSubQuest.SubQuestAbort(); }},

        {"CUE_SE_On", [](Self& self) { self.m_seVolume.On(Short); }},
        {"CUE_SE_Off", [](Self& self) { self.m_seVolume.Off(Short); }},
        {"CUE_SEStop", [](Self&) { SE()->Stop(); }},
        {"CUE_BGM_On", [](Self& self) { self.m_bgmVolume.On(Short); }},
        {"CUE_BGM_Off", [](Self& self) { self.m_bgmVolume.Off(Short); }},
        {"CUE_BGMStop", [](Self&) { Music()->Stop(0, FadeType::Volume); }},
        {"CUE_VOICE_On", [](Self& self) { self.m_voiceVolume.On(Short); }},
        {"CUE_VOICE_Off", [](Self& self) { self.m_voiceVolume.Off(Short); }},
        {"CUE_VOICEStop", [](Self&) { Voice()->Stop(); }},
        {"CUE_AMBIENT_On", [](Self& self) { self.m_ambientVolume.On(Short); }},
        {"CUE_AMBIENT_Off", [](Self& self) { self.m_ambientVolume.Off(Short); }},
        {"CUE_AMBIENT_Off0", [](Self& self) { self.m_ambientVolume.Off(0); }},
        {"CUE_AMBIENT_Off2", [](Self& self) { self.m_ambientVolume.Off(2); }},
        {"CUE_AMBIENT_Off5", [](Self& self) { self.m_ambientVolume.Off(5); }},
        {"CUE_AMBIENTStop", [](Self&) {}},  // the cue itself stops the others
        {"CUE_ALLStop", [](Self& self) { self.StopAll(); }},

        {"CUE_SAS_ON", [](Self&) { Tracking()->SetSasMode(Enum_SASMode::ON); }},
        {"CUE_SAS_OFF", [](Self&) { Tracking()->SetSasMode(Enum_SASMode::OFF); }},
        {"CUE_FX_Opening", [](Self& self) { self.SnapShot("Opening", 8000); }},
        {"CUE_Fennic_LogoSE", [](Self& self) { self.SnapShot("Opening", 8000); }},
        {"CUE_Flashback_Off", [](Self&) {}},
    };
    // Names must match in full. A tag that is found counts as handled even when its action is
    // empty, as for "CUE_Flashback_Off".
    const auto found = actions.find(tag);
    if (found == actions.end()) {
        return false;
    }
    found->second(*this);
    return true;
}

void SoundManagerSolvane::ResetModes() {
    constexpr float Seconds = 0.5f;
    // The switches receive their controls in OnStart, and a switch without controls cannot fade.
    if (!IsInitialized()) {
        return;
    }
    m_soundDream.DreamOff();
    // The stems of a dream are brought back, but the sub quest is merely marked as over, so a
    // reset does not start the earlier music again.
    m_soundSubQuest.SubQuestAbort();
    for (ControlSwitch* const effect : {&m_dreamFx, &m_memoryDiveFx, &m_tobashiFx}) {
        // Effects go off here and volumes go on below, the states that OnStart gives them. A
        // switch that is already there starts no new fade.
        effect->Off(Seconds);
    }
    for (ControlSwitch* const volume : {&m_seVolume, &m_bgmVolume, &m_voiceVolume, &m_ambientVolume}) {
        volume->On(Seconds);
    }
    Tracking()->SetSasMode(SasMode);  // the authored one
    SnapShot("Opening", 500);
}

}  // namespace FNSound
