// Lets a sequence wait for one pat on a head. The interaction succeeds shortly after the hand has left again, or while
// it still pats if that is long enough, and fails when no pat begins in time. It stands still while a menu is open.
// BaseMountInteractionProp.h shows the commands.
//
//     {"$type": "NadenadeProp", "m_result": "#pat", "m_nadenade": "#pat", "m_timeOut": 0}
//
// Once it hangs below a `LilyEarBender`, the strokes of its `m_stroker` bend those ears. Round a head that has a
// trigger of its own, keep the prop's trigger off the layer "Prop": the mouse would stop there, and never reach the
// head.
#pragma once

#include "game/stealth_npc/companion/patting/BaseMountInteractionProp.h"

namespace Fennic::Solvane::Lily {

class StrokableObject;

namespace NadeNade {

class LilyEarBender;
class LilyNadenadeManager;

class NadenadeProp final : public Velin::BaseMountInteractionProp {
    HOST_TYPE(NadenadeProp, Velin::BaseMountInteractionProp, HOST_FIELD(m_timeOut), HOST_FIELD(m_result),
              HOST_FIELD(m_nadenade), HOST_FIELD(m_stroker), HOST_FIELD(m_finishTime), HOST_FIELD(m_longEnough),
              HOST_FIELD(m_eventOnPatted))

protected:
    void OnSpawnBegun() override;
    void OnEntityUpdate() override;

private:
    void OnStroking(float strokeLR) const;
    void Finish(bool isSuccess);

    float m_timeOut = 3;  // seconds until the first pat must begin; 0 or less waits for ever
    Host::Ref<Velin::EntityAddonInteractionResultIndex> m_result;
    Host::Ref<LilyNadenadeManager> m_nadenade;
    Host::Ref<StrokableObject> m_stroker;   // optional: a head that has its own needs no second one
    float m_finishTime = 0.5f;              // seconds without contact that end the pat
    float m_longEnough = 0;                 // seconds of patting that end it as well; 0 for no such end
    Host::AuthoredEvent<> m_eventOnPatted;  // at the beginning of the first pat, to show that it counts

    Host::Ref<LilyEarBender> m_earBender;
    bool m_isFinished = false;
    bool m_isPatted = false;
    float m_timeoutTimer = 0;
    float m_patTimer = 0;
    float m_finishTimer = 0;
};

}  // namespace NadeNade
}  // namespace Fennic::Solvane::Lily
