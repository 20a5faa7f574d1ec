// The side of a preload set that knows entities.
#include "engine/core/contracts/PreloadSet.h"
#include "engine/entities/ParamEntityTarget.h"

namespace Fennic::Velin {

// Target types other than these two map to `Invalid`, which `AddPreloadFromEntityTarget` takes as
// nothing to preload.
PreloadDefine::IntType PreloadDefine::TargetTypeToPreloadType(EntityTargetType type) {
    switch (type) {
        case EntityTargetType::Character:
            return IntType::Character;
        case EntityTargetType::PropGlobal:
            return IntType::GlobalProp;
        default:
            return IntType::Invalid;
    }
}

void PreloadSet::AddPreloadFromEntityTarget(const ParamEntityTarget& target, ReferenceFlag refFlag) {
    const PreloadDefine::IntType type = PreloadDefine::TargetTypeToPreloadType(target.Type);
    // A `Character` target with `PrimaryIndex` 3 adds index 3 to the character keys; with
    // `NotUsed`, or a type that maps to `Invalid`, it is dropped without an error.
    if (refFlag != ReferenceFlag::NotUsed && type != PreloadDefine::IntType::Invalid) {
        AddPreload(type, {target.PrimaryIndex, refFlag});
    }
}

}  // namespace Fennic::Velin
