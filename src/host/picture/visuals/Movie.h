// Small films: a row of pictures, shown one after the other on the visual of an object.
//
//     { "$type": "Movie", "rate": 12, "pictures": ["Sample/Movie/01", "Sample/Movie/02"] }
//
//     m_player->SetClip(movie);
//     m_player->Prepare();                            // prepared in the next frame, then `Play`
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

    /// Whether it starts by itself as soon as it is enabled and prepared. With a clip of its own it then also prepares
    /// itself.
    bool IsPlayOnWake() const { return m_isPlayOnWake; }
    void SetIsPlayOnWake(bool isPlayOnWake) { m_isPlayOnWake = isPlayOnWake; }

    /// Gets the clip ready, which takes until the next frame.
    void Prepare();
    bool IsPrepared() const;

    /// From the beginning, once it is prepared; prepares itself if nobody did. Stops by itself at the last picture.
    void Play();
    void Stop();

    /// Also while its speed is 0.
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
    bool m_isAsked = false;             // to play once it is prepared
    bool m_isPlaying = false;
    double m_time = 0;
};

}  // namespace Host
