/*
 * Drives the steps with two parts that work together: coroutines that change from one step to the
 * next, and a frame update that watches the step while it plays. A change plays the old step's
 * end, then the new step's start, and only then sets `Playing`, the one phase in which hints and
 * the finish condition count. A condition that comes true leads back into `ChangeSequence` through
 * `FinishState`.
 */
#include "game/minigames/steps/StateSequence100100Manager.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/minigames/steps/PlayIfSetAsync.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::StateSequence {

void StateSequence100100Manager::StartSequence() {
    if (Self()->IsActiveInHierarchy()) {
        ExecuteSequences(Lifetime()).Forget();
    }
}

Host::Task<> StateSequence100100Manager::ExecuteSequences(Token token) {
    co_await PlayIfSetAsync(m_onInitialize, token);
    // A restart may arrive in the middle of a change. Without this wait, `ChangeSequence` would
    // return at once and the restart would be lost.
    co_await Velin::CommandUtility::WaitWhileAsync([this] { return m_isChanging; }, token);
    co_await ChangeSequence(&m_accept_1, token);
}

const StateSequenceElement* StateSequence100100Manager::GetNextState() const {
    if (m_currentSequence == &m_accept_1) {
        return &m_accept_2;
    }
    return m_currentSequence == &m_accept_2 ? &m_openSequence : nullptr;
}

Host::Task<> StateSequence100100Manager::ChangeSequence(Step next, Token token) {
    if (std::exchange(m_isChanging, true)) {
        co_return;
    }
    // Also clears the flag when a cancelled wait throws out of this coroutine. A flag left on
    // would block later changes.
    const Host::Finally released([this] { m_isChanging = false; });
    co_await Velin::CommandUtility::WaitWhileAsync([] { return Velin::VelinManager::Sequence()->IsNormalPlaying(); },
                                                   token);

    if (const Step ending = m_currentSequence) {
        DeActivateObjects(ending->DeactivateObjectsOnEnd);
        ActivateObjects(ending->ActiveObjectsOnEnd);
        m_currentElementState = ElementState::Finished;
        co_await PlayIfSetAsync(ending->OnEnd, token);
    }
    m_currentSequence = next;
    if (next) {
        m_currentElementState = ElementState::PreStart;
        DeActivateObjects(next->DeactivateObjects);
        ActivateObjects(next->ActiveObjects);
        co_await PlayIfSetAsync(next->OnStart, token);
    }
    // Counted from here, after `OnStart`, so that a hint's delay does not include the start
    // sequence.
    m_currentStateTime = 0;
    m_playTime = {};
    m_currentElementState = ElementState::Playing;
}

void StateSequence100100Manager::OnFrame() {
    const Step step = m_currentSequence;
    if (!step || m_currentElementState != ElementState::Playing) {
        return;
    }
    const float before = std::exchange(m_currentStateTime, m_currentStateTime + m_playTime.FrameTime());
    for (const auto& [delay, hint] : step->Hints) {
        // The range excludes its start and includes its end, so a hint plays once: with a delay of
        // 20, the frame from 19.99 to 20.01 plays it and the next, from 20.01, does not. A delay
        // of 0 never matches, since `before` starts at 0.
        if (hint && before < delay && delay <= m_currentStateTime) {
            hint->Play();
        }
    }
    if (!m_isChanging && step->UseFinishCondition && step->FinishCondition.CalculateConditions(nullptr)) {
        FinishState();
    }
}

void StateSequence100100Manager::Show(const StateSequenceElement::Objects& objects, bool isShown) {
    for (const auto& object : objects) {
        if (!object) {
            continue;
        }
        // An interactable object is switched on and off directly, without asking for an entity.
        const bool isWorldObject = static_cast<bool>(object->Get<InteractableObject::InteractableObject>());
        const auto entity = isWorldObject ? nullptr : Velin::ParamEntityTargetHelper::GetVelinEntity(object);
        if (!entity) {
            object->SetActive(isShown);
        } else if (isShown) {
            entity->Spawn();
        } else {
            entity->Despawn();
        }
    }
}

}  // namespace Fennic::Solvane::StateSequence
