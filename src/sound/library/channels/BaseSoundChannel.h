// What the channels for music, effects and speech have in common: a fixed list of players.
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

    /// Makes a player of each source.
    void Init(const std::vector<Host::Ref<FNSoundSource>>& fnSoundSources);
    const Players& FNSound3DList() const { return m_players; }

    /// The player that began last, or whose music was asked for again; the first at the beginning.
    const Host::Ref<FNSound3D>& CurrentFNSound3D() const { return m_currentFNSound3D; }

    /// The loaded sheet that holds the cue in the language spoken now. Empty for a cue that cannot be played.
    static FNSoundAcb GetFNSoundAcb(const std::string& cueName);

    /// Empty when nobody plays it.
    Host::Ref<FNSound3D> FindPlaying(std::string_view cueName) const;

    void SetSpeedMultiplier(float speed);
    virtual void SetMinMaxDistance(float minDistance, float maxDistance);
    virtual void SetSourceRadiusInteriorDistance(float sourceRadius, float interiorDistance);
    virtual void Reset3DParametersAllPlayers();

protected:
    /// The step of each frame for all players.
    void OnFrame() override;

    /// Begins on this player, which sounds as recorded then, whatever it did before.
    void PlayOn(const Host::Ref<FNSound3D>& player, const FNSoundAcb& acb, const std::string& cueName,
                const std::optional<glm::vec3>& pos, const Host::Ref<Host::Transform>& fnsTransform, float occlusion);

    void SetCurrentFNSound3D(const Host::Ref<FNSound3D>& player) { m_currentFNSound3D = player; }

    int Count() const { return static_cast<int>(m_players.size()); }
    const Host::Ref<FNSound3D>& At(int index) const { return m_players[static_cast<std::size_t>(index)]; }

private:
    Players m_players;
    Host::Ref<FNSound3D> m_currentFNSound3D;
};

}  // namespace FNSound
