// Helpers for an authoring program that previews the cues of a timeline: the names of the preview files, and a picture
// of a recording's waveform.
//
//     const auto waveform = FNSTimelinePreview::CreateSimpleTexture(*clip);
//
// The game itself neither records nor decodes cues, so some operations do nothing, as their comments say. Preview files
// lie below "Resources" in the user folder. The names of sheet and cue become part of their path: a name with a
// separator or ".." in it is refused with an `ArgumentException`.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <span>

namespace Host {
class SoundClip;
class Texture;
}  // namespace Host

namespace FNSound {

/// The settings of previews. Nobody in the game reads them.
struct PreviewSound {
    HOST_INNER_ENUM(EnumPreviewType, audioClip, osc)

    /// Returns "FNSAudio/<sheet>/<cue>". A sheet whose name begins with "voice" gets the spoken language as an ending.
    static std::string GetAudioClipFileName(std::string_view acbName, std::string_view cueName);

    /// A preview is played as a clip, or sent as a message to a player that listens at this port and address.
    static inline EnumPreviewType PreviewType = EnumPreviewType::osc;
    static inline int m_port = 9002;
    static inline std::string m_hostIp = "127.0.0.1";
};

class FNSTimelinePreview final : public Host::Component {
    HOST_TYPE(FNSTimelinePreview, Host::Component)

public:
    static constexpr bool IsEditor = false;

    // ---- Clips ----

    /// Does nothing.
    static void CreateAudioClip(std::span<const std::string> /*cueNames*/, bool /*replace*/) {}

    /// Waits for its turn, and stops all sound. If the cue has no clip file yet, or `replace` is set, it makes the
    /// file's folder and starts the cue once, without recording it. Fails with `MissingKeyException` for an unknown
    /// cue.
    static Host::Task<> CreateAudioClipAsync(std::string cueName, bool replace);

    // ---- Waveforms ----

    /// Returns the resource name of a cue's waveform, or else the path of its file. Empty for an unknown cue.
    static std::string GetTexturePath(std::string_view cueName, bool resourceLoad);

    /// These wait for their turn, and then do nothing.
    static void CreateWaveformTexture(std::span<const std::string> cueNames, bool replace);
    static Host::Task<> CreateWaveformTextureAsync(std::string cueName, bool replace);

    /// Does nothing, and returns true.
    static bool LoadWaveform(std::string_view /*acbName*/, std::string_view /*cueName*/, std::span<float> /*buffer*/) {
        return true;
    }

    /// Draws a clip with one row for each channel, and one column for each window of frames: at least 4096 columns, or
    /// one for each frame of a shorter clip. Red is a window's positive peak and green its negative one, from 0 to 1.
    static Host::Ref<Host::Texture> CreateSimpleTexture(const Host::SoundClip& clip);

private:
    static constexpr std::int64_t m_simpleTextureWidth = 4096;

    static inline bool m_creatingAudioClip = false;
    static inline bool m_creatingWaveformTexture = false;
};

}  // namespace FNSound
