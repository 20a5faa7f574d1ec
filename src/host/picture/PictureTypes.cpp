/*
 * Hands the registry the types of cameras, lights, visuals, particles, assets and screen effects,
 * in four calls of one variadic `Add`.
 */
#include "host/picture/PictureTypes.h"

#include "host/objects/Transform.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/Camera.h"
#include "host/picture/Light.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/ScreenVolume.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/particles/PointEffect.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/Movie.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SortGroup.h"
#include "host/picture/visuals/SpriteMask.h"

namespace Host {

void RegisterPictureTypes(TypeRegistry& types) {
    // A type has to be complete at this point, which is why the header of each group is included
    // above and not just declared.
    types.Add<Camera, CameraOptions, Light, SortGroup, MeshVisual, ScreenVolume, PictureFeature, PictureSettings>();
    types.Add<SkinVisual, SpriteVisual, SpriteMask, LineVisual, Sprite, SpriteAtlas, Movie, MoviePlayer>();
    types.Add<Particles, PointEffect, Kernel, Material, Shader, Mesh, Texture, TargetTexture>();
    // The concrete screen effects, which a `ScreenVolume` holds through pointers to their abstract
    // base `ScreenEffect`.
    types.Add<ColorFade, ColorFadeBlink, ColorAutoFadeBlink, Overlay, Vignette, VignetteHSV>();
}

}  // namespace Host
