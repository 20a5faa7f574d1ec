// A region of a scene with its own music, footstep sounds and room effect (a snapshot of the mix). They are applied
// when the listener enters the region's trigger. Where regions overlap, the one entered last counts. When the listener
// leaves a region, the oldest of the remaining ones is applied again.
#pragma once

#include "host/physics/ContactReceiver.h"
#include "sound/placed/FNSMusicSource.h"

namespace FNSound {

class FNSRegion final : public BaseMusicSource, public Host::ContactReceiver {
    HOST_TYPE(FNSRegion, BaseMusicSource, HOST_FIELD(SnapshotName), HOST_FIELD(ResumePlay),
              HOST_FIELD(DisablePlayAndStopDueToColliderReaction), HOST_FIELD(StopPreEnter), HOST_FIELD(StopBgmOnExit),
              HOST_FIELD(FootStepsFloor), HOST_OPERATION(ChangeSoundFx), HOST_OPERATION(EnterFnsRegion))

public:
    /// Applies the region's snapshot and footstep sounds.
    void ChangeSoundFx() override;

    /// Applies the region's snapshot and footstep sounds, and starts its music.
    void EnterFnsRegion();

protected:
    void OnEnabled() override { m_lastTime = StartTime; }
    void OnDisabled() override;
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

    float NextStartTime() const override { return ResumePlay ? m_lastTime : StartTime; }
    void OnStopping(float playedMs) override { m_lastTime = playedMs; }

private:
    bool ReactsTo(const Host::Ref<Host::Collider>& other) const;

    std::string SnapshotName;    // the snapshot of the mix; empty for no change
    std::string FootStepsFloor;  // a label of the selector "FootStepsFloor": "Light" is wood; empty for no change
    bool ResumePlay = false;     // the music continues where it stopped
    bool DisablePlayAndStopDueToColliderReaction = false;
    bool StopPreEnter = false;  // first stops the music of all regions around the listener
    bool StopBgmOnExit = true;
    float m_lastTime = 0;
};

}  // namespace FNSound
