// The holo models beside a board. Each has a plain look, and a highlighted one to which it glitches over when its
// target is solved:
//
//     "m_dataSets": [ { "Id": "lamp", "Normal": { "Parent": "#lamp" }, "Highlight": { "Parent": "#litLamp" } } ]
#pragma once

#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

#include <string>
#include <vector>

namespace Host {
class Visual;
}

namespace Fennic::Velin::Props::Inspection {

class TrialHoloModelController final : public Host::Component {
    HOST_TYPE(TrialHoloModelController, Host::Component, HOST_FIELD(m_dataSets), HOST_FIELD(m_outDuration),
              HOST_FIELD(m_inDuration), HOST_FIELD(m_outIntensity), HOST_FIELD(m_inIntensity), HOST_FIELD(m_outSpeed),
              HOST_FIELD(m_inSpeed), HOST_FIELD(m_setInactiveOnStart))

public:
    /// The floats of each visual's own material.
    static constexpr const char* INTENSITY = "_HoloGlitchIntensity";
    static constexpr const char* SPEED = "_HoloGlitchSpeed";

    /// One look of a model.
    struct ModelSet {
        HOST_TYPE(ModelSet, void, HOST_FIELD(Renderers), HOST_FIELD(Parent))

    public:
        /// Fills `Renderers` with all visuals below `Parent`. The controller does this at creation if `Renderers` is
        /// empty.
        void Fetch();

        std::vector<Host::Ref<Host::Visual>> Renderers;
        Host::Ref<Host::SceneObject> Parent;
    };

    struct DataSet {
        HOST_TYPE(DataSet, void, HOST_FIELD(Id), HOST_FIELD(Normal), HOST_FIELD(Highlight))

    public:
        std::string Id;
        ModelSet Normal;
        ModelSet Highlight;
        Host::Tween Glitch;  // the switch that runs
    };

    /// Returns the first model with this id. If there is none, logs that and returns null.
    DataSet* GetDataSets(std::string_view id);

    /// Show the plain or the highlighted look at once.
    void SetInactive(DataSet& dataSet) const { ShowAtOnce(dataSet, false); }
    void SetActive(DataSet& dataSet) const { ShowAtOnce(dataSet, true); }
    void SetInactiveAll();
    void SetActiveAll();

    /// Glitches over to the highlighted look. An unknown id is logged and skipped.
    void SwitchToActive(const std::vector<std::string>& ids);
    void SwitchToActive(DataSet& dataSet);

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void ShowAtOnce(DataSet& dataSet, bool isHighlighted) const;

    std::vector<DataSet> m_dataSets;

    // The "out" values apply at the peak of the glitch, and the "in" values at rest. Durations are in seconds.
    float m_outDuration = 0.2f;
    float m_inDuration = 0.4f;
    float m_outIntensity = 0.5f;
    float m_inIntensity = 0;
    float m_outSpeed = 60;
    float m_inSpeed = 20;
    bool m_setInactiveOnStart = false;
};

}  // namespace Fennic::Velin::Props::Inspection
