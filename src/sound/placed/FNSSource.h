// Plays a sound effect that follows its object:
//
//     m_openSound->PlaySound();
//
// Besides such calls, it can start when the component is enabled, when the listener enters the trigger on the same
// object, or when the object is swung or turned fast enough. It stops by `StopSound` or when the listener leaves the
// trigger. A loop also stops when its object is destroyed, unless another source with `PlayOnEnable` waits for the same
// cue: then the loop goes on there.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/physics/ContactReceiver.h"
#include "sound/library/channels/FNSoundFade.h"
#include "sound/placed/IFnsPlayable.h"

#include <string>

namespace FNSound {

class VelocityEstimator;

class FNSSource final : public Host::Component, public Host::ContactReceiver, public IFnsPlayable {
    HOST_TYPE(FNSSource, Host::Component, HOST_FIELD(PlayCue), HOST_FIELD(ChangeLanguageFromSuffix),
              HOST_FIELD(PlayerId), HOST_FIELD(Monophonic), HOST_FIELD(StartTime), HOST_FIELD(ResumePlay),
              HOST_FIELD(OmitOcclusionChange), HOST_FIELD(Occlusion), HOST_FIELD(OmitFadeinChange),
              HOST_FIELD(FadeinTimeSec), HOST_FIELD(FadeinType), HOST_FIELD(EndFadeValue), HOST_FIELD(FadeoutTimeSec),
              HOST_FIELD(FadeoutType), HOST_FIELD(OmitPlaybackWhileLoading), HOST_FIELD(PlayOnEnable),
              HOST_FIELD(DisablePlayAndStopDueToColliderReaction), HOST_FIELD(MoveVelocityEstimator),
              HOST_FIELD(PlayOnMove), HOST_FIELD(MovePlayMagnitudeLow), HOST_FIELD(MovePlayMagnitudeHi),
              HOST_FIELD(MovePlayCoolTime), HOST_FIELD(MovePlayUseFaderEndVaue), HOST_FIELD(MovePlayUseFaderEndVaueLow),
              HOST_FIELD(MovePlayUseFaderEndVaueHi), HOST_FIELD(PlayOnRotate), HOST_FIELD(RotatePlayMagnitudeLow),
              HOST_FIELD(RotatePlayMagnitudeHi), HOST_FIELD(RotatePlayCoolTime), HOST_FIELD(RotatePlayUseFaderEndVaue),
              HOST_FIELD(RotatePlayUseFaderEndVaueLow), HOST_FIELD(RotatePlayUseFaderEndVaueHi),
              HOST_OPERATION(PlaySound), HOST_OPERATION(StopSound))

public:
    void PlaySound() override;

    /// Stops all sounds that this source has started.
    void StopSound() override;

    // ---- What it plays ----

    std::string PlayCue;
    bool ChangeLanguageFromSuffix = false;  // "X_ja" becomes "X_en" when English is spoken
    int PlayerId = -1;                      // which player to use, see `SEManager`
    bool Monophonic = false;                // a cue that is already playing only fades
    float StartTime = 0;                    // in milliseconds
    bool ResumePlay = false;                // starts at the `StartTime` of when it was enabled

    // ---- How it sounds ----

    bool OmitOcclusionChange = false;  // does not change the occlusion
    float Occlusion = 0;
    bool OmitFadeinChange = false;  // starts without a fade
    float FadeinTimeSec = 0;
    FadeType FadeinType = FadeType::Volume;
    float EndFadeValue = 1;
    float FadeoutTimeSec = 0;
    FadeType FadeoutType = FadeType::Volume;

    // ---- When it plays ----

    bool OmitPlaybackWhileLoading = false;
    bool PlayOnEnable = false;                            // unless the cue is already playing
    bool DisablePlayAndStopDueToColliderReaction = true;  // ignores the listener

    Host::Ref<VelocityEstimator> MoveVelocityEstimator;

    // Plays when the object reverses its direction. The magnitudes are squared speeds.
    bool PlayOnMove = false;
    float MovePlayMagnitudeLow = 1.7f;
    float MovePlayMagnitudeHi = 1200;
    float MovePlayCoolTime = 0.2f;
    bool MovePlayUseFaderEndVaue = true;  // faster is louder, between the next two volumes
    float MovePlayUseFaderEndVaueLow = 0.2f;
    float MovePlayUseFaderEndVaueHi = 1;

    bool PlayOnRotate = false;
    float RotatePlayMagnitudeLow = 360;
    float RotatePlayMagnitudeHi = 1080;
    float RotatePlayCoolTime = 0.02f;
    bool RotatePlayUseFaderEndVaue = false;
    float RotatePlayUseFaderEndVaueLow = 0.2f;
    float RotatePlayUseFaderEndVaueHi = 1;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;
    void OnDestroyed() override;

private:
    std::string GetLanguageCueName() const;
    void Request(bool isTakingOver);
    Host::Ref<FNSSource> FindHeir() const;
    bool ReactsTo(const Host::Ref<Host::Collider>& other) const;
    void AttachEstimator();
    void PlayMoving(float endFadeValue, float coolTime);

    bool m_waitsForItsTurn = false;  // it would have started when it was enabled, but its cue was playing already
    float m_lastTime = 0;
    double m_enableTime = 0;
    double m_movePlayTime = 0;  // movement plays nothing before this time
};

/// Plays a source that a scene may leave out.
inline void PlayIfSet(const Host::Ref<FNSSource>& sound) {
    if (sound) {
        sound->PlaySound();
    }
}

}  // namespace FNSound
