/*
 * Shows the text of the current mission and keeps it up to date. The steps have to run in this
 * order: the manager must be ready before its language setting can be read, and the texts must be
 * loaded before the first number is looked up.
 */
#include "game/investigation/trial/hud/UIMission.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "game/investigation/trial/TrialStateUtils.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::UI::Trial {

Host::Task<> UIMission::StartAsync() {
    using Velin::VelinManager;
    constexpr int Mission = Velin::StateFileDefine::INDEX_TRIAL_MISSION;
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    // Read once, so the rows stay in this language for as long as the component lives.
    const Velin::Language language = VelinManager::States()->Config()->LanguageText;
    co_await m_textsMissions.LoadTextAsync(Velin::VelinAddress::GetAddressMissionText(language), Lifetime());
    Velin::TrialStateUtils::ChangesOf(Mission)
        .StartWith(VelinManager::States()->GetFileVariable(Mission))
        .Subscribe([this](int mission) { Show(mission); })
        .AddTo(this);
}

void UIMission::Show(int mission) {
    if (mission == -1) {
        m_missionText->SetText({});
    } else if (const auto row = m_textsMissions.GetText(mission)) {
        m_missionText->SetText(row->Text());
    }
}

}  // namespace Fennic::Solvane::UI::Trial
