// The common base of the channels for music, effects and speech. Each has a fixed list of players.
#pragma once

#include "sound/library/FNSound3D.h"

#include <string>
#include <string_view>
#include <vector>

namespace FNSound {

class BaseSoundChannel : public Host::Component {
    HOST_TYPE(BaseSoundChannel, Host::Component)

public:
    using Players = std::vector<Host::Ref<FNSound3D>>;

    /// Creates one player for each source.
    void Init(const std::vector<Host::Ref<FNSoundSource>>& fnSoundSources);
    const Players& FNSound3DList() const { return m_players; }

    /// Returns the player that was started last, or whose music was requested again. Before that, the first player.
    const Host::Ref<FNSound3D>& CurrentFNSound3D() const { return m_currentFNSound3D; }

    /// Returns the loaded cue sheet that holds the cue in the current language. Empty if the cue cannot be played.
    static FNSoundAcb GetFNSoundAcb(const std::string& cueName);

    /// Returns the player that is playing the cue, or empty.
    Host::Ref<FNSound3D> FindPlaying(std::string_view cueName) const;

    void SetSpeedMultiplier(float speed);
    virtual void SetMinMaxDistance(float minDistance, float maxDistance);
    virtual void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    virtual void Reset3DParametersAllPlayers();

protected:
    /// Updates all players.
    void OnFrame() override;

    /// Starts the cue on this player, after resetting the player's fade.
    void PlayOn(const Host::Ref<FNSound3D>& player, const FNSoundAcb& acb, const std::string& cueName,
                const std::optional<glm::vec3>& pos, const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    /// Stops all players without their release time, and drops their fades.
    void StopAtOnce();

    void SetCurrentFNSound3D(const Host::Ref<FNSound3D>& player) { m_currentFNSound3D = player; }

    int Count() const { return static_cast<int>(m_players.size()); }
    const Host::Ref<FNSound3D>& At(int index) const { return m_players[static_cast<std::size_t>(index)]; }

private:
    Players m_players;
    Host::Ref<FNSound3D> m_currentFNSound3D;
};

}  // namespace FNSound
