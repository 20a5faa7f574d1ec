// Turns objects towards something, a little in each call or as a task:
//
//     co_await MoveHelper::LookToXZAsync(Self(), player - me, 180, token);         // the guide faces the player
//
// Speeds are degrees per second. Near the goal a turn slows down, and it is done within a small margin.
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

/// Turns by the angle from `baseDirection` to `direction`, but at most by `degree`, about an axis in the object's own
/// frame.
void LookToClamp(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction, float degree);

/// The same with a speed: at most by what this frame's time allows.
void LookToClampDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                          float degree);

/// The same in the horizontal plane. Directions straight up or down are ignored.
void LookToClampXZ(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction, float degree);
void LookToClampXZDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                            float degree);

/// One frame of a turn that slows down. True when the object faces `direction`.
bool LookToClampSlowDownableDeltaTime(Host::SceneObject& go, const glm::vec3& baseDirection, const glm::vec3& direction,
                                      const RotateParameterPack& pack);

/// Turns frame by frame until the object faces `direction`. Cancelled, it stays as it is.
Host::Task<> LookToAsync(Host::Ref<Host::SceneObject> go, glm::vec3 direction, float degree, Host::CancellationToken ct,
                         float slowdownDegree = 7.5f, float slowdowRate = 0.1f, float margin = 0.5f);

/// The same about the vertical alone.
Host::Task<> LookToXZAsync(Host::Ref<Host::SceneObject> go, glm::vec3 direction, float degree,
                           Host::CancellationToken ct, float slowdownDegree = 7.5f, float slowdowRate = 0.1f,
                           float margin = 0.5f);

}  // namespace Fennic::MoveHelper

namespace Fennic {

/// Turns one thing after the other towards a direction in a fixed time. Its owner calls `Update` once a frame, which
/// also holds the rotation that was reached.
class LookAtBlender {
public:
    void LookAtTarget(const Host::Ref<Host::Transform>& target, const glm::vec3& to, float time);
    void Update();

    /// The next `Update` shows the goal.
    void ForceComplete();

    /// Shows the goal at once.
    void ForceFinish();

    /// True when nothing is under way.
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
