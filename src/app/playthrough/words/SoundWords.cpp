// What the player hears.
#include "app/playthrough/Words.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;

Truths Cues(Arguments) {
    Truths cues;
    for (const auto* players : {&SoundManager::Music()->FNSound3DList(), &SoundManager::SE()->FNSound3DList(),
                                &SoundManager::Voice()->FNSound3DList()}) {
        for (const auto& player : *players) {
            if (player->IsPlaying()) {
                cues.insert(player->GetCueName());
            }
        }
    }
    return cues;
}

Truths Floor(Arguments) {
    return {SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor")};
}

}  // namespace

void AddSoundWords(Words& words) {
    words.AddFinding("hears", Cues);
    words.AddFinding("stands on", Floor);
}

}  // namespace Fennic::Solvane
