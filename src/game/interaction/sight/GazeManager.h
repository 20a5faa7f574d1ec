// Tells things whether the player looks at them. One manager serves all scenes that are loaded; it follows his head and
// tests each `GazeableObject` in every frame:
//
//     { "$type": "GazeManager", "m_layerMaskObstacle": ["Environment"], "m_angleSight": 10 }
//     { "$type": "GazeableObject", "m_eventOnGazeStart": [ { "to": "#eye", "call": "SetActive", "with": true } ] }
//
// The manager moves its own object, so it needs one to itself.
#pragma once

#include "host/injection/Installer.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Layers.h"
#include "host/objects/Transform.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Gaze {

class IGazeManager;

class IGazeableObject {
public:
    virtual ~IGazeableObject() = default;

    virtual Host::Ref<Host::Transform> MyTransform() const = 0;

    /// The point that has to be in sight.
    virtual Host::Ref<Host::Transform> GazePivot() const = 0;

    virtual Host::AuthoredEvent<>& EventOnGazeStart() = 0;
    virtual Host::AuthoredEvent<>& EventOnGazeEnd() = 0;
    virtual bool IsGazed() const = 0;

    /// Whether it counts as looked at through walls.
    virtual bool IsIgnoreObstacles() const = 0;
    virtual void SetIsIgnoreObstacles(bool isIgnoring) = 0;

    /// The name that messages use for the object.
    virtual const std::string& ContextName() const = 0;

    /// The result of this frame's test.
    virtual void OnGazeManagerUpdate(bool isGazed) = 0;
};

class IGazeRegisterToken {
public:
    virtual ~IGazeRegisterToken() = default;

    virtual Host::Ref<IGazeManager> Manager() const = 0;
    virtual Host::Ref<IGazeableObject> Gazeable() const = 0;
    virtual bool IsDisposed() const = 0;

    /// Ends the registration. Later calls do nothing.
    virtual void Dispose() = 0;
};

class IGazeManager {
public:
    virtual ~IGazeManager() = default;

    /// Throws `InvalidOperationException` for an object that is registered already.
    virtual std::unique_ptr<IGazeRegisterToken> RegisterObject(const Host::Ref<IGazeableObject>& obj) = 0;

    /// Does nothing for an object that is not registered. Event handlers may call both functions.
    virtual void UnregisterObject(const Host::Ref<IGazeableObject>& obj) = 0;
};

class GazeManager final : public Host::Component, public IGazeManager {
    HOST_TYPE(GazeManager, Host::Component, HOST_FIELD(m_layerMaskObstacle), HOST_FIELD(m_angleSight),
              HOST_FIELD(m_lengthMaxSight))

public:
    /// The current manager; empty while there is none. A second manager switches its object off and fails.
    static const Host::Ref<GazeManager>& Instance() { return s_instance; }

    /// Emits one manager and completes: the current one immediately, or else the next one that is created.
    static Host::Observable<Host::Ref<GazeManager>> OnInitializedAsObservable();

    std::unique_ptr<IGazeRegisterToken> RegisterObject(const Host::Ref<IGazeableObject>& obj) override;
    void UnregisterObject(const Host::Ref<IGazeableObject>& obj) override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    bool IsRegistered(const Host::Ref<IGazeableObject>& obj) const;
    bool CheckGaze(const IGazeableObject& obj) const;

    static inline Host::Ref<GazeManager> s_instance;

    Host::LayerMask m_layerMaskObstacle{0};  // solid colliders on these layers hide a thing, even its own
    float m_angleSight = 30;                 // degrees from the middle of the view
    float m_lengthMaxSight = 200;            // metres

    std::vector<Host::Ref<IGazeableObject>> m_registeredGazeables;
};

/// Offers the scene's manager as `IGazeManager`.
class GazeInstaller final : public Host::InstallerComponent {
    HOST_TYPE(GazeInstaller, Host::InstallerComponent, HOST_FIELD(m_gazeManager))

protected:
    void InstallBindings() override;

private:
    Host::Ref<GazeManager> m_gazeManager;
};

}  // namespace Fennic::Solvane::Gaze
