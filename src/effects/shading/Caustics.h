// The look of the water light that a `ProjectionMapper` throws over a scene. There is one current look, which outlives
// scenes, and an asset for each danger level of the story:
//
//     const CausticsData from = Caustics::Current();
//     const auto to = CausticsSerializedData::Load(Caustics::Level::Warning);
//     Caustics::Lerp(from, to->Data, t);              // in every frame of a cross-fade
//
// Give every level a texture: a projector that started without one stays off through later cross-fades.
#pragma once

#include "engine/rendering/FogSettings.h"
#include "host/objects/Object.h"
#include "host/picture/materials/Texture.h"

#include <string_view>

namespace Fennic {

struct CausticsData {
    HOST_TYPE(CausticsData, void, HOST_FIELD(Color), HOST_FIELD(ScrollSpeed), HOST_FIELD(Texture),
              HOST_FIELD(DistortionDensity), HOST_FIELD(DistortionSpeed), HOST_FIELD(UseChromaticAberration),
              HOST_FIELD(ChromaAmount), HOST_FIELD(UseNoise), HOST_FIELD(NoiseTexture), HOST_FIELD(NoiseScroll),
              HOST_FIELD(NoiseDensity), HOST_FIELD(NoisePossibility), HOST_FIELD(NoiseOffset))

    Host::Color Color{};
    glm::vec4 ScrollSpeed{0};            // of the pattern's two layers (xy and zw), in widths per second
    Host::Ref<Host::Texture> Texture{};  // the pattern; without one, caustics are off
    float DistortionDensity = 0;         // how many ripples run across the pattern; 0 for none
    float DistortionSpeed = 0;           // how fast they run, in radians per second

    bool UseChromaticAberration = false;  // colours the edges of the light
    float ChromaAmount = 0;               // how far red and blue lie from green, in widths of the pattern

    // Noise that interrupts the light.
    bool UseNoise = false;
    Host::Ref<Host::Texture> NoiseTexture{};
    glm::vec2 NoiseScroll{0};    // in widths of the noise per second
    float NoiseDensity = 0;      // how often the noise repeats across the pattern
    float NoisePossibility = 0;  // from 0 to 1: there is light only where the noise reaches this value
    glm::vec2 NoiseOffset{0};    // in widths of the noise
};

class Caustics {
public:
    /// How much danger the story is in. File variable 80001 holds it.
    HOST_INNER_ENUM(Level, Normal, Caution, Warning, Collapse)

    /// Returns a copy of the current look.
    static CausticsData Current() { return m_Inner; }
    static bool IsEnabled() { return static_cast<bool>(m_Inner.Texture); }

    static void Set(const CausticsData& data) { m_Inner = data; }

    /// Sets the current look between `from` (0) and `to` (1). Textures and switches are those of `to` above 0.5.
    static void Lerp(const CausticsData& from, const CausticsData& to, float t);

private:
    static inline CausticsData m_Inner;
};

/// The caustics of one danger level, with the fog that goes with them.
class CausticsSerializedData final : public Host::Object {
    HOST_TYPE(CausticsSerializedData, Host::Object, HOST_FIELD(Data), HOST_FIELD(DepthFogSetting),
              HOST_FIELD(HeightFogSetting))

public:
    /// The address of a level's asset, from the level's number.
    static constexpr std::string_view AssetPathFormat = "Graphics/Caustics/Caustics_{:02}";

    /// Loads the asset of a level inside the call. Empty when content has none.
    static Host::Ref<CausticsSerializedData> Load(Caustics::Level level);

    CausticsData Data;
    Solvane::Graphics::DepthFogSetting DepthFogSetting;
    Solvane::Graphics::HightFogSetting HeightFogSetting;
};

}  // namespace Fennic
