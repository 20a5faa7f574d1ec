// A zone that sends the companion ahead to a point for as long as the player stands in it:
//
//     "$components": [ {"$type": "Collider", "m_isTrigger": true, "m_size": [8, 3, 8]},
//                      {"$type": "LilyGuidance", "m_guidancePoint": "#gate", "m_callFacial": "DefaultSmile",
//                       "m_callMotion": "Call"} ]
//
// Event switch 280001 is on while he is inside. While the engine is busy the zone does not react; it notices the player
// afterwards. Disabling the zone counts as leaving it. Of zones that overlap, the one that he has entered first guides
// her until he leaves it.
#pragma once

#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/GuidanceMode.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"

#include <string>
#include <vector>

namespace Fennic::Solvane::Lily {

class LilyGuidance final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(LilyGuidance, Host::Component, HOST_FIELD(m_guidancePoint), HOST_FIELD(m_callFacial),
              HOST_FIELD(m_callMotion), HOST_FIELD(m_mode))

public:
    using Mode = GuidanceMode;

    static constexpr int k_AdvFlagID = Story::GuidanceEvtSwitch;

    /// The animation id under which her two clips are preloaded.
    static constexpr int k_CharaID = 1040;

    void OnInside(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

protected:
    void OnStarted() override;
    void OnDisabled() override { Leave(); }

private:
    void Setup();
    void Begin() const;
    void Leave();

    static inline std::vector<Host::Ref<LilyGuidance>> s_entered;  // the zones in which the player stands

    Host::Ref<Host::Transform> m_guidancePoint;
    std::string m_callFacial = "Default_F_001";  // her face and her pose once she has arrived and turned
    std::string m_callMotion = "Lily_m_001";
    Mode m_mode = Mode::CallPlayer;
};

}  // namespace Fennic::Solvane::Lily
