// Base classes for the hub's controllers, which start and close with the engine.
//
//     class StorylineController final : public BaseVelinInGameController {
//     public:
//         void OnVelinStart() override { ... }        // the save files are loaded
//         void OnVelinClose() override { ... }
//     };
//
// The hub creates all controllers long before it starts them, so others can subscribe to their streams from the
// beginning.
#pragma once

#include "host/objects/Object.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin {

class BaseVelinController : public Host::Object {
public:
    /// Whether the controller can start again after it was closed.
    virtual bool IsPernament() const { return false; }

    virtual void OnVelinStart() = 0;
    virtual void OnVelinClose() = 0;

    /// Emits once in each frame while the engine runs.
    Host::Observable<Host::Unit> VelinUpdateAsObservable() const;

protected:
    BaseVelinController();

private:
    void Close();
};

class BaseVelinPernamentController : public BaseVelinController {
public:
    bool IsPernament() const final { return true; }
};

class BaseVelinInGameController : public BaseVelinController {
public:
    bool IsPernament() const final { return false; }
};

}  // namespace Fennic::Velin
