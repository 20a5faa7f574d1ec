/*
 * Shows either the plain or the highlighted visuals of each holo model, at once or through a
 * glitch. The visuals are collected at creation, and later calls work on those lists. Each model
 * keeps the tween of its own switch, so that a new switch or an instant change can stop the one
 * that runs.
 */
#include "game/investigation/trial/board/TrialHoloModelController.h"

#include "foundation/animation/MaterialTweens.h"
#include "host/base/Log.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"
#include "host/tweens/Sequence.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

using Controller = TrialHoloModelController;

void SetGlitch(const Controller::ModelSet& look, float intensity, float speed) {
    for (const auto& visual : look.Renderers) {
        visual->OwnMaterial()->SetFloat(Controller::INTENSITY, intensity);
        visual->OwnMaterial()->SetFloat(Controller::SPEED, speed);
    }
}

// All tweens start at time 0, so the sequence lasts `seconds` however many visuals there are.
Host::Sequence TweenGlitch(const Controller::ModelSet& look, float intensity, float speed, float seconds) {
    Host::Sequence together;
    for (const auto& visual : look.Renderers) {
        together.Insert(0, TweenFloat(visual->OwnMaterial(), Controller::INTENSITY, intensity, seconds));
        together.Insert(0, TweenFloat(visual->OwnMaterial(), Controller::SPEED, speed, seconds));
    }
    return together;
}

// The highlighted visuals come second, so a visual that is in both lists follows the highlighted
// look.
void ShowLook(const Controller::DataSet& model, bool isHighlighted) {
    for (const auto& visual : model.Normal.Renderers) {
        visual->SetEnabled(!isHighlighted);
    }
    for (const auto& visual : model.Highlight.Renderers) {
        visual->SetEnabled(isHighlighted);
    }
}

}  // namespace

void TrialHoloModelController::ModelSet::Fetch() {
    // Inactive objects are included, or a look that starts out hidden would be missed.
    const auto visuals = Parent->GetAllBelow<Host::Visual>(Host::Inactive::Include);
    Renderers.assign(visuals.begin(), visuals.end());
}

void TrialHoloModelController::OnCreated() {
    for (DataSet& model : m_dataSets) {
        for (ModelSet* look : {&model.Normal, &model.Highlight}) {
            // A look with neither visuals nor a parent stays empty, and the loops over its visuals
            // then do nothing.
            if (look->Renderers.empty() && look->Parent) {
                look->Fetch();
            }
        }
    }
}

void TrialHoloModelController::OnStarted() {
    if (m_setInactiveOnStart) {
        SetInactiveAll();
    }
}

// The result points into `m_dataSets`, so it is valid only until that vector is resized.
TrialHoloModelController::DataSet* TrialHoloModelController::GetDataSets(std::string_view id) {
    const auto found = std::ranges::find(m_dataSets, id, &DataSet::Id);
    if (found == m_dataSets.end()) {
        Host::Log::Error(fmt::format("There is no holo model \"{}\".", id), this);
        return nullptr;
    }
    return &*found;
}

// ---- At once ----

void TrialHoloModelController::SetInactiveAll() {
    std::ranges::for_each(m_dataSets, [this](DataSet& model) { SetInactive(model); });
}

void TrialHoloModelController::SetActiveAll() {
    std::ranges::for_each(m_dataSets, [this](DataSet& model) { SetActive(model); });
}

void TrialHoloModelController::ShowAtOnce(DataSet& dataSet, bool isHighlighted) const {
    // A running switch must stop first, or it would go on to change the floats and the visible
    // look after this call.
    dataSet.Glitch.Kill();
    ShowLook(dataSet, isHighlighted);
    SetGlitch(isHighlighted ? dataSet.Highlight : dataSet.Normal, m_inIntensity, m_inSpeed);
}

// ---- With a glitch ----

void TrialHoloModelController::SwitchToActive(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) {
        if (DataSet* const model = GetDataSets(id)) {
            SwitchToActive(*model);
        }
    }
}

void TrialHoloModelController::SwitchToActive(DataSet& dataSet) {
    // The plain look starts at rest and the highlighted one at the peak, where the plain one will
    // arrive. The glitch therefore does not jump when one replaces the other.
    SetGlitch(dataSet.Normal, m_inIntensity, m_inSpeed);
    SetGlitch(dataSet.Highlight, m_outIntensity, m_outSpeed);
    dataSet.Glitch.Kill();
    // With the default values, intensity rises from 0 to 0.5 and speed from 20 to 60 in 0.2
    // seconds; the second part brings them back in 0.4 seconds. The callback refers to the data
    // set itself, so `m_dataSets` must not be resized meanwhile.
    dataSet.Glitch = Host::Sequence()
                         .Append(TweenGlitch(dataSet.Normal, m_outIntensity, m_outSpeed, m_outDuration))
                         .Call([&dataSet] { ShowLook(dataSet, !dataSet.Normal.Renderers.empty()); })
                         .Append(TweenGlitch(dataSet.Highlight, m_inIntensity, m_inSpeed, m_inDuration))
                         .LinkTo(this);
    dataSet.Glitch.Play();
}

}  // namespace Fennic::Velin::Props::Inspection
