// Lets what is seen follow what is heard:
//
//     m_rate = VoiceVfx::GetBusLevel("VOICE_Head");
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <string_view>

namespace FNSound {

class VoiceVfx {
public:
    /// The peak of the first channel; 0 while there is no sound.
    static float GetBusLevel(std::string_view busName);

    static Host::SoundLevels GetBusAnalyzerInfo(std::string_view busName);
};

}  // namespace FNSound
