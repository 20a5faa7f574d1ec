// A place with music of its own, a floor for the steps on it, and a room for all that is heard there. Its trigger
// notices the listener. Where several overlap, the one entered last is heard, and then the oldest one that is left.
#pragma once

#include "host/physics/ContactReceiver.h"
#include "sound/placed/FNSMusicSource.h"

namespace FNSound {

class FNSRegion final : public BaseMusicSource, public Host::ContactReceiver {
    HOST_TYPE(FNSRegion, BaseMusicSource, HOST_FIELD(SnapshotName), HOST_FIELD(ResumePlay),
              HOST_FIELD(DisablePlayAndStopDueToColliderReaction), HOST_FIELD(StopPreEnter), HOST_FIELD(StopBgmOnExit),
              HOST_FIELD(FootStepsFloor), HOST_OPERATION(ChangeSoundFx), HOST_OPERATION(EnterFnsRegion))

public:
    /// Applies its room and its floor.
    void ChangeSoundFx() override;

    /// Those, and its music.
    void EnterFnsRegion();

protected:
    void OnEnabled() override { m_lastTime = StartTime; }
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

    float NextStartTime() const override { return ResumePlay ? m_lastTime : StartTime; }
    void OnStopping(float playedMs) override { m_lastTime = playedMs; }

private:
    bool ReactsTo(const Host::Ref<Host::Collider>& other) const;

    std::string SnapshotName;    // of the mix; empty leaves it
    std::string FootStepsFloor;  // a label of the selector of the same name; empty leaves it
    bool ResumePlay = false;     // the music goes on where it stopped
    bool DisablePlayAndStopDueToColliderReaction = false;
    bool StopPreEnter = false;  // first stops the music of all regions around the listener
    bool StopBgmOnExit = true;
    float m_lastTime = 0;
};

}  // namespace FNSound
