/*
 * Shows and hides the item panel. `CycleItemInfoVisualizer` picks a panel by the scene and passes
 * calls on to it; the animated panel sets its texts, switches its animator and has itself scaled
 * once per showing. Its lock on the next button outlasts the hiding, and ends in `OnLateFrame` or
 * `OnDisabled`.
 */
#include "game/inventory/item_info/ItemInfoVisualizers.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "game/inventory/item_info/IItemInfo.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/Transform.h"
#include "host/services/TextBinder.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::ItemInfo::UI {
namespace {

void LockNextButton(bool isLocked) {
    if (Velin::VelinManager::HasInstance() && Velin::VelinManager::Sequence()) {
        Velin::VelinManager::Sequence()->SetIsNextButtonLocked(isLocked);
    }
}

}  // namespace

void DistanceScaler::Setup() {
    // A second call after a scaling would take the scaled size as the original.
    m_originalScale = m_scaleTarget->LocalScale();
    if (!m_distanceTarget) {
        m_distanceTarget = Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    }
}

void DistanceScaler::SetScaleByDistance() {
    const glm::vec3 way = m_scaleTarget->Position() - m_distanceTarget->Position();
    // Uses squared distances, and adds to the scale instead of multiplying it. With a default of
    // 0.25 and a rate of 2, a panel 1 metre away grows by (1 - 0.25) * 2 = 1.5 on each axis before
    // the clamp. Nearer than the default, the growth is negative.
    const float growth = (glm::dot(way, way) - m_defaultDistanceSq) * m_scaleRate;
    m_scaleTarget->SetLocalScale(glm::clamp(m_originalScale + growth, m_minScale, m_maxScale));
}

// ---- The animated panel ----

void AnimatorItemInfoVisualizer::Visualize(const IItemInfo& info) {
    m_localizedTextTitleEvent->SetReference(info.Title());
    m_localizedTextDescriptionEvent->SetReference(info.Description());
    m_animator->Set(m_parameter, true);
    m_scaler->SetScaleByDistance();
    PlayMenuCue(m_seOpen);
    m_isOpened = true;
    m_unlockCount = UNLOCK_INPUT_FRAME_COUNT;
    LockNextButton(true);
}

void AnimatorItemInfoVisualizer::Hide() {
    // Repeated calls do nothing, so the closing sound plays once. The lock is left to the late
    // frames.
    if (std::exchange(m_isOpened, false)) {
        m_animator->Set(m_parameter, false);
        PlayMenuCue(m_seClose);
    }
}

void AnimatorItemInfoVisualizer::OnLateFrame() {
    // The count stands still while the panel is open. After the hiding it goes from 2 to 1 to 0,
    // and the second late frame unlocks. A new showing before that sets it back to 2.
    if (!m_isOpened && m_unlockCount > 0 && --m_unlockCount == 0) {
        LockNextButton(false);
    }
}

void AnimatorItemInfoVisualizer::OnDisabled() {
    // Ends a lock that is still on at once, without waiting for the count.
    if (std::exchange(m_unlockCount, 0) > 0) {
        LockNextButton(false);
    }
}

// ---- The choice of a panel ----

void CycleItemInfoVisualizer::Visualize(const IItemInfo& info) {
    // Has to come before the choice: once `m_currentVisualizer` changes, the panel shown before
    // could no longer be reached from `Hide`.
    Hide();
    const bool isInMemoryRoom = m_memoryRoomSceneJudger && m_memoryRoomSceneJudger->IsMemoryRoomScene();
    m_currentVisualizer = isInMemoryRoom ? m_memoryRoomVisualizer : m_normalAreaVisualizer;
    m_currentVisualizer->Visualize(info);
}

void CycleItemInfoVisualizer::Hide() {
    if (m_currentVisualizer) {
        m_currentVisualizer->Hide();
    }
}

}  // namespace Fennic::Solvane::ItemInfo::UI
