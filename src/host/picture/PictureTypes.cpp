#include "host/picture/PictureTypes.h"

#include "host/objects/TypeRegistry.h"
#include "host/picture/Camera.h"
#include "host/picture/Light.h"
#include "host/picture/MeshVisual.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/ScreenVolume.h"
#include "host/picture/SortGroup.h"

namespace Host {

void RegisterPictureTypes(TypeRegistry& types) {
    types.Add<Camera, CameraOptions, Light, SortGroup, MeshVisual, ScreenVolume, PictureFeature, PictureSettings>();
    types.Add<ColorFade, ColorFadeBlink, ColorAutoFadeBlink, Overlay, Vignette, VignetteHSV>();
}

}  // namespace Host
