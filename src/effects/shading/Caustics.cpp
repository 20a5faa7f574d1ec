/*
 * Blends two caustics looks into the shared current one, and loads a danger level's asset by its
 * number.
 */
#include "effects/shading/Caustics.h"

#include "host/base/Math.h"
#include "host/content/Assets.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic {

void Caustics::Lerp(const CausticsData& from, const CausticsData& to, float t) {
    // The whole copy supplies what cannot be blended, the textures and switches; the lines below
    // overwrite the rest. At exactly 0.5 they still come from `from`.
    CausticsData mixed = t > 0.5f ? to : from;
    mixed.Color = Host::Lerp(from.Color, to.Color, t);
    mixed.ScrollSpeed = Host::Lerp(from.ScrollSpeed, to.ScrollSpeed, t);
    mixed.DistortionDensity = Host::Lerp(from.DistortionDensity, to.DistortionDensity, t);
    mixed.DistortionSpeed = Host::Lerp(from.DistortionSpeed, to.DistortionSpeed, t);
    mixed.ChromaAmount = Host::Lerp(from.ChromaAmount, to.ChromaAmount, t);
    mixed.NoiseScroll = Host::Lerp(from.NoiseScroll, to.NoiseScroll, t);
    mixed.NoiseDensity = Host::Lerp(from.NoiseDensity, to.NoiseDensity, t);
    mixed.NoisePossibility = Host::Lerp(from.NoisePossibility, to.NoisePossibility, t);
    mixed.NoiseOffset = Host::Lerp(from.NoiseOffset, to.NoiseOffset, t);
    m_Inner = std::move(mixed);
}

Host::Ref<CausticsSerializedData> CausticsSerializedData::Load(Caustics::Level level) {
    // The number is padded to two digits: 2 gives "Graphics/Caustics/Caustics_02".
    return Host::Assets::BuiltIn<CausticsSerializedData>(fmt::format(AssetPathFormat, std::to_underlying(level)));
}

}  // namespace Fennic
