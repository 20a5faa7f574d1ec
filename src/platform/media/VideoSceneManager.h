// Brings films and the players that show them together. The films lie in scenes of their own, each with a
// `VideoHolder`; a `VideoClipGetter` beside a player waits for the one it names:
//
//     { "$type": "VideoHolder", "_videoName": "Opening", "_clip": "Movies/Opening" }
//     { "$type": "VideoClipGetter", "_videoPlayer": "#screen", "_nameToGet": "Opening" }
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/streams/Stream.h"

#include <map>

namespace Host {
class MeshVisual;
class MoviePlayer;
struct Movie;
}  // namespace Host

namespace Fennic {

/// Offers a film for as long as it exists.
class VideoHolder final : public Host::Component {
    HOST_TYPE(VideoHolder, Host::Component, HOST_FIELD(_videoName), HOST_FIELD(_clip))

public:
    /// That of its scene when it has none of its own.
    std::string VideoName() const;

    const Host::Ref<Host::Movie>& Clip() const { return _clip; }
    Host::Observable<Host::Unit> OnVideoDestroyAsObservable() const { return m_destroyed; }

protected:
    void OnStarted() override;
    void OnDestroyed() override { m_destroyed.Publish(); }

private:
    std::string _videoName;
    Host::Ref<Host::Movie> _clip;
    Host::Subject<Host::Unit> m_destroyed;
};

class VideoSceneManager final : public SingletonComponent<VideoSceneManager> {
    HOST_TYPE(VideoSceneManager, SingletonComponent)

public:
    /// Until its end. A name that another one has already is an error.
    void AddVideo(const Host::Ref<VideoHolder>& holder);
    void RemoveVideo(const Host::Ref<VideoHolder>& holder);

    /// The one of that name, now or as soon as there is one.
    Host::Observable<Host::Ref<VideoHolder>> OnVideoLoadedAsObservable(const std::string& videoName) const;

private:
    std::map<std::string, Host::Ref<VideoHolder>> m_videos;
    Host::Subject<Host::Ref<VideoHolder>> m_subjectVideoAdded;
};

/// Hands a film to the player, and shows the player's surface only once it plays.
class VideoClipGetter final : public Host::Component {
    HOST_TYPE(VideoClipGetter, Host::Component, HOST_FIELD(_videoPlayer), HOST_FIELD(_nameToGet),
              HOST_FIELD(_setStartOnGet), HOST_FIELD(_setRenderVisibleOnPlay), HOST_FIELD(_renderer))

public:
    /// The player could begin at once.
    bool IsReady() const;

protected:
    void OnStarted() override;

private:
    void Take(const VideoHolder& holder);
    void Prepare();

    Host::Ref<Host::MoviePlayer> _videoPlayer;
    std::string _nameToGet;
    bool _setStartOnGet = true;
    bool _setRenderVisibleOnPlay = true;
    Host::Ref<Host::MeshVisual> _renderer;  // that of its own object when none is set
    bool m_isReady = false;
};

}  // namespace Fennic
