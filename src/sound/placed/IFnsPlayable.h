// Anything that can be played in a scene or cut scene: a placed source, a region, a piece of music, a timeline clip.
#pragma once

namespace FNSound {

class IFnsPlayable {
public:
    virtual void PlaySound() = 0;
    virtual void StopSound() = 0;

    /// Applies only its effect on other sounds, such as that of the surrounding room, without playing anything.
    virtual void ChangeSoundFx() {}

protected:
    ~IFnsPlayable() = default;
};

}  // namespace FNSound
