// The hand of a player with a mouse. It moves the palm as a real hand would move, so controls need no separate support
// for the mouse. With a headset's controllers it does nothing.
//
// - `Push`: the palm hovers before the face. The left button pushes it in, and holds it there.
// - `Turn`: the right button holds, and the palm follows the laser round the axis.
// - `Carry`: the right button holds. The thing comes before the player, or goes to the socket at which he points. If he
//   points at none, it goes to the socket over which he sees it.
// - `Stay`: the right button holds, and the palm stays on the laser, as far out as it was.
// - `Rest`: the right button holds, and the palm stays on the thing wherever the laser goes.
//
// The palm jumps from target to target and touches nothing on the way. Without a target it rests low on the right and
// touches nothing at all; so it does while something has opened under the resting pointer, until he clicks. If he
// presses or grips in vain at a thing that is out of reach, or at a button while he holds something, a sign says so.
// `ReachSearch` finds the target, and an `IReachHint` on it chooses one of these kinds. The laser shows the target, and
// stays visible while the hand holds something.
#pragma once

#include "game/interaction/hands/ReachSearch.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Platform {
class LaserController;
}

namespace Fennic::Solvane::Interaction {

/// Goes on the right hand's tracker. The palm moves before all frame hooks; its own hooks, which come after the player
/// has walked and turned, only put it back to where it was in the world.
class LongArm final : public Host::Component {
    HOST_TYPE(LongArm, Host::Component, HOST_FIELD(m_palm), HOST_FIELD(m_reach), HOST_FIELD(m_layers),
              HOST_FIELD(m_tooFarSign), HOST_FIELD(m_handFullSign), HOST_ORDER(-8))

public:
    /// Whether the palm is before this button, or pushes it.
    bool IsAt(const Host::Interactable& button) const;

    /// The frame in which the pointer came to the thing that the palm is at, and -1 if the thing opened under the
    /// resting pointer. A player who is still clicking texts away there does not mean the thing.
    std::int64_t FrameOfArrival() const { return m_frameOfArrival; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override { KeepPalmInPlace(); }
    void OnLateFrame() override { KeepPalmInPlace(); }

private:
    /// The push of a button, from the hovering place to the button's depth and back.
    struct Stroke {
        enum class Phase { In, Down, Out };

        Phase phase = Phase::In;
        float travel = 0;  // metres from the hovering place
    };

    /// A place of the palm that does not move with the player.
    struct Anchor {
        Host::Ref<Host::Transform> frame;  // the transform that it moves with; empty for the world
        glm::vec3 offset{0};
    };

    /// What the hand is like for a tracked one. The places are below the tracker.
    struct OwnHand {
        glm::vec3 palm{0};
        glm::vec3 laser{0};
        float radius = 0;  // metres
    };

    /// A click that has pushed nothing yet.
    struct Click {
        Host::Ref<Host::Interactable> button;  // empty if there was none, or if it was switched off
        Host::Ray laser;
        float patience;  // the seconds for which it still waits for a button, while the hand is free
    };

    static bool IsNeeded();
    /// Takes the hand over. Its laser leaves the eye, so that the pointer stays in the middle of the view however near
    /// a thing is.
    void TakeHand();
    /// Gives the hand back to a player who has switched its controller on.
    void GiveBackHand();
    bool IsPaused() const;
    Platform::LaserController& Laser() const;
    Host::Ray LaserRay() const;

    /// Finds what he points at, and lets the laser show it.
    std::optional<ReachAim> FindAim() const;
    /// Finds the socket at which he points with the held thing, or else the one over which he sees it.
    std::optional<ReachAim> FindSocket(const Host::Ref<Host::Interactable>& held) const;

    /// Notes whether the player has moved the pointer to this thing, or the thing has opened under the resting pointer.
    /// `lastRay` is where he pointed in the frame before.
    void NoteArrival(const std::optional<ReachAim>& aim, const std::optional<Host::Ray>& lastRay);

    // ---- The signs. One shows from a vain click or grip on, until its reason is gone or he has read it ----

    void TellWhetherTooFar(const std::optional<ReachAim>& aim);
    void TellWhetherHandIsFull(const Host::Ref<Host::Interactable>& held);
    template <class IsTrue>
    void ShowSign(const Host::Ref<Host::SceneObject>& sign, bool isAsking, IsTrue isTrue);

    void Move();
    void StartAfresh();
    /// Puts the palm to its resting place. The clicks stay remembered.
    void Rest();
    void Point(const std::optional<ReachAim>& aim);

    /// Remembers where he clicks, if that can mean a button: one may still be pushed, or switched off for a moment.
    void NoteClick(const std::optional<ReachAim>& aim);
    /// Goes to the button that was clicked first and not pushed yet, wherever he points by now. False if there is none.
    bool GoToClicked();
    Host::Ref<Host::Interactable> FindButton(const Click& click) const;
    void Push();
    void AdvanceStroke(float fullTravel);
    void Hold(const Host::Ref<Host::Interactable>& held);
    void Carry(const Host::Ref<Host::Interactable>& held);
    void Turn(const Reach& reach);

    /// Records that the palm jumps to `goal`, unless it is there already. Empty stands for a place in front of the
    /// player.
    void GoTo(const Host::Ref<Host::Object>& goal);
    void PutPalm(const glm::vec3& position, const Host::Ref<Host::Transform>& frame = nullptr);
    void PutPalmBeforePlayer(const glm::vec3& place);
    void KeepPalmInPlace() const;
    void SetIsTouching(bool isTouching) const;
    /// Keeps the laser visible, also where it hits nothing.
    void SetIsLaserKept(bool isKept);

    Host::Ref<Host::Interactor> m_palm;         // directly below the tracker, with a sphere collider on its object
    float m_reach = 3;                          // metres; a held thing goes to any socket in sight
    Host::LayerMask m_layers{0};                // colliders on these are reached also without an interactable
    Host::Ref<Host::SceneObject> m_tooFarSign;  // both signs may be missing
    Host::Ref<Host::SceneObject> m_handFullSign;

    Host::Subscription m_moving;
    std::optional<OwnHand> m_ownHand;  // empty while a controller leads the hand
    Host::Ref<Host::Object> m_goal;
    std::optional<Anchor> m_anchor;
    std::int64_t m_arrivedAt = 0;  // the count of physics steps when the palm came to its goal or to a stroke's end

    Host::Ref<Host::Interactable> m_pointed;  // what he points at with an empty hand
    std::int64_t m_frameOfArrival = -1;
    bool m_isMeant = true;  // false for what has opened under the resting pointer, until he clicks or grips
    std::optional<Host::Ray> m_lastRay;  // where he pointed in the frame before, if he could touch things then

    Host::Ref<Host::Interactable> m_button;  // the button that is pointed at or pushed
    std::optional<Stroke> m_stroke;
    bool m_isClickWaiting = false;

    std::vector<Click> m_clicks;  // in their order

    float m_secondsOfSign = 0;  // since it was last asked for
    bool m_isLaserKept = false;

    Host::Ref<Host::Interactable> m_held;
    float m_holdDistance = 0;   // metres along the laser
    glm::vec3 m_heldMiddle{0};  // from the point by which it is held, along that point's axes
};

}  // namespace Fennic::Solvane::Interaction
