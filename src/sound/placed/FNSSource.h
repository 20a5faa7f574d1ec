// Makes an object heard: it plays one effect there, and the sound follows the object.
//
//     m_openSound->PlaySound();
//
// It begins when somebody calls it, or by itself: when it is enabled, when the listener enters the trigger beside it,
// or when the object is swung or turned fast enough. It ends when somebody calls it or the listener leaves. A loop also
// ends with its object.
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

    /// All that it has started.
    void StopSound() override;

    // ---- What it plays ----

    std::string PlayCue;
    bool ChangeLanguageFromSuffix = false;  // "X_ja" becomes "X_en" when English is spoken
    int PlayerId = -1;                      // as `SEManager` counts them
    bool Monophonic = false;                // what plays already is only faded
    float StartTime = 0;                    // in milliseconds
    bool ResumePlay = false;                // from where `StartTime` stood when it was enabled

    // ---- How it sounds ----

    bool OmitOcclusionChange = false;  // leaves the occlusion as it is
    float Occlusion = 0;
    bool OmitFadeinChange = false;  // begins without a fade
    float FadeinTimeSec = 0;
    FadeType FadeinType = FadeType::Volume;
    float EndFadeValue = 1;
    float FadeoutTimeSec = 0;
    FadeType FadeoutType = FadeType::Volume;

    // ---- When it plays ----

    bool OmitPlaybackWhileLoading = false;
    bool PlayOnEnable = false;                            // unless the cue plays already
    bool DisablePlayAndStopDueToColliderReaction = true;  // takes no notice of the listener

    Host::Ref<VelocityEstimator> MoveVelocityEstimator;

    // On turning back: speeds are squared.
    bool PlayOnMove = false;
    float MovePlayMagnitudeLow = 1.7f;
    float MovePlayMagnitudeHi = 1200;
    float MovePlayCoolTime = 0.2f;
    bool MovePlayUseFaderEndVaue = true;  // the faster the louder, between the next two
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
    bool ReactsTo(const Host::Ref<Host::Collider>& other) const;
    void AttachEstimator();
    void PlayMoving(float endFadeValue, float coolTime);

    float m_lastTime = 0;
    double m_enableTime = 0;
    double m_movePlayTime = 0;  // until then movement stays silent
};

}  // namespace FNSound
