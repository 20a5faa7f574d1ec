/*
 * Lays the days out on a circle, turns them with the rudder and reports the one that enters the
 * selection zone. `Spawn` places the nodes and sets rudder and pivot to the current day; after
 * that, rudder events run through `SetRotation` and `SettleRudder`, and hover events through
 * `OnHoverEntered`. The rudder's angle and the pivot's turn are tied together by `m_slip`, which
 * has to be updated whenever the pivot moves without the rudder.
 */
#include "game/memory_room/carousel/DezuzadDailyCarousel.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "game/interaction/controls/HoverOnlyInteractor.h"
#include "game/memory_room/carousel/CurrentDayVisualizer.h"
#include "game/memory_room/carousel/DezuzadDailyNode.h"
#include "game/memory_room/carousel/RudderInteractable.h"
#include "host/base/Math.h"
#include "host/streams/TimeStreams.h"
#include "host/tweens/TransformTweens.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

#include <algorithm>

namespace Fennic::Solvane::MemoryRoom {

using Velin::VelinManager;

void DezuzadDailyCarousel::OnStarted() {
    // `Spawn` copies the anchor's local pose to nodes below the pool. Under another parent, that
    // pose would refer to a different frame and the days would stand in the wrong place.
    if (m_nodeAnchorBase->Parent() != m_dailyPool->Place()) {
        throw Host::InvalidOperationException(
            "m_nodeAnchorBaseは必ずm_dailyPool.transform配下に配置してください "
            "(m_nodeAnchorBase must be a child of m_dailyPool)");
    }
    ControlInteractability(false);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { Listen(); }).AddTo(this);
}

void DezuzadDailyCarousel::Listen() {
    const auto playing = Host::Watch([] { return VelinManager::Sequence()->IsNormalPlaying(); });
    // Locks the rudder while a sequence plays and frees it afterwards. The hover zone is not
    // touched here; only `ControlInteractability` switches that.
    playing.Subscribe([this](bool isPlaying) { m_rudderInteractable->SetEnabled(!isPlaying); }).AddTo(this);
    m_hoverInteractor->HoverEntered()
        .Add([this](const Host::HoverEnterArgs& args) { OnHoverEntered(args); })
        .AddTo(this);
    m_rudderInteractable->OnRotationChangedAsObservable()
        .Subscribe([this](float angle) { SetRotation(angle); })
        .AddTo(this);
    m_rudderInteractable->OnLetGoAsObservable().Subscribe([this](float angle) { SettleRudder(angle); }).AddTo(this);
}

void DezuzadDailyCarousel::ControlInteractability(bool isInteractable) {
    m_hoverInteractor->SetEnabled(isInteractable);
    m_rudderInteractable->SetEnabled(isInteractable);
}

// ---- The days ----

void DezuzadDailyCarousel::Spawn(const std::vector<DezuzadDailyDto>& dailyDtos, DayType currentDay) {
    const Host::Pose anchor = m_nodeAnchorBase->LocalPose();
    for (const DezuzadDailyDto& day : dailyDtos) {
        // Counts the nodes that exist already, so the first three days get 0, 20 and 40 degrees. A
        // node is turned by the negative angle, and turning the pivot by the positive one brings
        // it to the anchor's place.
        const float angle = m_incrementAngle * static_cast<float>(m_dailyNodes.size());
        const glm::quat turn = Host::AxisRotation(-angle, Host::Axis::Up);
        const Host::Ref<DezuzadDailyNode> node = m_dailyPool->Get();
        node->Place()->SetLocalPose({turn * anchor.position, turn * anchor.rotation});
        node->Initialize(day);
        m_dailyNodes.push_back(node);
        if (node->IsOpened()) {
            m_openDays.push_back(angle);
        }
    }
    // With a negative `m_incrementAngle` the turns come in as 0, -20, -40. `SetRotation` takes the
    // front and back as its limits, so they must be in ascending order.
    std::ranges::sort(m_openDays);

    const auto found = std::ranges::find(dailyDtos, currentDay, &DezuzadDailyDto::DayType);
    // A day that is not in the list falls back to the first one. With an empty list this is the
    // end iterator, which must not be dereferenced; the angle below is then 0.
    const auto current = found == dailyDtos.end() ? dailyDtos.begin() : found;
    m_currentSelectedDay = dailyDtos.empty() ? currentDay : current->DayType;
    const float angle = m_incrementAngle * static_cast<float>(current - dailyDtos.begin());
    // Has to precede `RudderAt`, which reckons with the slip. For the third day, at 40 degrees,
    // the rudder is then set to (0 - 40) / 0.5 = -80.
    m_slip = 0;
    m_rudderInteractable->ForceSetRotation(RudderAt(angle));
    SetRotation(m_rudderInteractable->CurrentDegree());
}

