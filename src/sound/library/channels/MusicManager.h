// Plays the music, one piece at a time. A new piece starts on the next player while the earlier ones fade out:
//
//     SoundManager::Music()->StartFade("BGM_title", {}, {}, 2, FadeType::Volume, 1, true, 0);
//
// Interactive pieces consist of blocks, and move to another block only when the current one ends.
#pragma once

#include "sound/library/channels/BaseSoundChannel.h"
#include "sound/library/data/ADXAcbData.h"

#include <optional>

namespace FNSound {

class MusicManager final : public BaseSoundChannel {
    HOST_TYPE(MusicManager, BaseSoundChannel)

public:
    /// While false, no new music starts.
    bool UseMusicPlayback() const { return m_useMusicPlayback; }
    void SetUseMusicPlayback(bool use) { m_useMusicPlayback = use; }

    // ---- Playing ----

    /// Fades to a piece, which becomes the current one, while all others fade out. If it is already playing, only its
    /// volume (or what `fadeType` names) fades to `endFadeValue`; an empty name means the piece that is playing.
    /// Otherwise it starts and fades in from silence, but only if `retrigger` is true.
    void StartFade(const std::string& cueName, const std::optional<glm::vec3>& pos,
                   const Host::Ref<Host::Transform>& fnsTransform, float fadeTimeSec, FadeType fadeType,
                   float endFadeValue, bool retrigger, float occlusion);

    /// Whether the piece is fading out and `StartFade` would start it again on another player: a request without a fade
    /// (a negative time) cannot bring it back.
    bool WouldBeginAnew(const std::string& cueName, float fadeTimeSec) const;

    /// Stops the piece at once if `WouldBeginAnew`. Call it before setting the stems or the block for a request, so
    /// that they reach the player that will play the piece.
    void EndIfItBeginsAnew(const std::string& cueName, float fadeTimeSec);

    /// Starts a piece at full volume. Returns false if it is already playing or cannot be played.
    bool PlayCore(const FNSoundAcb& acb, const std::string& cueName, const std::optional<glm::vec3>& pos,
                  const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    /// Fades out the current piece. With a time of 0 it stops at once.
    void Stop(float fadeTimeSec, FadeType fadeOutType);
    void StopOtherMusic(const Host::Ref<FNSound3D>& skipFNSound3D);
    void StopWithoutReleaseTime() { StopAtOnce(); }
    void Pause(bool sw);

    /// Sets where the next requested piece begins, in milliseconds. Later ones begin at 0 again.
    void SetStartTime(float startTimeMs);

    // ---- What plays ----

    bool IsPlaying(const std::string& cueName) const { return static_cast<bool>(FindPlaying(cueName)); }

    /// Returns the player that is playing this piece. For an empty name: the current player, or while that is silent
    /// any other that plays. Empty if there is none.
    Host::Ref<FNSound3D> GetFirstPlayingFNSound3d(const std::string& cueName) const;

    /// Returns the player that is playing this piece, or else the player that would play it next. Empty only if the
    /// channel has no players.
    Host::Ref<FNSound3D> GetPlayingOrNextFNSound3D(const std::string& cueName) const;

    /// Returns the table entry of the current piece, or null if nothing has been played.
    const ADXAcbData::CueData* GetCurrentCueData() const;

    /// Returns how long the piece has played, in milliseconds; 0 if it is not playing.
    float GetTime(const std::string& cueName) const;

    /// Returns the bar and beat of the current piece, or nothing while it is not playing.
    std::optional<BeatSyncInfo> PlayingBeat() const;

    // ---- Interactive music ----

    /// Requests the block that plays after the current one. If the piece is not playing, sets the block in which the
    /// next piece begins. An empty name means the piece that is playing. Requesting the current block withdraws the
    /// request.
    void SetBlockIndex(const std::string& cueName, int blockIndex);

    /// Returns the block requested last; -1 for none.
    int GetNextBlockIndex() const { return m_nextBlockIndex; }

    /// Handles a tag such as "0-Calm@1-Rise", which names a transition for each target block. Selects the transition to
    /// the requested block.
    void SeqCallback(const std::string& v);

    // ---- 3D settings: they affect only the current player ----

    void SetMinMaxDistance(float minDistance, float maxDistance) override;
    void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance) override;
    void Reset3DParametersAllPlayers() override;

private:
    Host::Ref<FNSound3D> NextPlayer() const;

    int m_nextBlockIndex = -1;
    bool m_useMusicPlayback = true;
};

}  // namespace FNSound
