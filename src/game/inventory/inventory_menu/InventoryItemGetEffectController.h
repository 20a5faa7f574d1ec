// Shows that an item has been collected: a small box opens before the player's face, the thing flies into it from where
// he let it go, shrinks away, and the box closes. The inventory itself is not touched.
//
// The small box's chart leads from "Open" to "Open_End", from "Set" to "Set_End" and from "Close" to "Close_End".
#pragma once

#include "game/inventory/items/IInventoryMenu.h"
#include "host/tweens/Ease.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Inventory {

class InventoryItemGetEffectController final : public Host::Component, public IInventoryItemGetEffectController {
    HOST_TYPE(InventoryItemGetEffectController, Host::Component, HOST_FIELD(m_miniInventryParent),
              HOST_FIELD(m_miniInventryAnimator))

public:
    Host::Task<> AddToInventryEffectAsync(Host::Ref<Host::SceneObject> obj) override;
    Host::Ref<Host::SceneObject> TargetObject() const override { return m_targetObject; }
    void SetInitialPositionRotation(const glm::vec3& pos, const glm::quat& rot) override { m_nextStart = {pos, rot}; }

protected:
    void OnLateFrame() override;

private:
    Host::Task<> PlayOnAsync(Host::Ref<Host::SceneObject> obj, Host::Pose start, Host::CancellationToken token);
    Host::Task<> AnimateAsync(Host::CancellationToken token);

    /// Moves `rate` from 0 to 1.
    Host::Task<> RaiseAsync(float& rate, float seconds, Host::Ease ease, Host::CancellationToken token);

    /// Plays a state of the small box, and waits until that has led to its end state.
    Host::Task<> PlayStateAsync(std::string state, Host::CancellationToken token);

    void PlaceSmallBox() const;
    Host::ScaledPose PoseInSmallBox() const;

    Host::Ref<Host::SceneObject> m_miniInventryParent;  // the small box, authored inactive
    Host::Ref<Host::StateAnimator> m_miniInventryAnimator;

    Host::Pose m_nextStart;
    Host::Task<> m_lastEffect;  // completes when the newest effect is over, however it ends

    // The flight that is in progress.
    Host::Ref<Host::SceneObject> m_targetObject;
    Host::ScaledPose m_start;  // the world pose at the release, with the object's local scale
    float m_positionRate = 0;  // how far it has flown, from 0 to 1, eased
    float m_scaleRate = 0;     // how far it has shrunk, from 0 to 1, eased
    bool m_positionMoveMode = false;
};

}  // namespace Fennic::Solvane::Inventory
