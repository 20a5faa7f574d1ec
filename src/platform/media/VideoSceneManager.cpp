/*
 * Brings together holders that offer a video and getters that want one, by name. A holder
 * registers when it starts, and the manager stores and then publishes it. A getter receives the
 * stored holder or the next one published under its name, so the two may start in either order. It
 * then sets the clip, and prepares the player after a timer of zero. Without a manager at their
 * start, both do nothing.
 */
#include "platform/media/VideoSceneManager.h"

#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/Movie.h"
#include "host/streams/TimeStreams.h"

#include <fmt/format.h>

namespace Fennic {

// ---- VideoHolder ----

std::string VideoHolder::VideoName() const {
    return _videoName.empty() ? Self()->InScene().Name() : _videoName;
}

void VideoHolder::OnStarted() {
    if (VideoSceneManager::HasInstance()) {
        VideoSceneManager::Instance()->AddVideo(this);
    }
}

// ---- VideoSceneManager ----

void VideoSceneManager::AddVideo(const Host::Ref<VideoHolder>& holder) {
    // A duplicate name leaves the first holder in place, and throws before anything is subscribed
    // or published for the second.
    if (!m_videos.emplace(holder->VideoName(), holder).second) {
        throw Host::DuplicateKeyException(fmt::format("There is a video {} already.", holder->VideoName()));
    }
    holder->OnVideoDestroyAsObservable().Subscribe([this, holder] { RemoveVideo(holder); }).AddTo(this);
    m_subjectVideoAdded.Publish(holder);
}

void VideoSceneManager::RemoveVideo(const Host::Ref<VideoHolder>& holder) {
    // Not by its name: that of its scene may have changed.
    std::erase_if(m_videos, [&](const auto& each) { return each.second == holder; });
}

Host::Observable<Host::Ref<VideoHolder>> VideoSceneManager::OnVideoLoadedAsObservable(
    const std::string& videoName) const {
    if (const auto found = m_videos.find(videoName); found != m_videos.end()) {
        return Host::Observable<Host::Ref<VideoHolder>>::Return(found->second);
    }
    return m_subjectVideoAdded
        .Where([videoName](const Host::Ref<VideoHolder>& holder) { return holder->VideoName() == videoName; })
        .Take(1);
}

// ---- VideoClipGetter ----

bool VideoClipGetter::IsReady() const {
    // A player that was prepared before this getter reached `Prepare` does not count as ready.
    return m_isReady && _videoPlayer->IsPrepared();
}

void VideoClipGetter::OnStarted() {
    if (!VideoSceneManager::HasInstance()) {
        return;
    }
    // This comes after the check for a manager: without one no clip would arrive, and the surface
    // would stay hidden.
    if (_setRenderVisibleOnPlay) {
        _renderer = _renderer ? _renderer : Self()->Get<Host::MeshVisual>();
        _renderer->SetEnabled(false);
    }
    VideoSceneManager::Instance()
        ->OnVideoLoadedAsObservable(_nameToGet)
        .Subscribe([this](const Host::Ref<VideoHolder>& holder) { Take(*holder); })
        .AddTo(this);
}

void VideoClipGetter::Take(const VideoHolder& holder) {
    _videoPlayer->SetClip(holder.Clip());
    if (_setStartOnGet) {
        _videoPlayer->SetIsPlayOnWake(true);
    }
    Host::Timer(0).Subscribe([this] { Prepare(); }).AddTo(this);
}

void VideoClipGetter::Prepare() {
    m_isReady = true;
    _videoPlayer->Prepare();
    if (_setRenderVisibleOnPlay) {
        // Only the first start of playback matters: a later pause or stop does not hide the
        // surface again.
        Host::Watch([player = _videoPlayer] { return player->IsPlaying(); })
            .Where([](bool isPlaying) { return isPlaying; })
            .Take(1)
            .Subscribe([this] { _renderer->SetEnabled(true); })
            .AddTo(this);
    }
}

}  // namespace Fennic
