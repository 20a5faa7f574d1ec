// Sounds that stand somewhere, and the ears that hear them.
//
//     const auto emitter = object->Add<Host::SoundEmitter>();
//     emitter->Player().SetCue(sheet, "SE_hall_door");
//     emitter->Player().Start();                      // heard from where the object stands, and moves
#pragma once

#include "host/objects/Component.h"
#include "host/sound/SoundPlayer.h"
#include "host/sound/mixer/SoundHearing.h"

#include <string>

namespace Host {

/// Hears from where its object stands. Of several, the newest enabled one does.
class SoundListener : public Component {
    HOST_TYPE(SoundListener, Component)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// Owns a player that is heard from where its object stands. An inactive object sounds on; destroying it stops its
/// sounds.
class SoundEmitter : public Component {
    HOST_TYPE(SoundEmitter, Component, HOST_FIELD(m_cueName), HOST_FIELD(m_cueSheetName), HOST_OPERATION(Pause),
              HOST_OPERATION(Stop))

public:
    SoundEmitter();

    SoundPlayer& Player() { return m_player; }

    // What this emitter is meant to play, for whoever sets its player's cue.
    const std::string& CueName() const { return m_cueName; }
    void SetCueName(std::string name) { m_cueName = std::move(name); }
    const std::string& CueSheetName() const { return m_cueSheetName; }
    void SetCueSheetName(std::string name) { m_cueSheetName = std::move(name); }

    void Pause(bool isPaused) { m_player.Pause(isPaused); }
    bool IsPaused() const { return m_player.IsPaused(); }

    /// With the cue's release time.
    void Stop() { m_player.Stop(); }

    // How the sound spreads counts from `Update3D` on.

    /// Full volume up to the first distance, silence from the second on.
    void SetMinMaxDistance(float minimum, float maximum);

    /// Within `radius` the sound has no direction; it gains one over `distance` beyond.
    void SetInteriorField(float radius, float distance);
    void Reset3D() { m_nextSpread = {}; }
    void Update3D();

    /// Measures what is started from now on.
    void AttachMeter(const LevelMeter& meter) { m_player.AttachMeter(meter); }

private:
    std::string m_cueName;
    std::string m_cueSheetName;
    SoundSpread m_spread;
    SoundSpread m_nextSpread;
    SoundPlayer m_player;
};

}  // namespace Host
