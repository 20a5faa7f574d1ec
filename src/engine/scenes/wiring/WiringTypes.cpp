#include "engine/scenes/wiring/WiringTypes.h"

#include "engine/scenes/wiring/BaseFetcher.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "host/objects/Transform.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterWiringTypes(Host::TypeRegistry& types) {
    types.Add<FetcherPlatformEyeCamera, FetcherPlatformSpaceOrigin, FetcherPlayerOrigin, FetcherUIRotate>();
    types.Add<FetcherWithOffset, FetcherWithOffsetPlatformEyeCamera, FetcherWithOffsetPlatformHand>();
}

}  // namespace Fennic::Velin
