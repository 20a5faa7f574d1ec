// Plays short movies: a sequence of textures, shown on the main texture of the visual on the same object.
//
//     { "$type": "Movie", "rate": 12, "pictures": ["Sample/Movie/01", "Sample/Movie/02"] }
//
//     m_player->SetClip(movie);
//     m_player->Prepare();                            // ready in the next frame
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/picture/materials/Texture.h"

#include <cstdint>
#include <vector>

namespace Host {

struct Movie final : Object {
    HOST_TYPE(Movie, Object, HOST_FIELD(rate), HOST_FIELD(pictures))

    float rate = 12;  // pictures per second
    std::vector<Ref<Texture>> pictures;
};

class MoviePlayer final : public Component {
    HOST_TYPE(MoviePlayer, Component, HOST_FIELD(m_clip), HOST_FIELD(m_isPlayOnWake), HOST_FIELD(m_speed),
              HOST_OPERATION(Prepare), HOST_OPERATION(Play), HOST_OPERATION(Stop))

public:
    const Ref<Movie>& Clip() const { return m_clip; }
    void SetClip(Ref<Movie> clip);

    /// Whether the clip plays as soon as the component is enabled and the clip is prepared. If a clip is already set
    /// when the component is enabled, it is also prepared automatically.
    void SetIsPlayOnWake(bool isPlayOnWake) { m_isPlayOnWake = isPlayOnWake; }

    /// Prepares the clip. `IsPrepared` is true from the next frame on.
    void Prepare();
    bool IsPrepared() const;

    /// Plays the clip from the beginning, once it is prepared; prepares it if necessary. Stops after the last picture.
    void Play();
    void Stop();

    /// Whether the clip plays, also while its speed is 0.
    bool IsPlaying() const { return m_isPlaying; }

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

private:
    void ShowPicture();

    Ref<Movie> m_clip;
    bool m_isPlayOnWake = false;
    float m_speed = 1;

    static constexpr std::int64_t Never = -1;
    std::int64_t m_preparedIn = Never;  // the frame in which preparing began
    bool m_isAsked = false;             // plays as soon as the clip is prepared
    bool m_isPlaying = false;
    double m_time = 0;
};

}  // namespace Host
