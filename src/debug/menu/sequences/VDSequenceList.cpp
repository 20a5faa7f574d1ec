/*
 * Fills a panel with an entry for each listed story node, shows the details of the chosen node,
 * and starts the game there. Turning on an entry and clicking a next button both end in
 * OnSelectIndex, which sets m_chosenNode and redraws the texts, the next buttons and the marks.
 * The start button runs LoadSequenceAsync, which fades to black, stops the sound, prepares the
 * chapter and requests the game. Entries look nodes up in the storyline, so they are made only
 * after it has been fetched.
 */
#include "debug/menu/sequences/VDSequenceList.h"

#include "engine/commands/sound/SoundController.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/text/tables/VelinTextController.h"
#include "foundation/data/ColorDefine.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/panel/Button.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {
namespace {

/// The nodes that are still in use, in ascending order.
std::vector<std::shared_ptr<ParamStoryline>> ListedNodes(const DataStoryline& storyline) {
    std::vector<std::shared_ptr<ParamStoryline>> nodes;
    std::ranges::copy_if(storyline.Params, std::back_inserter(nodes), [](const auto& node) {
        return node->Status != DataStatusType::FromExternalObsolete && node->Status != DataStatusType::MarkedAsDelete;
    });
    std::ranges::sort(nodes, {}, &ParamStoryline::SequenceIndex);
    return nodes;
}

std::string_view GetStoryTypeString(const ParamStoryline& node) {
    switch (node.StoryProcessMode) {
        case StoryProcessModeType::SequenceBased:
            return "Adv";
        case StoryProcessModeType::SceneBased:
            return "Evt";
        default:
            return "???";
    }
}

// Node 1200 of the sequence-based kind with KeyName k1 reads "1200: (Adv) k1", with all after the
// colon at half size.
std::string GetParamStorylineLabel(const ParamStoryline& node) {
    return fmt::format("{}: <size=50%>({}) {}</size>", node.SequenceIndex, GetStoryTypeString(node), node.KeyName);
}

std::string DescriptionOf(const ParamStoryline& node) {
    return fmt::format("{}\nStatus: {}\nType: {}\nScene: {}\nInputValue: {}", node.KeyName, Host::EnumText(node.Status),
                       Host::EnumText(node.StoryProcessMode), node.TargetScene, node.InputValue);
}

void StopAllSoundAtOnce() {
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Stop();
    }
    if (const auto music = FNSound::SoundManager::Music()) {
        music->Stop(0, FNSound::FadeType::Volume);
    }
    VelinManager::Sound()->StopAllVoice();
}

/// From node to node the story keeps what it has loaded, also when a node follows itself. Whoever starts one here may
/// have changed its files.
void ForgetTextsAndSequences() {
    VelinManager::Texts()->Scenario().Dispose();
    VelinManager::Sequence()->ForgetFiles();
}

}  // namespace

// ---- A next target ----

void VDSequenceNextButton::SetIndex(int buttonIndex, int nextIndex) {
    m_buttonIndex = buttonIndex;
    m_nextIndex = nextIndex;
    SetLabelText(fmt::format("{}: {}", buttonIndex, nextIndex < 0 ? "(none)" : std::to_string(nextIndex)));
    ButtonComponent()->SetIsInteractable(nextIndex >= 0);
}

Host::Observable<int> VDSequenceNextButton::OnClickIndexedAsObservable() const {
    // The target is read at the moment of the click, so a subscription made once stays right after
    // each later SetIndex.
    return OnClickAsObservable().Select([this] { return m_nextIndex; }).TakeUntilDestroyed(this);
}

// ---- The list ----

void VDSequenceList::OnCreated() {
    for (const auto& button : _buttonsNext) {
        button->OnClickIndexedAsObservable()
            .Where([](int index) { return index > 0; })
            .Subscribe([this](int index) { OnSelectIndex(index); })
            .AddTo(this);
    }
    // Both conditions are tested at each click, so LoadSequenceAsync can use m_chosenNode without
    // a check of its own.
    _buttonToStart->ClickedAsObservable()
        .Where([this] { return m_chosenNode && !m_isStarting; })
        .Subscribe([this] { LoadSequenceAsync().Forget(); })
        .AddTo(this);
    MakeInstancesAsync().Forget();
}

