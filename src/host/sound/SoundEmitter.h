// The components for 3D sound: an emitter plays cues at its object's position, a listener hears them.
//
//     const auto emitter = object->Add<Host::SoundEmitter>();
//     emitter->Player().SetCue(sheet, "SE_hall_door");
//     emitter->Player().Start();                      // the sound follows the object
#pragma once

#include "host/objects/Component.h"
#include "host/sound/SoundPlayer.h"
#include "host/sound/mixer/SoundHearing.h"

#include <string>

namespace Host {

/// Makes its object's position and rotation those of the listener. If several are enabled, the newest one counts.
class SoundListener : public Component {
    HOST_TYPE(SoundListener, Component)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// Owns a player whose sounds come from the object's position. They continue while the object is inactive, and stop
/// when it is destroyed.
class SoundEmitter : public Component {
    HOST_TYPE(SoundEmitter, Component, HOST_FIELD(m_cueName), HOST_FIELD(m_cueSheetName), HOST_OPERATION(Pause),
              HOST_OPERATION(Stop))

public:
    SoundEmitter();

    SoundPlayer& Player() { return m_player; }

    // The cue that authors chose for this emitter. Setting these names does not change the player's cue.
    const std::string& CueName() const { return m_cueName; }
    void SetCueName(std::string name) { m_cueName = std::move(name); }
    const std::string& CueSheetName() const { return m_cueSheetName; }
    void SetCueSheetName(std::string name) { m_cueSheetName = std::move(name); }

    void Pause(bool isPaused) { m_player.Pause(isPaused); }
    bool IsPaused() const { return m_player.IsPaused(); }

    /// Fades out over the cue's release time.
    void Stop() { m_player.Stop(); }

    // The following 3D settings take effect at the next `Update3D`.

    /// Sets the distances, in metres, up to which the sound has full volume and from which on it is silent.
    void SetMinMaxDistance(float minimum, float maximum);

    /// Within `radius` metres the sound has no direction. Over the next `distance` metres it becomes fully directional.
    void SetInteriorField(float radius, float distance);
    void Reset3D() { m_nextSpread = {}; }
    void Update3D();

    /// Lets `meter` measure the playbacks that are started from now on.
    void AttachMeter(const LevelMeter& meter) { m_player.AttachMeter(meter); }

private:
    std::string m_cueName;
    std::string m_cueSheetName;
    SoundSpread m_spread;
    SoundSpread m_nextSpread;
    SoundPlayer m_player;
};

}  // namespace Host
