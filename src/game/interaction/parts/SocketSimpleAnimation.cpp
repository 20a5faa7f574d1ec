/*
 * Answers a socket's select event with one chain of steps: the socket is closed, the target slides
 * if that is enabled, and the sequence starts last. `m_isRunning` turns away events during a run,
 * and the run slot supplies the token that stops the slide. Disabling cancels the run and clears
 * the flag, so a later selection can start afresh.
 */
#include "game/interaction/parts/SocketSimpleAnimation.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "foundation/core/Required.h"
#include "host/base/Math.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/physics/Collider.h"
#include "host/tweens/TransformTweens.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Interaction {

void SocketSimpleAnimation::OnCreated() {
    Required(*this, m_Collider);
    // Only the slide uses the target, so it may be empty when nothing moves.
    if (m_IsMoveOnEntered) {
        Required(*this, m_Target);
    }
    Required(*this, m_Interactor).SelectEntered().Add([this] { OnSelectEntered(); }).AddTo(this);
}

void SocketSimpleAnimation::OnDisabled() {
    m_routine.Cancel();
    m_isRunning = false;
}

void SocketSimpleAnimation::OnSelectEntered() {
    if (!m_isRunning) {
        PlaceAsync().Forget();
    }
}

Host::Task<> SocketSimpleAnimation::PlaceAsync() {
    const auto run = m_routine.Start(Lifetime());
    m_isRunning = true;
    // Only the newest run clears the flag. A cancelled run that unwinds after a new one has begun
    // leaves it set for its successor.
    const Host::Finally end([&] { m_isRunning = m_isRunning && !run.IsNewest(); });

    CloseSocket();
    if (m_IsMoveOnEntered) {
        co_await SlideAsync(run.Token());
    }
    if (m_Sequence) {
        m_Sequence->Play();
    }
}

void SocketSimpleAnimation::CloseSocket() const {
    m_Collider->SetEnabled(false);
    if (m_Timer) {
        m_Timer->CancelTimer();
    }
    if (m_SEOnEntered) {
        m_SEOnEntered->PlaySound();
    }
    for (const Host::Ref<Host::SceneObject>& object : m_DisableOnEntered) {
        if (object) {
            object->SetActive(false);
        }
    }
}

Host::Task<> SocketSimpleAnimation::SlideAsync(Host::CancellationToken token) {
    if (!Host::NearlyEqual(m_MoveDelay, 0)) {
        co_await Host::Delay(m_MoveDelay, token);
    }
    if (m_SEMoveBegin) {
        m_SEMoveBegin->PlaySound();
    }
    // Taken after the delay, from where the target is by then. The offset is relative: a target at
    // z = 0.01 with an offset of 0.04 ends at 0.05, and a second run would end at 0.09.
    const glm::vec3 end = m_Target->LocalPosition() + m_LocalOffset;
    if (Host::NearlyEqual(m_MoveDuration, 0)) {
        m_Target->SetLocalPosition(end);
        co_return;
    }
    // Cancelling throws out of the wait, which also keeps `PlaceAsync` from going on to the
    // sequence.
    co_await Host::TweenLocalPosition(m_Target, end, m_MoveDuration)
        .Ease(Host::Ease::Linear)
        .Async(token, Host::OnCancel::StopAndThrow);
}

}  // namespace Fennic::Solvane::Interaction
