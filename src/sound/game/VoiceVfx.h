// Lets visual effects follow the loudness of a bus, for example that of a voice:
//
//     m_rate = VoiceVfx::GetBusLevel("VOICE_Head");
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <string_view>

namespace FNSound {

class VoiceVfx {
public:
    /// Returns the peak level of the bus's first channel; 0 while there is no sound manager.
    static float GetBusLevel(std::string_view busName);

    static Host::SoundLevels GetBusAnalyzerInfo(std::string_view busName);
};

}  // namespace FNSound
