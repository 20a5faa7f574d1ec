// The base of pooled popups in the scene. They face the player, and open and close with a tween.
//
// A popup turns its forward axis to the player's head, so author its texts and images rotated by 180 degrees. It starts
// closed, and closes at once when it returns to its pool.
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

    /// Whether the popup is open or opening.
    bool IsOpen() const { return _isOpenFlag; }

    /// Opens or closes the popup without a tween.
    void SetVisible(bool flag);

    /// Open or close the popup with a tween, from its current state. They do nothing if it is already opening or
    /// closing.
    void StartTweenOpen();
    void StartTweenClose();

    /// Stops the tween at its current state.
    void StopTween() { _sequence.Kill(); }

    /// Moves the popup to a point in the target's own space.
    void UpdatePositionByTransform(const Host::Ref<Host::Transform>& target, const glm::vec3& offsetLocal = {});

    /// Returns the position of the player's head. Empty without a platform.
    static std::optional<glm::vec3> HeadPosition();

protected:
    BaseObjPoolablePopup() = default;

    /// Called once, when the popup is created.
    virtual void OnPopupAwake() = 0;

    /// Shows or hides the content at once.
    virtual void OnSetVisible(bool flag) = 0;

    /// Return a new tween sequence that is not playing yet.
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
