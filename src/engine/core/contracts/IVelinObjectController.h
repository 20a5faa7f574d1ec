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

    /// The player's entity; empty until it exists.
    Host::Ref<IEntityPlayer> Player() const { return PlayerAsContract(); }

    /// Emits the new background each time it changes.
    Host::Observable<Host::Ref<IObjBackground>> OnBackgroundChangedAsObservable() const {
        return BackgroundChangesAsContract();
    }

protected:
    // These have names of their own, so that the controller can offer the two above with their real classes.
    virtual Host::Ref<IEntityPlayer> PlayerAsContract() const = 0;
    virtual Host::Observable<Host::Ref<IObjBackground>> BackgroundChangesAsContract() const = 0;
};

}  // namespace Fennic::Velin
