// The fog, ambient light and light maps of the world. There is one atmosphere, and it outlives scenes:
//
//     auto& air = Host::Atmosphere::Current();
//     air.isFogOn = true;
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <vector>

namespace Host {

class Texture;

/// How fog grows with the distance. Values outside this list are stored, but draw no fog.
HOST_ENUM(FogMode, None, Linear, Exponential, ExponentialSquared)

/// `Skybox` and `Trilight` blend the sky, equator and ground colour by the direction in which a surface faces. The
/// others use the sky colour alone.
HOST_ENUM(AmbientMode, Skybox, Trilight, Flat = 3, Custom)

struct Atmosphere {
    static Atmosphere& Current();

    bool isFogOn = false;
    FogMode fogMode = FogMode::ExponentialSquared;
    Color fogColor{0.5f, 0.5f, 0.5f};
    float fogDensity = 0.01f;  // for the exponential modes, per metre
    float fogStart = 0;        // for the linear mode: the distance in metres at which fog begins
    float fogEnd = 300;        // and at which it hides everything

    AmbientMode ambientMode = AmbientMode::Flat;
    Color skyColor{0.5f, 0.5f, 0.5f};
    Color equatorColor{0.5f, 0.5f, 0.5f};
    Color groundColor{0.5f, 0.5f, 0.5f};

    /// The light maps, by `LightMapPlace::index` (see visuals/Visual.h).
    std::vector<Ref<Texture>> lightMaps;
};

}  // namespace Host
