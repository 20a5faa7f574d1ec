/*
 * Packs the sound levels into a fixed record of 100 bytes: 4 for the channel count, then 3 * 8 * 4
 * for the floats.
 */
#include "host/sound/banks/SoundRecords.h"

#include "host/sound/banks/LittleEndian.h"

#include <bit>

namespace Host {

void SoundLevels::Write(std::span<std::byte, 100> record) const {
    StoreLittle(record.first<4>(), static_cast<std::uint32_t>(channels));
    std::size_t at = 4;
    // All eight slots are written whatever `channels` says, so the offsets never shift.
    for (const auto* const levels : {&rms, &peak, &peakHold}) {
        for (const float level : *levels) {
            StoreLittle(record.subspan(at).first<4>(), std::bit_cast<std::uint32_t>(level));
            at += 4;
        }
    }
}

}  // namespace Host
