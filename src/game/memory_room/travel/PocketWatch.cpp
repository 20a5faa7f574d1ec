#include "game/memory_room/travel/PocketWatch.h"

#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "host/frame/Finally.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"
#include "host/tweens/Tween.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::MemoryRoom {

void PocketWatch::InvokeTransition() {
    if (!m_memoryRoomTransitioner->CheckIsTransitionPermitted()) {
        return;
    }
    if (m_memoryRoomSceneJudger->IsMemoryRoomScene()) {
        ReturnToStoryAsync().Forget();
    } else {
        m_memoryRoomTransitioner->LoadMemoryRoomSceneAsync(Place()->Position()).Forget();
    }
}

// The move's effect takes the watch's place. The watch comes back if the player stays after all.
Host::Task<> PocketWatch::ReturnToStoryAsync() {
    const Host::Task<bool> move = m_memoryRoomTransitioner->LoadCurrentSequenceAsync(Place()->Position());
    bool hasLeft = false;
    const Host::Finally reappear([&] {
        if (!hasLeft && !Lifetime().IsCancelled()) {
            Self()->SetActive(true);
        }
    });
    if (!move.IsDone()) {
        Self()->SetActive(false);
    }
    hasLeft = co_await move;
}

void PocketWatch::UpdateWatchGrabbility(bool isEnable) {
    static const int DitherAlpha = Host::PropertyId("_DitherAlpha");
    if (!m_pocketWatchRenderer) {
        return;
    }
    if (!isEnable) {
        EmptyHands();
    }
    m_pocketWatchInteractable->SetInteractionLayers(isEnable ? m_defaultModeLayer : m_socketOnlyModeLayer);

    const Host::Ref<Host::Material> material = m_pocketWatchRenderer->OwnMaterial();
    const auto run = m_dithering.Start();
    Host::Tween::To([material] { return material->GetFloat(DitherAlpha); },
                    [material](float alpha) { material->SetFloat(DitherAlpha, alpha); }, isEnable ? 1 : 0,
                    m_ditherDuration)
        .LinkTo(Self())
        .Async(run.Token())
        .Forget();
}

void PocketWatch::EmptyHands() const {
    const auto manager = m_xrInteractionManager ? m_xrInteractionManager : m_pocketWatchInteractable->Manager();
    const auto& platform = Platform::VRPlatformManager::Instance();
    manager->CancelSelection(platform->LeftHandGrabInteractor());
    manager->CancelSelection(platform->RightHandGrabInteractor());
}

}  // namespace Fennic::Solvane::MemoryRoom
