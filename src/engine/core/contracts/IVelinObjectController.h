// The entities of the story.
#pragma once

#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin {

class IEntityPlayer;
class IObjBackground;

class IVelinObjectController {
public:
    virtual ~IVelinObjectController() = default;

    /// Empty until there is one.
    virtual Host::Ref<IEntityPlayer> Player() const = 0;

    /// The new background, each time it changes.
    virtual Host::Observable<Host::Ref<IObjBackground>> OnBackgroundChangedAsObservable() const = 0;
};

}  // namespace Fennic::Velin
