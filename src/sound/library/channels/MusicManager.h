// Plays the music, one piece at a time. A new one begins on the next player while the others fade out:
//
//     SoundManager::Music()->StartFade("BGM_title", {}, {}, 2, FadeType::Volume, 1, true, 0);
//
// Interactive pieces are made of blocks, and change where one ends.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"
#include "sound/library/data/ADXAcbData.h"

#include <optional>

namespace FNSound {

class MusicManager final : public BaseSoundChannel {
    HOST_TYPE(MusicManager, BaseSoundChannel)

public:
    /// While false, nothing begins.
    bool UseMusicPlayback() const { return m_useMusicPlayback; }
    void SetUseMusicPlayback(bool use) { m_useMusicPlayback = use; }

    // ---- Playing ----

    /// A piece that plays already only fades to the new value, and an empty name stands for whatever plays. Any other
    /// begins if `retrigger` says so, and fades in from silence. Either way it becomes the current piece, and the rest
    /// fades out.
    void StartFade(const std::string& cueName, const std::optional<glm::vec3>& pos,
                   const Host::Ref<Host::Transform>& fnsTransform, float fadeTimeSec, FadeType fadeType,
                   float endFadeValue, bool retrigger, float occlusion);

    /// Whether the piece is fading out and `StartFade` would start it again on another player: a request without a fade
    /// (a negative time) cannot bring it back.
    bool WouldBeginAnew(const std::string& cueName, float fadeTimeSec) const;

    /// Ends such a piece now. Call it before setting the stems or the block for a request, so that they reach the
    /// player that will play it.
    void EndIfItBeginsAnew(const std::string& cueName, float fadeTimeSec);

    /// Begins at full volume. False when it plays already or cannot be played.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                  const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    /// Fades the current piece out; with a time of 0 at once.
    void Stop(float fadeTimeSec, FadeType fadeOutType);
    void StopOtherMusic(const Host::Ref<FNSound3D>& skipFNSound3D);
    void StopWithoutReleaseTime();
    void Pause(bool sw);

    /// For the next request only.
    void SetStartTime(float startTimeMs);

    // ---- What plays ----

    bool IsPlaying(const std::string& cueName) const { return static_cast<bool>(FindPlaying(cueName)); }

    /// An empty name stands for any piece.
    Host::Ref<FNSound3D> GetFirstPlayingFNSound3d(const std::string& cueName) const;

    /// Or else the player that would play it next; empty only without players.
    Host::Ref<FNSound3D> GetPlayingOrNextFNSound3D(const std::string& cueName) const;

    /// Null when nothing has been played.
    const ADXAcbData::CueData* GetCurrentCueData() const;

    /// In milliseconds; 0 when it does not play.
    float GetTime(const std::string& cueName) const;

    /// Of the current piece; none while it does not play.
    std::optional<BeatSyncInfo> PlayingBeat() const;

    // ---- Interactive music ----

    /// Where to go on when the present block of a piece that plays is over, or else where the next piece begins. An
    /// empty name stands for whatever plays. The present block itself takes a request back.
    void SetBlockIndex(const std::string& cueName, int blockIndex);

    /// The one requested last; -1 for none.
    int GetNextBlockIndex() const { return m_nextBlockIndex; }

    /// Takes a tag such as "0-Calm@1-Rise", which names the transition to each block, and has the one to the requested
    /// block played.
    void SeqCallback(const std::string& v);

    // ---- Of the current player only ----

    void SetMinMaxDistance(float minDistance, float maxDistance) override;
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) override;
    void Reset3DParametersAllPlayers() override;

private:
    Host::Ref<FNSound3D> NextPlayer() const;

    int m_nextBlockIndex = -1;
    bool m_useMusicPlayback = true;
};

}  // namespace FNSound