Host::Task<DayType> DezuzadDailyCarousel::ShowWithoutCurrentDayAsync(bool playAnimation, Token token) {
    for (const auto& node : m_dailyNodes) {
        // Leaves out the node that last entered the zone and returns its day instead. The
        // animations are started but not awaited, so the task ends before they do.
        if (node != m_currentDailyNode) {
            node->ShowAsync(playAnimation, token).Forget();
        }
    }
    co_return m_currentSelectedDay;
}

Host::Task<> DezuzadDailyCarousel::HideAllAsync(bool playAnimation, Token token) {
    for (const auto& node : m_dailyNodes) {
        node->HideAsync(playAnimation, token).Forget();
    }
    return {};
}

// ---- Turning and selecting ----

void DezuzadDailyCarousel::SetRotation(float angle) {
    const float turned = m_openDays.empty() ? 0 : std::clamp(TurnAt(angle), m_openDays.front(), m_openDays.back());
    // Absorbs what the limit cut off. With open days from 0 to 40 and no slip, a rudder at -100
    // asks for 50; the pivot stops at 40 and the slip becomes -10. Back at -98, the rudder gives
    // -10 + 49 = 39, so the carousel follows immediately.
    m_slip += turned - TurnAt(angle);
    m_carouselPivotTransform->SetLocalRotation(Host::AxisRotation(turned, Host::Axis::Up));
}

float DezuzadDailyCarousel::RudderAt(float turn) const {
    // Inverts `TurnAt`. A factor of 0 has no inverse, and the rudder then stays at 0 instead of
    // dividing by it.
    return Host::NearlyEqual(m_rotationFactor, 0) ? 0 : (m_slip - turn) / m_rotationFactor;
}

void DezuzadDailyCarousel::SettleRudder(float angle) {
    const float turn = TurnAt(angle);
    if (m_openDays.empty() || turn <= m_openDays.front() || turn >= m_openDays.back()) {
        return;  // it slips
    }
    // On a tie the lower turn wins: 30 lies between 20 and 40 and settles on 20, for which the
    // rudder turns on to -40 if there is no slip.
    const float day = std::ranges::min(m_openDays, {}, [=](float each) { return std::abs(each - turn); });
    m_rudderInteractable->TurnTo(RudderAt(day));
}

Host::Task<> DezuzadDailyCarousel::RotateAsync(float targetAngle, float duration, Token token) {
    // Keeps the relation to the rudder, which does not move along: after a turn by 90, the same
    // rudder angle stands for a pivot turn 90 degrees greater.
    m_slip += targetAngle;
    FNSound::SoundManager::SE()->Play2D(m_rotateStartCueName);
    co_await Host::TweenTurn(m_carouselPivotTransform, {0, targetAngle, 0}, duration, Host::Space::World).Async(token);
    FNSound::SoundManager::SE()->Play2D(m_rotateEndCueName);
}

void DezuzadDailyCarousel::OnHoverEntered(const Host::HoverEnterArgs& args) {
    const auto node = args.interactable->Self()->GetAbove<DezuzadDailyNode>();
    // A day that the story has not reached may pass through the zone, but the earlier selection
    // stays.
    if (!node || !node->IsOpened()) {
        return;
    }
    const DaySelection selected{node->GetDezuzadDailyDto().DayType, DirectionOf(*node)};
    // Both fields are set before the event is published, so a listener that calls
    // `ShowWithoutCurrentDayAsync` in response already gets the new day.
    m_currentDailyNode = node;
    m_currentSelectedDay = selected.day;
    m_currentDayVisualizer->VisualizeAsync(selected.day, selected.direction).Forget();
    m_selectedSubject.Publish(selected);
}

HoverDirectionType DezuzadDailyCarousel::DirectionOf(const DezuzadDailyNode& node) const {
    const float x = Place()->PointToLocal(node.Place()->Position()).x;
    // The position is taken in the carousel's own frame, which does not turn with the pivot. At
    // the default bound, x = 0.1 is `Middle`, 0.3 is `RightToLeft` and -0.3 is `LeftToRight`.
    if (std::abs(x) < m_dailyNodeBound) {
        return HoverDirectionType::Middle;
    }
    return x > 0 ? HoverDirectionType::RightToLeft : HoverDirectionType::LeftToRight;
}

}  // namespace Fennic::Solvane::MemoryRoom
