// The base classes of the controllers below the interface rig: text windows, choices and examination. The rig
// initialises them together while the engine starts.
#pragma once

#include "engine/core/data/VelinPreset.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin {

class BaseUIController : public Host::Component {
    HOST_TYPE(BaseUIController, Host::Component)

public:
    virtual void EarlyInitialize() {}

    /// Prepares the controller. The interface rig calls this once, and the engine waits until it completes.
    virtual Host::Task<> InitializeAsync() = 0;

    /// Fires when the interface rig changes to another preset.
    Host::Observable<VelinPreset::InterfaceType> InterfacePresetChangedAsObservable() const;
};

/// The base of the game's choice UI.
class BaseUISelectionController : public BaseUIController {
    HOST_TYPE(BaseUISelectionController, BaseUIController)

public:
    /// Called when the player has chosen an answer.
    virtual void OnSelected() {}
};

}  // namespace Fennic::Velin
