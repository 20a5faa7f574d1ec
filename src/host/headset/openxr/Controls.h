// The two controllers, as actions of the OpenXR runtime. The table at the head of Controls.cpp lists which input of
// each kind of controller triggers each action.
#pragma once

#include "host/headset/HeadsetDevice.h"
#include "host/headset/openxr/OpenXr.h"

#include <array>

namespace Host::OpenXr {

class Instance;
class Session;

class Controls {
public:
    enum Action {
        Trigger,
        TriggerTouch,
        Grip,
        GripForce,
        Primary,
        PrimaryTouch,
        Secondary,
        SecondaryTouch,
        Menu,
        Stick,
        StickClick,
        StickTouch,
        GripPose,
        AimPose,
        Haptic,
        ActionCount,
    };

    Controls(const Instance& instance, const Session& session);

    /// Reads the inputs of this frame. While the game does not have the focus, nothing is held or tracked.
    void Sync();

    /// Returns one controller's state. Its pose has the position of the grip and the direction in which it aims.
    HeadsetDevice::Controller Read(Hand hand);

    /// Returns the kind of the controllers that are switched on; nothing if there are none.
    std::optional<ControllerKind> Kind() const;

    /// Does nothing if the runtime refuses it, which is logged once.
    void Vibrate(const HeadsetDevice::Vibration& vibration, double seconds);

    /// Restarts vibrations without an end. The runtime stops them when the game loses the focus.
    void ResumeVibrations();

private:
    struct Side {
        XrPath path = XR_NULL_PATH;
        OwnedSpace grip;
        OwnedSpace aim;
        std::optional<HeadsetDevice::Vibration> endlessVibration;
        bool isGripping = false;
    };

    void CreateActions(const Instance& instance);
    void SuggestBindings(const Instance& instance);
    OwnedSpace CreateSpace(Action action, XrPath hand) const;
    const Side& SideOf(Hand hand) const { return m_sides[hand == Hand::Right ? 1 : 0]; }
    Side& SideOf(Hand hand) { return m_sides[hand == Hand::Right ? 1 : 0]; }

    template <class State, class Get>
    State StateOf(Action action, Hand hand, XrStructureType type, Get get) const;
    XrActionStateFloat ValueOf(Action action, Hand hand) const;
    bool IsOn(Action action, Hand hand) const;
    float ReadGrip(Hand hand);

    const Session& m_session;
    Owned<XrActionSet, xrDestroyActionSet> m_set;  // owns the actions
    std::array<XrAction, ActionCount> m_actions{};
    std::array<Side, 2> m_sides;
    bool m_isRefusalLogged = false;
    std::vector<XrPath> m_profiles;  // in the order of `ControllerKind`
};

}  // namespace Host::OpenXr
