// The companion's usual state: she walks after her target, stands when she is near it, and says an idle line now and
// then. While that target is the player and no sequence plays, his gaze or his hand makes her ask for a pat. She
// takes no notice of his gaze while he is in a menu, a talk or a sub quest.
#pragma once

#include "game/stealth_npc/companion/LilyStateBase.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Solvane::Lily {

class FollowUpMover;
class IdleTalk;

class FollowState final : public LilyStateBase {
public:
    struct Setting {
        HOST_TYPE(Setting, void, HOST_FIELD(facial), HOST_FIELD(idleMotion), HOST_FIELD(moveMotion),
                  HOST_FIELD(tooFarDistance))

        std::string facial = "Default_F_001";
        std::string idleMotion = "Lily_m_001";
        std::string moveMotion = "Lily_m_200";
        float tooFarDistance = 100;  // metres from the player at which she is put back beside him
    };

    /// Enters the state after a request for a pat that could not play.
    struct PatGivenUp final : StateInParameterBase {};

    FollowState(FollowerLily& lily, FollowUpMover& mover, Setting setting, IdleTalk& idleTalk)
        : LilyStateBase(lily), m_mover(mover), m_setting(std::move(setting)), m_idleTalk(idleTalk) {}

    void In(const StateInParameterBase* parameter) override;
    void Update() override;
    void OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& teleportTarget) override;
    void OnFinishSequence() override { m_forceUpdateAnimation = true; }

private:
    bool IsFreeWithPlayer() const;
    bool WantsPat() const;
    void UpdateMotion();

    FollowUpMover& m_mover;
    Setting m_setting;
    IdleTalk& m_idleTalk;
    bool m_isMoving = false;              // whether her current body clip is the walking one
    bool m_isPatGivenUp = false;          // until the gaze or the hand has gone
    bool m_forceUpdateAnimation = false;  // plays the clip again, since a sequence may have changed it
};

}  // namespace Fennic::Solvane::Lily
