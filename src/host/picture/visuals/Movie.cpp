/*
 * Play only records a request. OnFrame starts the movie once the frame counter has passed the
 * frame of Prepare, and from then on adds up time, from which ShowPicture picks the texture.
 */
#include "host/picture/visuals/Movie.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

void MoviePlayer::SetClip(Ref<Movie> clip) {
    Stop();
    m_clip = std::move(clip);
    m_preparedIn = Never;
}

void MoviePlayer::Prepare() {
    if (m_clip && m_preparedIn == Never) {
        m_preparedIn = Clock::FrameCount();
        // This lets a clip that is set after enabling start by itself once it is prepared.
        m_isAsked = m_isAsked || m_isPlayOnWake;
    }
}

bool MoviePlayer::IsPrepared() const {
    return m_preparedIn != Never && Clock::FrameCount() > m_preparedIn;
}

void MoviePlayer::Play() {
    Prepare();
    m_isAsked = true;
}

void MoviePlayer::Stop() {
    m_isAsked = false;
    m_isPlaying = false;
}

void MoviePlayer::OnEnabled() {
    if (m_isPlayOnWake) {
        Play();
    }
}

void MoviePlayer::OnFrame() {
    // The request is taken back only when the clip is prepared, so an early one waits, and each
    // starts the movie once.
    if (IsPrepared() && std::exchange(m_isAsked, false)) {
        m_isPlaying = true;
        m_time = 0;
        ShowPicture();
    } else if (m_isPlaying) {
        m_time += Clock::FrameTime() * m_speed;
        ShowPicture();
    }
}

void MoviePlayer::ShowPicture() {
    if (!m_clip || m_clip->pictures.empty()) {
        Stop();
        return;
    }
    const auto last = static_cast<int>(m_clip->pictures.size()) - 1;
    // The tolerance makes up for rounding: a time just short of 0.25 seconds at 12 pictures per
    // second can still give picture 3.
    const auto picture = static_cast<int>((m_time + Clock::Tolerance) * m_clip->rate);
    // Playing ends here, but the clamp below leaves the last picture showing.
    if (picture > last) {
        Stop();
    }
    if (const auto visual = Self()->Get<Visual>()) {
        visual->OwnMaterial()->SetMainTexture(m_clip->pictures[Clamp(picture, 0, last)]);
    }
}

}  // namespace Host
