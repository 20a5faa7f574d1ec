/*
 * Fills the board in two independent steps. `OnEntityLateInitialize` settles the marks from the
 * file switches, while the percentage waits for a marker, then reads the retry rate and counts
 * towards it. Each percentage passes through `ShowPercentage`, which keeps the text and both
 * gauges in step.
 */
#include "game/investigation/trial/hud/TrialResultProp.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "game/investigation/trial/TrialStateUtils.h"
#include "host/base/Log.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/services/Localisation.h"

namespace Fennic::Velin::Props::Inspection {

void TrialResultProp::OnEntityLateInitialize() {
    for (std::size_t row = 0; row < m_resultPreset->ResultDataList.size(); ++row) {
        // A row needs both of its marks, even though just one of them will be seen. Without them
        // it is left as it is, and the next row goes on.
        if (row >= std::min(m_okChecks.size(), m_ngChecks.size()) || !m_okChecks[row] || !m_ngChecks[row]) {
            Host::Log::Error(fmt::format("The result row {} has no marks.", row), this);
            continue;
        }
        const bool isOk = VelinManager::States()->GetFileSwitch(m_resultPreset->ResultDataList[row].GameFlgIndex);
        // Switches off the mark that does not apply. Nothing here switches the other one on.
        for (const auto& visual :
             (isOk ? m_ngChecks : m_okChecks)[row]->GetAllBelow<Host::Visual>(Host::Inactive::Include)) {
            visual->SetEnabled(false);
        }
    }
}

void TrialResultProp::OnNotify(const Host::TimelineNode& /*origin*/, const Host::TimelineMarker& notification,
                               const Host::Ref<Host::TimelinePlayer>& /*context*/) {
    using TrialStateUtils::MaxRetryRate;
    const auto* const marker = dynamic_cast<const TrialResultMarker*>(&notification);
    if (!marker) {
        return;
    }
    const int rate =
        std::clamp(VelinManager::States()->GetFileVariable(StateFileDefine::INDEX_TRIAL_RETRY_RATE), 0, MaxRetryRate);
    m_currentTween.Kill();
    // The count starts from the value on display. A rate of half `MaxRetryRate` leads to 50, and
    // float arithmetic keeps the fraction for the decimal that is shown.
    m_currentTween = Host::Tween::To([this] { return m_currentPercentage; },
                                     [this](float percentage) { ShowPercentage(percentage); },
                                     static_cast<float>(rate) * MAX_PERCENTAGE / MaxRetryRate, marker->Duration)
                         .Ease(m_ease)
                         .LinkTo(this);
}

void TrialResultProp::ShowPercentage(float percentage) {
    m_currentPercentage = percentage;
    m_percentage->SetText(Host::Localisation::OneDecimal(percentage));
    // The gauges take a share of 1, so 25 percent becomes 0.25.
    m_gauge->SetFillAmount(percentage / MAX_PERCENTAGE);
    m_gaugeAdd->SetFillAmount(percentage / MAX_PERCENTAGE);
}

}  // namespace Fennic::Velin::Props::Inspection
