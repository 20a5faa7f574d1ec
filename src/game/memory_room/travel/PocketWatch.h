// The watch that takes the player from the story into the memory room, and back again. Copy the template
// "MemoryRoom/Watch" to make one. Its interactable calls the watch when the hand that holds it pulls the trigger:
//
//     "m_activated": [ { "to": "#watch", "call": "InvokeTransition" } ]
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/interaction/InteractionLayers.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

namespace Host {
class Interactable;
class InteractionManager;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomSceneJudger;
class IMemoryRoomTransitioner;

class IPocketWatch {
public:
    virtual ~IPocketWatch() = default;

    /// Starts the move into the room or, if the player is in a room, back into the story. Asks him before it takes him
    /// out of a chapter, which begins anew when he returns. Does nothing while no move may start.
    virtual void InvokeTransition() = 0;
};

class PocketWatch final : public Host::Component, public IPocketWatch {
    HOST_TYPE(PocketWatch, Host::Component, HOST_INJECT(m_memoryRoomTransitioner), HOST_INJECT(m_memoryRoomSceneJudger),
              HOST_FIELD(m_pocketWatchRenderer), HOST_FIELD(m_pocketWatchInteractable),
              HOST_FIELD(m_socketOnlyModeLayer), HOST_FIELD(m_defaultModeLayer), HOST_FIELD(m_ditherDuration),
              HOST_FIELD(m_xrInteractionManager), HOST_FIELD(m_sign), HOST_FIELD(m_leaveQuestion),
              HOST_OPERATION(InvokeTransition), HOST_OPERATION(UpdateWatchGrabbility))

public:
    void InvokeTransition() override;

    /// With true, fades the watch in and lets the hands grab it. With false, fades it out and makes both hands release
    /// what they hold; only sockets can hold the watch then.
    void UpdateWatchGrabbility(bool isEnable);

protected:
    void OnStarted() override;

private:
    Host::Task<> LeaveStoryAsync();
    Host::Task<> ReturnToStoryAsync();
    void EmptyHands() const;

    Host::Ref<IMemoryRoomTransitioner> m_memoryRoomTransitioner;
    Host::Ref<IMemoryRoomSceneJudger> m_memoryRoomSceneJudger;

    Host::Ref<Host::Visual> m_pocketWatchRenderer;  // its material's "_DitherAlpha" is faded
    Host::Ref<Host::Interactable> m_pocketWatchInteractable;
    Host::InteractionLayers m_socketOnlyModeLayer{"Socket"};
    Host::InteractionLayers m_defaultModeLayer{"Default"};
    float m_ditherDuration = 0.5f;                               // seconds
    Host::Ref<Host::InteractionManager> m_xrInteractionManager;  // if empty, the manager of `m_pocketWatchInteractable`
    Host::Ref<Host::SceneObject> m_sign;  // shown only while the watch would take the player away; may be empty
    Host::TextRef m_leaveQuestion;
    Host::RunSlot m_dithering;
    bool m_isAsking = false;
};

}  // namespace Fennic::Solvane::MemoryRoom
