// The air and the light that comes from everywhere. There is one, and it outlives scenes.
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

/// Others are kept, and draw no fog.
HOST_ENUM(FogMode, None, Linear, Exponential, ExponentialSquared)

/// `Skybox` and `Trilight` mix three colours by where a surface faces; the others use the sky colour alone.
HOST_ENUM(AmbientMode, Skybox, Trilight, Flat = 3, Custom)

struct Atmosphere {
    static Atmosphere& Current();

    bool isFogOn = false;
    FogMode fogMode = FogMode::ExponentialSquared;
    Color fogColor{0.5f, 0.5f, 0.5f};
    float fogDensity = 0.01f;  // for the exponential modes
    float fogStart = 0;        // for the linear one
    float fogEnd = 300;

    AmbientMode ambientMode = AmbientMode::Flat;
    Color skyColor{0.5f, 0.5f, 0.5f};
    Color equatorColor{0.5f, 0.5f, 0.5f};
    Color groundColor{0.5f, 0.5f, 0.5f};

    /// The colours of each light map, in the order of their numbers.
    std::vector<Ref<Texture>> lightMaps;
};

}  // namespace Host
