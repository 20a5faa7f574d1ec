// Fields that name an asset which is loaded only when it is needed.
#pragma once

#include "host/objects/AssetRef.h"

namespace Host {
class MotionClip;
}

namespace Fennic::Velin {

class DataAnimations;
class DataSequence;

using AssetReferenceAnimationClip = Host::AssetRef<Host::MotionClip>;
using AssetReferenceDataAnimations = Host::AssetRef<DataAnimations>;
using AssetReferenceDataSequence = Host::AssetRef<DataSequence>;

}  // namespace Fennic::Velin
