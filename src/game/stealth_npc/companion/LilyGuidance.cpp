/*
 * Shares one list of entered zones, in order of entry, whose front zone guides the companion.
 * Entering appends a zone, and it begins at once only if it is alone there. When the front zone is
 * left, its guidance ends and the next in the list begins. The arrival clips are preloaded once
 * the engine has been initialised, and released when the zone is destroyed.
 */
#include "game/stealth_npc/companion/LilyGuidance.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/state/VelinStateController.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

#include <algorithm>

namespace Fennic::Solvane::Lily {
namespace {

using namespace Velin;

bool BelongsToPlayer(const Host::Ref<Host::Collider>& collider) {
    if (!collider) {
        return false;
    }
    auto entity = ParamEntityTargetHelper::GetVelinEntity(collider->Self());
    // The entity may sit on the object of the body rather than on that of the collider, so the
    // body is asked when the collider yields none.
    if (const auto body = collider->AttachedBody(); body && !entity) {
        entity = ParamEntityTargetHelper::GetVelinEntity(body->Self());
    }
    return entity.As<EntityPlayer>() != nullptr;
}

}  // namespace

void LilyGuidance::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { Setup(); }).AddTo(this);
}

void LilyGuidance::Setup() {
    const auto clips = std::make_shared<PreloadSet>();
    const auto add = [&](MotionConst::MotionType type, const std::string& name) {
        const AnimationKey key{MotionConst::GetMotionOwnerID(k_CharaID, name), type, name};
        clips->AddPreloadAnimationKey({key, ReferenceFlag::Referenced | ReferenceFlag::LoadRequested});
    };
    add(MotionConst::MotionType::Facial, m_callFacial);
    add(MotionConst::MotionType::Motion, m_callMotion);
    WhenDestroyed([token = VelinManager::Preloads()->RegisterPreload(clips, this)] { token->Dispose(); });
}

void LilyGuidance::OnInside(const Host::Ref<Host::Collider>& other) {
    const auto& lily = FollowerLily::Instance();
    // The first check keeps a zone from being listed twice. A zone turned away by the others is
    // not listed, so a later call can still enter it.
    if (std::ranges::count(s_entered, this) > 0 || !BelongsToPlayer(other) || VelinManager::Busy()->IsAnyBusy() ||
        !lily || !lily->IsActiveAndEnabled()) {
        return;
    }
    s_entered.emplace_back(this);
    if (s_entered.size() == 1) {
        Begin();
    }
}

void LilyGuidance::Begin() const {
    if (const auto& lily = FollowerLily::Instance()) {
        lily->StartGuidance(m_guidancePoint, m_callFacial, m_callMotion, m_mode);
    }
    VelinManager::States()->EvtState().SetSwitch(k_AdvFlagID, true);
}

void LilyGuidance::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (BelongsToPlayer(other)) {
        Leave();
    }
}

void LilyGuidance::Leave() {
    // Read before the erase, which may change the front. With A and then B entered, leaving B only
    // shortens the list, while leaving A hands over to B.
    const bool wasGuiding = !s_entered.empty() && s_entered.front() == this;
    std::erase(s_entered, this);
    // Disabling leads here too, and the manager may be gone by then.
    if (!wasGuiding || !VelinManager::HasInstance() || !VelinManager::States()) {
        return;
    }
    if (const auto& lily = FollowerLily::Instance()) {
        lily->EndGuidance();
    }
    // The switch goes off only with the last zone, and so stays on through a handover.
    if (s_entered.empty()) {
        VelinManager::States()->EvtState().SetSwitch(k_AdvFlagID, false);
    } else {
        s_entered.front()->Begin();
    }
}

}  // namespace Fennic::Solvane::Lily
