#include "host/picture/PictureTypes.h"

#include "host/objects/Transform.h"
#include "host/objects/TypeRegistry.h"
#include "host/picture/Camera.h"
#include "host/picture/Kernel.h"
#include "host/picture/Light.h"
#include "host/picture/LineVisual.h"
#include "host/picture/MeshVisual.h"
#include "host/picture/Particles.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/PointEffect.h"
#include "host/picture/ScreenVolume.h"
#include "host/picture/SkinVisual.h"
#include "host/picture/SortGroup.h"
#include "host/picture/SpriteMask.h"

namespace Host {

void RegisterPictureTypes(TypeRegistry& types) {
    types.Add<Camera, CameraOptions, Light, SortGroup, MeshVisual, ScreenVolume, PictureFeature, PictureSettings>();
    types.Add<SkinVisual, SpriteVisual, SpriteMask, LineVisual, Sprite, SpriteAtlas>();
    types.Add<Particles, PointEffect, Kernel, Material, Shader, Mesh, Texture, TargetTexture>();
    types.Add<ColorFade, ColorFadeBlink, ColorAutoFadeBlink, Overlay, Vignette, VignetteHSV>();
}

}  // namespace Host
