// What the player hears.
#include "app/playthrough/Words.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;

Truths Cues(Arguments) {
    const auto cues = SoundManager::Instance()->PlayingCues();
    return {cues.begin(), cues.end()};
}

/// The block that each piece is in, and its layers that are more than half up.
Truths MusicParts(Arguments) {
    Truths parts;
    for (const auto& player : SoundManager::Music()->FNSound3DList()) {
        const auto* const cue = SoundManager::GetCueData(FNSound::SoundDataType::BGM, player->GetCueName());
        if (!cue || !player->IsPlaying()) {
            continue;
        }
        parts.insert(fmt::format("{} block {}", cue->Name, player->GetCurrentBlockIndex()));
        const auto& controls = player->FNSoundFadeAisac().FadeValueDict();
        for (std::size_t layer = 0; layer < cue->Aisacs.size(); ++layer) {
            const auto control = controls.find(cue->Aisacs[layer].Name);
            if (control != controls.end() && control->second.CurrentFadeValue > 0.5f) {
                parts.insert(fmt::format("{} layer {}", cue->Name, layer));
            }
        }
    }
    return parts;
}

Truths Floor(Arguments) {
    return {SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor")};
}

}  // namespace

void AddSoundWords(Words& words) {
    words.AddFinding("hears", Cues);
    words.AddFinding("hears", MusicParts);
    words.AddFinding("stands on", Floor);
}

}  // namespace Fennic::Solvane
