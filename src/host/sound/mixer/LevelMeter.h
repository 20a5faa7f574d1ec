// Measures how loud a player is: `player.AttachMeter(meter)`.
#pragma once

#include "host/sound/banks/SoundRecords.h"

#include <memory>

namespace Host {

struct LevelTap;

class LevelMeter {
public:
    LevelMeter();
    LevelMeter(const LevelMeter&) = delete;
    LevelMeter& operator=(const LevelMeter&) = delete;
    ~LevelMeter();

    SoundLevels Levels() const;

    const std::shared_ptr<LevelTap>& Tap() const { return m_tap; }

private:
    std::shared_ptr<LevelTap> m_tap;
};

}  // namespace Host
