// What can be heard in a scene or a cut scene: a placed source, a region, a piece of music, a clip of a timeline.
#pragma once

namespace FNSound {

class IFnsPlayable {
public:
    virtual void PlaySound() = 0;
    virtual void StopSound() = 0;

    /// Applies what it changes around the sounds, such as the room that they are heard in.
    virtual void ChangeSoundFx() {}

protected:
    ~IFnsPlayable() = default;
};

}  // namespace FNSound
