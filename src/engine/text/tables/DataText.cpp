/*
 * Builds a scenario table's dictionary, then gives each line without an override voice its own
 * index as override when no cue sheet is found for that index. Such lines thereby also count as
 * forced subtitles.
 */
#include "engine/text/tables/DataText.h"

#include "sound/library/SoundManager.h"

namespace Fennic::Velin {

void DataScenarioText::MakeDictionary() {
    BaseDataText::MakeDictionary();
    if (!FNSound::SoundManager::HasInstance() || !FNSound::SoundManager::Instance()->IsInitialized()) {
        return;  // nobody knows the cues yet
    }
    const auto cues = FNSound::SoundManager::Data();
    for (const auto& line : Params) {
        if (line && !line->HasOverrideVoice() && cues->GetCueSheetName(std::to_string(line->Index())).empty()) {
            line->SetOverrideVoiceID(line->Index());
        }
    }
}

}  // namespace Fennic::Velin
