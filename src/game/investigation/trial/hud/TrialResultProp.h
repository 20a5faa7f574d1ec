// The result board of a trial: a mark for each point that was judged, and the retry rate as a percentage, which counts
// up when a timeline on the same object passes a `TrialResultMarker`.
//
// The marks are read once, when the prop is created. So keep it below an inactive object until the last card is laid.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelinePlayer.h"

#include <string>
#include <vector>

namespace Host {
class PanelImage;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin::Props::Inspection {

/// One row of the board.
struct ResultData {
    HOST_TYPE(ResultData, void, HOST_FIELD(Memo), HOST_FIELD(GameFlgIndex))

    std::string Memo;      // for authors only
    int GameFlgIndex = 0;  // the file switch that earns the row its OK mark
};

class TrialResultPreset final : public Host::Object {
    HOST_TYPE(TrialResultPreset, Host::Object, HOST_FIELD(ResultDataList))

public:
    std::vector<ResultData> ResultDataList;
};

class TrialResultMarker final : public Host::TimelineMarker {
    HOST_TYPE(TrialResultMarker, Host::TimelineMarker, HOST_FIELD(Duration))

public:
    float Duration = 1;  // seconds of counting
};

class TrialResultProp final : public BaseEntityProp, public Host::IMarkerListener {
    HOST_TYPE(TrialResultProp, BaseEntityProp, HOST_FIELD(m_resultPreset), HOST_FIELD(m_percentage),
              HOST_FIELD(m_gauge), HOST_FIELD(m_gaugeAdd), HOST_FIELD(m_okChecks), HOST_FIELD(m_ngChecks),
              HOST_FIELD(m_ease))

public:
    static constexpr float MAX_PERCENTAGE = 100;

    /// A second marker during a count goes on from the value that was reached. Other kinds of markers are ignored.
    void OnNotify(const Host::TimelineNode& origin, const Host::TimelineMarker& notification,
                  const Host::Ref<Host::TimelinePlayer>& context) override;

protected:
    void OnEntityPropAwake() override { ShowPercentage(0); }
    void OnEntityLateInitialize() override;

private:
    void ShowPercentage(float percentage);

    Host::Ref<TrialResultPreset> m_resultPreset;
    Host::Ref<Host::TextVisual> m_percentage;
    Host::Ref<Host::PanelImage> m_gauge;  // both are filled alike
    Host::Ref<Host::PanelImage> m_gaugeAdd;
    std::vector<Host::Ref<Host::SceneObject>> m_okChecks;  // by row; a row that lacks a mark is logged
    std::vector<Host::Ref<Host::SceneObject>> m_ngChecks;
    Host::Ease m_ease = Host::Ease::Linear;

    float m_currentPercentage = 0;
    Host::Tween m_currentTween;
};

}  // namespace Fennic::Velin::Props::Inspection
