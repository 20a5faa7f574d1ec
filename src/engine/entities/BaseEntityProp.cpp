/*
 * Spawns a prop at its creation and after each reset if its flag says so, holds its animator
 * through `AnimatorPause`, and then lets derived props do their own start in `OnEntityPropAwake`.
 */
#include "engine/entities/BaseEntityProp.h"

#include "engine/characters/graph/AnimatorPause.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Errors.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin {

void BaseEntityProp::OnEntityAwake() {
    ApplySpawnOnStart();
    // Subscribed this late, the prop comes back after the general reset has despawned it.
    OnLaterInitializeAsObservable()
        .Subscribe([this] { OnResetAsObservable().Subscribe([this] { ApplySpawnOnStart(); }).AddTo(this); })
        .AddTo(this);
    // The search includes inactive objects, as the animator may sit on one.
    if (const auto animator = Self()->GetBelow<Host::StateAnimator>(Host::Inactive::Include)) {
        AnimatorPause::Hold(animator).AddTo(this);
    }
    OnEntityPropAwake();
}

void BaseEntityProp::ApplySpawnOnStart() {
    if (m_spawnOnStart) {
        SetIsShowRequested(true);
        Spawn();
    }
}

Host::Ref<Host::Transform> BaseEntityProp::InternalGetPivotTransform(int index) const {
    if (index < 0) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    // With two pivots, index 2 is past the end and gives the prop's own transform.
    return index < std::ssize(m_customPivots) ? OrOwnTransform(m_customPivots[index]) : Place();
}

}  // namespace Fennic::Velin
