// What the hub's controllers have in common: they start and close with the engine.
//
//     class StorylineController final : public BaseVelinInGameController {
//     public:
//         void OnVelinStart() override { ... }        // the save files are loaded
//         void OnVelinClose() override { ... }
//     };
//
// The hub makes them long before they start. Others may subscribe to their streams at once.
#pragma once

#include "host/objects/Object.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin {

class BaseVelinController : public Host::Object {
public:
    /// Does it start again once it was closed?
    virtual bool IsPernament() const { return false; }

    virtual void OnVelinStart() = 0;
    virtual void OnVelinClose() = 0;

    /// One item in each frame, for as long as the engine runs.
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
