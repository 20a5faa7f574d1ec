/*
 * Connects the story's state to the boards. `SetUpAsync` loads the preset, fills the boards and
 * shows them without a current topic; `Listen` follows once `VelinManager` reports that it is
 * initialised. From then on, changes of the mission variable choose the current topic, switches
 * that go on solve topics, and messages can do either or address all boards at once. Both ways of
 * choosing a topic end in `ShowCurrentTopic`, which sets the boards and the column together.
 */
#include "game/investigation/trial/hud/TrialTopicControlProp.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "game/investigation/trial/TrialStateUtils.h"
#include "game/investigation/trial/hud/TrialGuideHUD.h"
#include "game/investigation/trial/hud/TrialHudArranger.h"
#include "game/menus/MenuFeedback.h"
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/streams/Messages.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

constexpr const char* OPENING_CUE = "SE_cmn_UIoperation_4";

}  // namespace

Host::Task<> TrialTopicControlProp::SetUpAsync() {
    const auto handle = Host::Assets::LoadAsync<TrialTopicPreset>(m_presetAddress);
    // Comes before all else, as the loop below and later `OnSwitchedOn` read the preset.
    m_preset = co_await handle.Async(Lifetime());
    handle.Release();  // the preset stays for as long as the prop refers to it

    // Are added in the order of `m_guideHUD`, as `ShowCurrentTopic` uses one index for both the
    // board and the column.
    for (const auto& board : m_guideHUD) {
        m_hudArranger->AddHud(board->Place());
    }
    for (int index = 0; const HudData& topic : m_preset->HudDataList) {
        // A topic beyond the last board is logged and left out. A board beyond the last topic gets
        // no content here, but keeps its room in the column.
        UpdateTopic(index++, false, topic.InitLocalizedStringId, topic.Thumbnail);
    }
    ShowCurrentTopic(-1);
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { Listen(); }).AddTo(this);
}

// ---- What the story says ----

void TrialTopicControlProp::Listen() {
    TrialStateUtils::ChangesOf(StateFileDefine::INDEX_TRIAL_MISSION)
        .Subscribe([this](int index) { ShowCurrentTopic(index); })
        .AddTo(this);
    // Switches that go off are dropped, so they do not make a solved topic unsolved again.
    VelinManager::States()
        ->FileSwitchAsObservable()
        .Where([](const SwitchChange& change) { return change.Flag; })
        .Subscribe([this](const SwitchChange& change) { OnSwitchedOn(change.Index); })
        .AddTo(this);
    Host::GlobalMessages<TrialTopicArgs>()
        .Subscribe([this](const TrialTopicArgs& message) { OnMessage(message); })
        .AddTo(this);
}

void TrialTopicControlProp::OnSwitchedOn(int index) {
    for (int hudIndex = 0; hudIndex < std::ssize(m_preset->HudDataList); ++hudIndex) {
        for (const TopicData& solution : m_preset->HudDataList[hudIndex].TopicDataList) {
            // The search goes on after a match: a switch listed under topics 0 and 2 solves both,
            // and the column ends on 2.
            if (solution.GameFlgIndex == index) {
                OnComplete(hudIndex, solution.LocalizedStringId);
            }
        }
    }
}

void TrialTopicControlProp::OnMessage(const TrialTopicArgs& message) {
    using enum TrialTopicArgs::Mode;
    const auto tellAll = [this](auto tell) { std::ranges::for_each(m_guideHUD, tell); };
    switch (message.ActionMode) {
        case Activate:
            return OnActivate(message.HudIndex);
        case Complete:
            return OnComplete(message.HudIndex, message.LocalizedStringIdId);
        case Enable:
            return tellAll([](const auto& board) { board->Show(); });
        case Disable:
            return tellAll([](const auto& board) { board->Hide(); });
        case OpenAll:
            Solvane::PlayMenuCue(OPENING_CUE);  // once for all boards
            return tellAll([](const auto& board) { board->Open(true); });
    }
    // Is reached by a mode without a case, as each case returns.
    throw Host::ArgumentOutOfRangeException("ActionMode", std::to_underlying(message.ActionMode));
}

// ---- The boards ----

// The boards and the mission line follow the variable.
void TrialTopicControlProp::OnActivate(int hudIndex) {
    Solvane::PlayMenuCue("SE_cmn_UIoperation_18");
    // Shows nothing itself: the change comes back through the subscription in `Listen`, which
    // calls `ShowCurrentTopic`.
    VelinManager::States()->SetFileVariable(StateFileDefine::INDEX_TRIAL_MISSION, hudIndex);
}

void TrialTopicControlProp::OnComplete(int hudIndex, const std::string& id) {
    // The empty sprite keeps the thumbnail. The update must come before `ShowCurrentTopic`,
    // because `Open` picks its animation by the solved flag. The mission variable stays as it is,
    // so its next change moves the boards on.
    if (UpdateTopic(hudIndex, true, id, {})) {
        Solvane::PlayMenuCue("SE_cmn_UIoperation_1");
        ShowCurrentTopic(hudIndex);
    }
}

/// Returns false when there is no such board.
bool TrialTopicControlProp::UpdateTopic(int index, bool isSolved, const std::string& id,
                                        const Host::Ref<Host::Sprite>& sprite) {
    if (index < 0 || index >= std::ssize(m_guideHUD)) {
        Host::Log::Error(fmt::format("The topic {} has no board.", index), this);
        return false;
    }
    m_guideHUD[index]->UpdateParam(index, isSolved, {NAME_TABLE_KEY, id}, sprite);
    return true;
}

void TrialTopicControlProp::ShowCurrentTopic(int index) {
    // Deactivating a board also queues its fold, which `Open` below cancels for the current one.
    // In the reverse order that fold would replace the timer of `Open`.
    for (const auto& board : m_guideHUD) {
        board->Deactivate();
    }
    if (index >= 0 && index < std::ssize(m_guideHUD)) {
        m_guideHUD[index]->Activate();
        Solvane::PlayMenuCue(OPENING_CUE);
        m_guideHUD[index]->Open(true);
    }
    m_hudArranger->UpdateHudPosition(index);
}

}  // namespace Fennic::Velin::Props::Inspection
