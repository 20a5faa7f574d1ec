/*
 * Plays one cue at a place and keeps it there or moves it along. Play sets the cue, the place and
 * the occlusion before playback starts. After that, UpdatePlayer copies the pose of
 * m_lastTransform, which is the head, an object or the sound's own transform.
 */
#include "sound/library/FNSound3D.h"

#include "host/objects/SceneObject.h"
#include "sound/library/FNSoundListener.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace FNSound {

void FNSound3D::Play(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                     const Host::Ref<Host::Transform>& fnsTransform, float occlusion) {
    SetCue(acb, cueName);
    if (pos) {
        Place()->SetPosition(*pos);
        // SetTransform returns early without a listener. Cleared here, the sound then stays at
        // `pos` and does not follow its former target.
        m_lastTransform = nullptr;
    }
    SetTransform(pos ? Place() : fnsTransform);
    SetOcclusion(std::max(0.0f, occlusion));
    StartPlayback();
}

void FNSound3D::SetTransform(const Host::Ref<Host::Transform>& fnsTransform) {
    constexpr float HeadRadius = 0.2f;
    const auto listener = FNSoundListener::CurrentListener();
    if (!listener) {
        return;
    }
    const glm::vec3 head = listener->Place()->Position();
    const Host::Ref<Host::Transform> headlock = listener->SoundHeadlockObject()->Place();
    m_isVirtual2D = !fnsTransform;
    if (m_isVirtual2D) {
        // It starts a little beside the place where it will be from the next frame on.
        constexpr float Width = 0.05f;
        const glm::vec3 side{m_fnsPositionGenerator.GetAlternateFluctuationPos(Width), 0, 0};
        Place()->SetPosition(head + FNSPositionUtil::RotationCurrentListenerY(side));
        m_lastTransform = headlock;
    } else {
        // A source within 0.2 of the head is locked to the head; at 0.2 or more the sound follows
        // the source itself.
        m_lastTransform = glm::distance(fnsTransform->Position(), head) < HeadRadius ? headlock : fnsTransform;
        Place()->SetPose(m_lastTransform->GetPose());
    }
    Update3D();
}

void FNSound3D::SetPos(const glm::vec3& pos) {
    Place()->SetPosition(pos);
    Update3D();
}

void FNSound3D::FadeOut(float fadeTimeSec, FadeType fadeOutType) {
    if (fadeTimeSec > 0) {
        m_fade.FadeStart(0, fadeTimeSec, fadeOutType);
    } else {
        StopPlayback();
    }
}

void FNSound3D::UpdatePlayer() {
    if (m_lastTransform && IsPlaying()) {
        // The pose and both fades are brought up to date before AdxUpdateAll.
        Place()->SetPose(m_lastTransform->GetPose());
    }
    m_fade.UpdateFade();
    m_aisac.UpdateAisacFade();
    AdxUpdateAll();
}

}  // namespace FNSound
