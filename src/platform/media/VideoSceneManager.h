// Connects videos with the players that show them. Videos are in scenes of their own, each in a `VideoHolder`. A
// `VideoClipGetter` waits for the video with a certain name, and gives it to its player:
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

/// Makes a video available under a name, for as long as the component exists.
class VideoHolder final : public Host::Component {
    HOST_TYPE(VideoHolder, Host::Component, HOST_FIELD(_videoName), HOST_FIELD(_clip))

public:
    /// Returns the video's name. By default this is the name of the scene.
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
    /// Registers a video until its holder is destroyed. Throws `DuplicateKeyException` if the name is in use.
    void AddVideo(const Host::Ref<VideoHolder>& holder);
    void RemoveVideo(const Host::Ref<VideoHolder>& holder);

    /// Publishes the holder of the video with this name, at once or as soon as it is registered.
    Host::Observable<Host::Ref<VideoHolder>> OnVideoLoadedAsObservable(const std::string& videoName) const;

private:
    std::map<std::string, Host::Ref<VideoHolder>> m_videos;
    Host::Subject<Host::Ref<VideoHolder>> m_subjectVideoAdded;
};

/// Gives a video to a player, and shows the player's surface only once the video is playing.
class VideoClipGetter final : public Host::Component {
    HOST_TYPE(VideoClipGetter, Host::Component, HOST_FIELD(_videoPlayer), HOST_FIELD(_nameToGet),
              HOST_FIELD(_setStartOnGet), HOST_FIELD(_setRenderVisibleOnPlay), HOST_FIELD(_renderer))

public:
    /// Whether the player could start at once.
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
    Host::Ref<Host::MeshVisual> _renderer;  // if empty, the one on the same object
    bool m_isReady = false;
};

}  // namespace Fennic
