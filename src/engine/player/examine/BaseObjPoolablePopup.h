// The base of pooled popups that stand in the scene, face the player, and open and close with a tween.
//
// A popup turns its forward axis to the player's head, so whatever is to be read in it is authored turned by 180
// degrees. It begins closed, and closes at once when it returns to its pool.
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "host/objects/Ref.h"
#include "host/tweens/Sequence.h"

#include <glm/vec3.hpp>

#include <optional>

namespace Fennic::Velin {

class BaseObjPoolablePopup : public PoolableComponent {
    HOST_TYPE(BaseObjPoolablePopup, PoolableComponent)

public:
    Host::Transform* MyTransform() const { return Place(); }

    /// Whether it is open, or on its way there.
    bool IsOpen() const { return _isOpenFlag; }

    /// Opens or closes it without a tween.
    void SetVisible(bool flag);

    /// Both go on from where the last tween stands, and do nothing when the popup is already on that way.
    void StartTweenOpen();
    void StartTweenClose();

    /// Stops the tween where it stands.
    void StopTween() { _sequence.Kill(); }

    /// Moves the popup to a point in the target's own space.
    void UpdatePositionByTransform(const Host::Ref<Host::Transform>& target, const glm::vec3& offsetLocal = {});

    /// Where the player's head is; none while there is no platform.
    static std::optional<glm::vec3> HeadPosition();

protected:
    BaseObjPoolablePopup() = default;

    /// Called once, when the popup is made.
    virtual void OnPopupAwake() = 0;

    /// Shows or hides what is to be seen.
    virtual void OnSetVisible(bool flag) = 0;

    /// Return new sequences that do not play yet.
    virtual Host::Sequence GetTweenSequenceOpen() = 0;
    virtual Host::Sequence GetTweenSequenceClose() = 0;

    void OnCreated() final;
    void OnFrame() override;

private:
    void Play(Host::Sequence sequence);

    bool _isOpenFlag = false;
    Host::Tween _sequence;
};

}  // namespace Fennic::Velin
