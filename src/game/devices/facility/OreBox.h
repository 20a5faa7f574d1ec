// A chest with a hinged lid. While it is closed only the chest itself can be touched, and while it is open only what
// lies inside. The scene opens and closes it:
//
//     {"$type": "OreBox", "m_references": {"Rotater": "#hinge", "OreBox": ["#chest"], "OreItem": ["#glass"]}}
//     "m_firstHoverEntered": [{"to": "#chest", "call": "Open"}]
//
// Its state is not saved: at each start its condition decides whether it is closed.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/frame/Task.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::OreBox {

class OreBox final : public Host::Component {
    HOST_TYPE(OreBox, Host::Component, HOST_FIELD(m_references), HOST_FIELD(m_params), HOST_OPERATION(Open),
              HOST_OPERATION(Close), HOST_OPERATION(SetDefaultState))

public:
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(Rotater), HOST_FIELD(OreBox), HOST_FIELD(OreItem))

    public:
        Host::Ref<Host::SceneObject> Rotater;                // the hinge, which turns about its local x axis
        std::vector<Host::Ref<Host::Interactable>> OreBox;   // enabled while it is closed
        std::vector<Host::Ref<Host::Interactable>> OreItem;  // enabled while it is open
    };

    struct Params {
        HOST_TYPE(Params, void, HOST_FIELD(Condition), HOST_FIELD(OpenTime), HOST_FIELD(OpenDegree))

    public:
        Velin::ParamConditionsNestable Condition;  // the chest starts closed when this holds
        float OpenTime = 1;                        // seconds that the lid takes to open or close
        float OpenDegree = -110;
    };

    /// These swing the lid. What can be touched changes when the swing ends; if two swings overlap, the one that ends
    /// later decides.
    void Open() { OpenAsync(Lifetime()).Forget(); }
    void Close() { CloseAsync(Lifetime()).Forget(); }
    Host::Task<> OpenAsync(Host::CancellationToken token) { return SwingAsync(true, std::move(token)); }
    Host::Task<> CloseAsync(Host::CancellationToken token) { return SwingAsync(false, std::move(token)); }

    /// Opens or closes the chest immediately, without a swing.
    void SetDefaultState(bool isOpened);

protected:
    void OnStarted() override { SetDefaultState(!m_params.Condition.CalculateConditions(nullptr)); }

private:
    Host::Task<> SwingAsync(bool isOpening, Host::CancellationToken token);
    /// Sets how far the lid is open, from 0 for closed to 1 for open.
    void SetLid(float openness) const;

    References m_references;
    Params m_params;
};

}  // namespace Fennic::Solvane::OreBox
