/*
 * Tells registered objects on every frame whether they are in the player's gaze. `OnFrame` first
 * moves the manager to the head's pose, then passes each object the result of `CheckGaze`, which
 * tests angle, distance and obstacles. Registration hands out a token, and disposing of it ends
 * the registration. A single instance is kept, and its creation is announced to whoever subscribed
 * before it existed.
 */
#include "game/interaction/sight/GazeManager.h"

#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::Gaze {
namespace {

Host::Subject<Host::Ref<GazeManager>>& Announcements() {
    // Created on first use, so that subscribers can wait before any manager exists.
    static Host::Subject<Host::Ref<GazeManager>> announcements;
    return announcements;
}

class RegisterToken final : public IGazeRegisterToken {
public:
    RegisterToken(Host::Ref<IGazeManager> manager, Host::Ref<IGazeableObject> gazeable)
        : m_manager(std::move(manager)), m_gazeable(std::move(gazeable)) {}

    Host::Ref<IGazeManager> Manager() const override { return m_manager; }
    Host::Ref<IGazeableObject> Gazeable() const override { return m_gazeable; }
    bool IsDisposed() const override { return m_isDisposed; }

    void Dispose() override {
        // The exchange makes a second call do nothing, and the test of the manager lets a token
        // outlive it.
        if (!std::exchange(m_isDisposed, true) && m_manager) {
            m_manager->UnregisterObject(m_gazeable);
        }
    }

private:
    Host::Ref<IGazeManager> m_manager;
    Host::Ref<IGazeableObject> m_gazeable;
    bool m_isDisposed = false;
};

}  // namespace

Host::Observable<Host::Ref<GazeManager>> GazeManager::OnInitializedAsObservable() {
    // Either way the subscriber gets one manager: the existing one at once, or the next to be
    // announced.
    return s_instance ? Host::Observable<Host::Ref<GazeManager>>::Return(s_instance) : Announcements().Take(1);
}

void GazeManager::OnCreated() {
    if (s_instance) {
        // The duplicate is switched off before the throw, and `s_instance` still refers to the
        // first manager.
        Self()->SetActive(false);
        throw Host::InvalidOperationException("GazeManager is duplicated.");
    }
    // Set before publishing, so that a listener that subscribes again finds the instance.
    s_instance = this;
    Announcements().Publish(this);
}

std::unique_ptr<IGazeRegisterToken> GazeManager::RegisterObject(const Host::Ref<IGazeableObject>& obj) {
    // Entries must be unique: `UnregisterObject` erases every match, so disposing of one of two
    // tokens would end both registrations.
    if (IsRegistered(obj)) {
        throw Host::InvalidOperationException(fmt::format("Registeration is duplicated ({})", obj->ContextName()));
    }
    m_registeredGazeables.push_back(obj);
    return std::make_unique<RegisterToken>(Host::Ref<GazeManager>(this), obj);
}

void GazeManager::UnregisterObject(const Host::Ref<IGazeableObject>& obj) {
    std::erase(m_registeredGazeables, obj);
}

bool GazeManager::IsRegistered(const Host::Ref<IGazeableObject>& obj) const {
    return std::ranges::find(m_registeredGazeables, obj) != m_registeredGazeables.end();
}

void GazeManager::OnFrame() {
    // Done before the checks, because `CheckGaze` measures from this object's own place. Without a
    // hub the last pose stays in use.
    if (const auto& hub = Platform::VRPlatformManager::Instance()) {
        Place()->SetPose(hub->HeadObject()->Place()->GetPose());
    }
    // Handlers may register and unregister anything.
    for (const Host::Ref<IGazeableObject>& gazeable : Host::Scratch(m_registeredGazeables)) {
        // The loop runs over a copy, so an object that an earlier handler destroyed or
        // unregistered must be skipped here. One registered during the loop has its first update
        // on the next frame.
        if (gazeable && IsRegistered(gazeable)) {
            gazeable->OnGazeManagerUpdate(CheckGaze(*gazeable));
        }
    }
}

bool GazeManager::CheckGaze(const IGazeableObject& obj) const {
    constexpr float Rounding = 0.001f;  // degrees, so that the very edge of the cone is inside
    const glm::vec3 eye = Place()->Position();
    const glm::vec3 pivot = obj.GazePivot()->Position();
    // The angle is measured from the forward axis, so the full cone is twice `m_angleSight` wide.
    // With a setting of 30, a pivot at 30.0005 degrees passes and one at 30.002 does not.
    if (Host::Angle(Place()->Forward(), pivot - eye) > m_angleSight + Rounding ||
        glm::distance(eye, pivot) > m_lengthMaxSight) {
        return false;
    }
    // The physics query comes last, and is made only for objects within the cone and range that do
    // not ignore obstacles.
    return obj.IsIgnoreObstacles() ||
           !Host::Physics::IsBlocked(eye, pivot, {m_layerMaskObstacle, Host::Physics::Triggers::Ignore});
}

void GazeInstaller::InstallBindings() {
    Bind<IGazeManager>().ToInstance(m_gazeManager);
}

}  // namespace Fennic::Solvane::Gaze
