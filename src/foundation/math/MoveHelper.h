// Turns objects towards a direction, step by step or as a task:
//
//     co_await MoveHelper::LookToXZAsync(Self(), player - me, 180, token);         // the guide faces the player
//
// Speeds are degrees per second. A turn slows down near its goal, and ends within a small margin of it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/objects/SceneObject.h"

#include <glm/gtc/quaternion.hpp>

namespace Fennic::MoveHelper {

struct RotateParameterPack {
    HOST_TYPE(RotateParameterPack, void, HOST_FIELD(Degree), HOST_FIELD(SlowDownDegree), HOST_FIELD(SlowDownRate),
              HOST_FIELD(Margin))

    float Degree = 60;
    float SlowDownDegree = 7.5f;  // below this angle it slows down; 0 for an even pace
    float SlowDownRate = 0.1f;    // the share of the speed that is left at the goal
    float Margin = 0.5f;
};

/// Turns the object by the angle from `baseDirection` to `direction`, but at most by `degree` degrees. The axis is in
/// the object's own space.
void LookToClamp(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction, float degree);

/// Does the same for one frame, with `degree` as the speed in degrees per second.
void LookToClampDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                          float degree);

/// Both turn in the horizontal plane for one frame, with `degree` as the speed in degrees per second. Directions
/// straight up or down are ignored.
void LookToClampXZ(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction, float degree);
void LookToClampXZDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                            float degree);

/// Turns the object for one frame, and slows down near the goal. Returns whether the object faces `direction`.
bool LookToClampSlowDownableDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                                      const RotateParameterPack& pack);

/// Turns the object frame by frame until it faces `direction`. If this is cancelled, the object stays as it is.
Host::Task<> LookToAsync(Host::Ref<Host::SceneObject> go, glm::vec3 direction, float degree, Host::CancellationToken ct,
                         float slowdownDegree = 7.5f, float slowdowRate = 0.1f, float margin = 0.5f);

/// Does the same, but turns the object only about the vertical axis.
Host::Task<> LookToXZAsync(Host::Ref<Host::SceneObject> go, glm::vec3 direction, float degree,
                           Host::CancellationToken ct, float slowdownDegree = 7.5f, float slowdowRate = 0.1f,
                           float margin = 0.5f);

}  // namespace Fennic::MoveHelper

namespace Fennic {

/// Turns one object at a time towards a direction, in a fixed time. Call `Update` once per frame. After the turn, it
/// keeps the object at the rotation that was reached.
class LookAtBlender {
public:
    void LookAtTarget(const Host::Ref<Host::Transform>& target, const glm::vec3& to, float time);
    void Update();

    /// Completes the turn with the next `Update`.
    void ForceComplete();

    /// Completes the turn at once.
    void ForceFinish();

    /// Whether no turn is in progress.
    bool Complete() const;

private:
    bool IsUnderWay() const { return m_lookAtTimerMax > 0 && m_targetTransform; }
    void Show();

    Host::Ref<Host::Transform> m_targetTransform;
    float m_lookAtTimer = 0;
    float m_lookAtTimerMax = 0;
    glm::quat m_lookAtDefaultQuarternion{1, 0, 0, 0};
    glm::quat m_lookAtTargetQuarternion{1, 0, 0, 0};
};

}  // namespace Fennic