Host::Task<> VDSequenceList::MakeInstancesAsync() {
    constexpr double BudgetMilliseconds = 5;
    co_await WaitBeforeListingAsync(Lifetime());
    _dataStoryline = VelinManager::Storyline()->DebugCurrentStoryline();

    const std::vector<Node> nodes = ListedNodes(*_dataStoryline);
    GroupTabs tabs({_prefabNumberTab, _prefabList, _rectTabs, _rectListPanel, _toggleGroupTab, _groupDivision});
    // The lambda borrows tabs and nodes; both live in this coroutine's frame until the awaited
    // build has ended.
    const auto add = [&](std::size_t row) {
        CreateElementInstance(tabs.ListFor(nodes[row]->SequenceIndex), nodes[row]);
    };
    co_await BuildListAsync(nodes.size(), BudgetMilliseconds, add, Lifetime());
}

void VDSequenceList::CreateElementInstance(const Host::Ref<Host::PanelRect>& parent, const Node& node) {
    const int index = node->SequenceIndex;
    const auto entry = AddEntry(_prefabNumberElement, parent, index);
    // MarkEntry reads the node of each entry without a null check, so no entry may be left without
    // one.
    entry->SetStorylineParam(node);
    entry->SetLabelText(GetParamStorylineLabel(*node));
    entry->SetLabelColor(GetColorByIndex(index, _groupDivision));
    entry->ToggleComponent()->SetGroup(_toggleGroupElement);
    TurnedOnAsObservable(entry->ToggleComponent()).Subscribe([this, index] { OnSelectIndex(index); }).AddTo(this);
}

void VDSequenceList::OnSelectIndex(int index) {
    // The lookup goes to the storyline itself, not to the filtered entries. If it finds nothing,
    // the start button is disabled, the body says "(none)" and each next button gets -1.
    m_chosenNode = _dataStoryline->Find(index);
    _buttonToStart->SetIsInteractable(m_chosenNode != nullptr);
    _textDespHeader->SetText(std::to_string(index));
    _textDespBody->SetText(m_chosenNode ? DescriptionOf(*m_chosenNode) : "(none)");
    for (int result = 0; const auto& button : _buttonsNext) {
        button->SetIndex(result, m_chosenNode ? m_chosenNode->GetNextSequenceIndex(result) : -1);
        ++result;
    }
    MarkEntry(index);
}

// A next button chooses without a click on an entry. Were the old entry left on, it could not be chosen again.
void VDSequenceList::MarkEntry(int index) {
    _toggleGroupElement->SetAllowsAllOff(true);
    for (const auto& entry : _rectListPanel->Self()->GetAllBelow<VDSequenceNumberElement>(Host::Inactive::Include)) {
        // Set silently, because a reported change would lead back into OnSelectIndex and from
        // there to here. An index without an entry turns all of them off, which is why the group
        // has to allow that meanwhile.
        entry->ToggleComponent()->SetOnSilently(entry->StorylineParam()->SequenceIndex == index);
    }
    _toggleGroupElement->SetAllowsAllOff(false);
}

// ---- The start ----

Host::Task<> VDSequenceList::LoadSequenceAsync() {
    constexpr int FadePriority = 15;
    constexpr float FadeSeconds = 0.5f;
    // Taken before the first wait, since another node may be chosen during the fade.
    const int index = m_chosenNode->SequenceIndex;

    m_isStarting = true;
    // Runs on every way out, also when a cancelled fade throws; otherwise the start button would
    // stay without effect.
    const Host::Finally ended([this] { m_isStarting = false; });
    _onLoadSequenceEvent.Invoke();
    VelinManager::Instance()->ForceStopCurrentMainProcess();

    const auto fade =
        VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(FadePriority, ColorDefine::TransparentBlack);
    // Declared after the flag's guard and so destroyed before it: the fade is released first, then
    // a new start is allowed.
    const Host::Finally releaseFade([fade] { fade->RequestSleep(); });
    co_await fade->TweenAsync(ColorDefine::Black, FadeSeconds, {.token = Lifetime()});
    // The steps below use this component, so they must not run once its lifetime has ended.
    Lifetime().ThrowIfCancelled();

    StopAllSoundAtOnce();
    // Subscribed before StartVelinGame so that the signal of this start is caught, and taken once
    // so that later starts are not affected.
    VelinManager::Storyline()
        ->OnBeforeStartMainProcessAsObservable()
        .Take(1)
        .Subscribe([] { ForgetTextsAndSequences(); })
        .AddTo(this);
    if (const auto presets = Host::SceneObject::FindFirst<BaseStorylineSaveStateComponent>()) {
        presets->Controller().OnChapterSelected(index);
    }
    VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::LoadSequence, .Index = index});
    // Both guards end with this coroutine, so the fade is held until the next frame.
    co_await Host::NextFrame(Lifetime());
}

}  // namespace Fennic::Velin::VelinDebug
