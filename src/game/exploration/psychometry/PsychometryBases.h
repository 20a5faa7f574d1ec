// Psychometry lets the player read the memory of an object: he grabs it and holds the trigger until its indicator is
// full. This header has the roles in that, each as an interface and as the base class by which content refers to it:
//
// | role      | sits                                     | made by                                            |
// |-----------|------------------------------------------|----------------------------------------------------|
// | hand      | on the object of a hand's interactor     | `PsychometryHand`, or a proxy                      |
// | object    | on the object of a thing's interactable  | `PsychometryObject`, or a proxy                    |
// | indicator | anywhere; the object names it            | `PsychometryIndicator`                             |
// | detector  | anywhere; it names what it watches       | the two hover detectors of PsychometryDetectors.h  |
//
// `PsychometryPlayer` controls the reading, and PsychometryEffects.h shows how close hands and objects are.
#pragma once

#include "game/exploration/psychometry/IPsychometryObject.h"
#include "host/base/Errors.h"
#include "host/objects/Component.h"

#include <vector>

namespace Fennic::Solvane::Psychometry {

class PsychometryException : public Host::Exception {
public:
    using Exception::Exception;
};

/// A hand that can read objects.
class IPsychometryHand : public IMovable {};

/// The progress of reading one object.
class IPsychometryIndicator {
public:
    virtual ~IPsychometryIndicator() = default;

    /// Let the progress rise or fall from its current value. Both do nothing once it is completed.
    virtual void Play() = 0;
    virtual void Cancel() = 0;

    /// The progress, from 0 to 1.
    virtual float ProgressRate() const = 0;

    /// A completed object cannot be read again until its completion is reset.
    virtual bool IsCompleted() const = 0;
    virtual void ResetCompletion() = 0;
};

template <class T>
class IPsychometryHoverDetector {
public:
    virtual ~IPsychometryHoverDetector() = default;

    /// The hovering hands or objects, in the order in which they came. If one is destroyed, its reference stays in the
    /// list, empty, until the detector's next frame.
    virtual const std::vector<Host::Ref<T>>& Hovers() const = 0;
};

class PsychometryHandBase : public Host::Component, public IPsychometryHand {
    HOST_TYPE(PsychometryHandBase, Host::Component)
};

class PsychometryObjectBase : public Host::Component, public IPsychometryObject {
    HOST_TYPE(PsychometryObjectBase, Host::Component, HOST_OPERATION(Run))

public:
    void Run() override = 0;
};

class PsychometryIndicatorBase : public Host::Component, public IPsychometryIndicator {
    HOST_TYPE(PsychometryIndicatorBase, Host::Component, HOST_OPERATION(Play), HOST_OPERATION(Cancel),
              HOST_OPERATION(ResetCompletion))

public:
    void Play() override = 0;
    void Cancel() override = 0;
    void ResetCompletion() override = 0;
};

class PsychometryHandHoverDetectorBase : public Host::Component, public IPsychometryHoverDetector<IPsychometryHand> {
    HOST_TYPE(PsychometryHandHoverDetectorBase, Host::Component)
};

class PsychometryObjectHoverDetectorBase : public Host::Component,
                                           public IPsychometryHoverDetector<IPsychometryObject> {
    HOST_TYPE(PsychometryObjectHoverDetectorBase, Host::Component)
};

}  // namespace Fennic::Solvane::Psychometry
