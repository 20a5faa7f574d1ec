// Shows the days of the chart on a circle, which the player turns by the rudder. When a day that the story has reached
// comes into the selection zone, it becomes the selected day.
//
//     Carousel            this component; its local x tells from which side a day comes
//         Zone            a `HoverOnlyInteractor` at the anchor's place
//         Pivot
//             Days        the `DezuzadDailyPool`, and the parent of its nodes
//                 Anchor  where the first day stands
//
// The default angles fit an anchor 1.5 m from the pivot, a zone 0.3 m wide, and days 0.2 m wide.
#pragma once

#include "game/memory_room/chart/DezuzadViews.h"
#include "host/objects/Component.h"

namespace Host {
struct HoverEnterArgs;
class Transform;
}  // namespace Host
namespace Fennic::Solvane::Interaction {
class HoverOnlyInteractor;
}

namespace Fennic::Solvane::MemoryRoom {

class CurrentDayVisualizer;
class DezuzadDailyNode;
class DezuzadDailyPool;
class RudderInteractable;

class DezuzadDailyCarousel final : public Host::Component,
                                   public IDezuzadDailyNodeSpawner,
                                   public IDezuzadDailyNodesViewer,
                                   public IDezuzadCarouselRotator {
    HOST_TYPE(DezuzadDailyCarousel, Host::Component, HOST_FIELD(m_hoverInteractor), HOST_FIELD(m_rudderInteractable),
              HOST_FIELD(m_currentDayVisualizer), HOST_FIELD(m_carouselPivotTransform), HOST_FIELD(m_nodeAnchorBase),
              HOST_FIELD(m_incrementAngle), HOST_FIELD(m_rotationFactor), HOST_FIELD(m_dailyNodeBound),
              HOST_FIELD(m_dailyPool), HOST_FIELD(m_rotateStartCueName), HOST_FIELD(m_rotateEndCueName))

    using Token = Host::CancellationToken;

public:
    void Spawn(const std::vector<DezuzadDailyDto>& dailyDtos, DayType currentDay) override;

    Host::Task<DayType> ShowWithoutCurrentDayAsync(bool playAnimation, Token token) override;
    Host::Task<> HideAllAsync(bool playAnimation, Token token) override;
    Host::Observable<DaySelection> OnSelectedAsObservable() const override { return m_selectedSubject; }
    void ControlInteractability(bool isInteractable) override;

    Host::Task<> RotateAsync(float targetAngle, float duration, Token token) override;

protected:
    void OnStarted() override;

private:
    void Listen();
    /// Turns the pivot by the rudder's angle, in degrees. It stops at the first and the last open day, where the rudder
    /// slips, so that turning back brings the other days at once.
    void SetRotation(float angle);
    /// Lets a rudder that was let go at this angle turn on to the nearest open day.
    void SettleRudder(float angle);
    /// Return the pivot's turn for an angle of the rudder, and the other way round, both in degrees.
    float TurnAt(float angle) const { return m_slip - m_rotationFactor * angle; }
    float RudderAt(float turn) const;
    void OnHoverEntered(const Host::HoverEnterArgs& args);
    HoverDirectionType DirectionOf(const DezuzadDailyNode& node) const;

    Host::Ref<Interaction::HoverOnlyInteractor> m_hoverInteractor;
    Host::Ref<RudderInteractable> m_rudderInteractable;
    Host::Ref<CurrentDayVisualizer> m_currentDayVisualizer;
    Host::Ref<Host::Transform> m_carouselPivotTransform;
    Host::Ref<Host::Transform> m_nodeAnchorBase;
    float m_incrementAngle = 20;    // degrees from one day to the next; negative if they follow on the other side
    float m_rotationFactor = 0.5f;  // degrees that the carousel turns for each degree of the rudder
    float m_dailyNodeBound = 0.2f;  // in metres; a day closer to the middle than this counts as `Middle`
    Host::Ref<DezuzadDailyPool> m_dailyPool;
    std::string m_rotateStartCueName = "SE_cmn_memoryroom_handle_LP";  // the sounds of `RotateAsync`
    std::string m_rotateEndCueName = "SE_cmn_memoryroom_handle_LPE";

    std::vector<Host::Ref<DezuzadDailyNode>> m_dailyNodes;
    std::vector<float> m_openDays;                   // the pivot's turn for each day that the story has reached, sorted
    Host::Ref<DezuzadDailyNode> m_currentDailyNode;  // the day that last came into the selection zone
    DayType m_currentSelectedDay = DayType::Invalid;
    float m_slip = 0;  // degrees that the pivot is ahead of the rudder, also by `RotateAsync`
    Host::Subject<DaySelection> m_selectedSubject;
};

}  // namespace Fennic::Solvane::MemoryRoom
