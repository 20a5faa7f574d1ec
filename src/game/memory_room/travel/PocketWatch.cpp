/*
 * Turns a trigger pull into a move between the story and the memory room, and separately fades the
 * watch in or out. `InvokeTransition` checks that a move may start, then picks a coroutine by the
 * current scene. Leaving the story asks the player first, while returning hides the watch for as
 * long as the move runs.
 */
#include "game/memory_room/travel/PocketWatch.h"

#include "foundation/core/IfThere.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/menus/DialogFacade.h"
#include "host/frame/Finally.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"
#include "host/streams/TimeStreams.h"
#include "host/tweens/Tween.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::MemoryRoom {

void PocketWatch::OnStarted() {
    if (m_sign) {
        Host::Watch([this] {
            return m_memoryRoomTransitioner->CheckIsPocketWatchUsable();
        }).Subscribe([this](bool isUsable) {
              SetActiveIfThere(m_sign, isUsable);
          }).AddTo(this);
    }
}

void PocketWatch::InvokeTransition() {
    // A second pull while the question is open would join the same dialog, and one yes would then
    // start two moves.
    if (m_isAsking || !m_memoryRoomTransitioner->CheckIsPocketWatchUsable()) {
        return;
    }
    if (m_memoryRoomSceneJudger->IsMemoryRoomScene()) {
        ReturnToStoryAsync().Forget();
    } else {
        LeaveStoryAsync().Forget();
    }
}

// The effect plays where the watch was used. The player may drop it to answer.
Host::Task<> PocketWatch::LeaveStoryAsync() {
    using namespace UI::Dialog;
    const glm::vec3 place = Place()->Position();
    if (const auto& dialogs = DialogFacade::Instance()) {
        m_isAsking = true;
        // Clears the flag at the end of this block, also after a no or an exception, so it is
        // already false when the move starts.
        const Host::Finally answered([this] { m_isAsking = false; });
        const auto answer = co_await dialogs->OpenAsync(DialogType::Dialog, 0, m_leaveQuestion, true, Lifetime());
        // `Cancel` counts as a no. It also comes when the dialog is busy with another text, so the
        // player stays where he is.
        if (answer != DialogResponseType::Yes) {
            co_return;
        }
    }
    co_await m_memoryRoomTransitioner->LoadMemoryRoomSceneAsync(place);
}

// The move's effect takes the watch's place. The watch comes back if the player stays after all.
Host::Task<> PocketWatch::ReturnToStoryAsync() {
    const Host::Task<bool> move = m_memoryRoomTransitioner->LoadCurrentSequenceAsync(Place()->Position());
    bool hasLeft = false;
    const Host::Finally reappear([&] {
        // An exception leaves `hasLeft` false, so the watch comes back then too, unless it is
        // being destroyed itself.
        if (!hasLeft && !Lifetime().IsCancelled()) {
            Self()->SetActive(true);
        }
    });
    // A move that has already ended, for example because it was refused, gives no reason to hide
    // the watch.
    if (!move.IsDone()) {
        Self()->SetActive(false);
    }
    hasLeft = co_await move;
}

void PocketWatch::UpdateWatchGrabbility(bool isEnable) {
    static const int DitherAlpha = Host::PropertyId("_DitherAlpha");
    // Without a renderer the call changes nothing, neither the grab layers nor what the hands
    // hold.
    if (!m_pocketWatchRenderer) {
        return;
    }
    if (!isEnable) {
        EmptyHands();
    }
    m_pocketWatchInteractable->SetInteractionLayers(isEnable ? m_defaultModeLayer : m_socketOnlyModeLayer);

    const Host::Ref<Host::Material> material = m_pocketWatchRenderer->OwnMaterial();
    const auto run = m_dithering.Start();
    // The start value comes from the material, so a fade-out that begins at an alpha of 0.4 runs
    // from 0.4 to 0, not from 1.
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
