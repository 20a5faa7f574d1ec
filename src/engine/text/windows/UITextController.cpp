/*
 * Turns message requests into text windows. Each accepted request first dismisses the open
 * windows, then creates one and gives it its source, skin, text and speaker before the reveal
 * starts. Subscriptions made for each new window keep its preset and back plate in step with the
 * settings. The body skin index and the wave flag are read only when a window opens, so later
 * changes leave open windows as they are.
 */
#include "engine/text/windows/UITextController.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/TrackingSpace.h"
#include "engine/state/StorylineController.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/base/Math.h"
#include "host/panel/TextMarkup.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Velin {

using VelinEventHelper::TakeWhileVelin;
using VelinPreset::InterfaceType;

namespace {

/// The seconds from the opening of a window to its first character.
constexpr float RevealDelay = 0.5f;

/// Counts the characters of a UTF-8 text, marks included.
int CountCharacters(std::string_view text) {
    // Bytes of the form 10xxxxxx continue a character, so only the others count: "é" takes two
    // bytes but counts once.
    return static_cast<int>(std::ranges::count_if(text, [](unsigned char byte) { return (byte & 0xC0) != 0x80; }));
}

/// Whether a cue speaks the whole line. Voices leave out which button to press, since that depends on the device. A
/// game without sound has no cues, and nobody can tell.
bool IsSpokenWhole(const ParamTextScenario& line) {
    const auto cues = FNSound::SoundManager::Data();
    // Without cue data this test passes, so a game without sound does not force a subtitle for
    // every line.
    const bool hasCue = !cues || !cues->GetCueSheetName(std::to_string(line.Index())).empty();
    return hasCue && !line.IsIgnoreVoice() && !Host::HasPartForDevice(line.Text());
}

}  // namespace

float UITextController::ParamForceTimeTextFade::CalculateTime(int countGlyph) const {
    // With the default values, 20 characters give 0.5 + 2 = 2.5 seconds. 3 characters give 0.8,
    // which is raised to 1, and 60 give 6.5, which is lowered to 5.
    return Host::Clamp(TimeBase + TimePerGlyph * static_cast<float>(countGlyph), TimeMinimum, TimeMaximum);
}

bool UITextController::IsAskingForInput() const {
    return IsWaitingForInput() && !VelinManager::TextMessage()->IsPassingByItself();
}

// ---- Subscriptions ----

void UITextController::InternalInitialize() {
    Neighbours::Enter<IScenarioTextWindows>(this);
    FollowMessageController();
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { SetTextBodySkinIndex(0); })
        .AddTo(this);
    InterfacePresetChangedAsObservable().Subscribe([this](InterfaceType type) { OnPresetChanged(type); }).AddTo(this);
    WindowInstantiatedAsObservable()
        .Subscribe([this](const Host::Ref<UITextWindow>& window) { FollowSettings(window); })
        .AddTo(this);
}

void UITextController::FollowMessageController() {
    const TextMessageController& message = *VelinManager::TextMessage();
    // A request during a hard skip is dropped whole, so it does not dismiss the open windows
    // either. The two clear requests below are not filtered and still work then.
    TakeWhileVelin(message.OnShowTextRequestedAsObservable())
        .Where([] { return !VelinManager::Sequence()->IsHardSkip(); })
        .Subscribe([this](const TextMessageController::ParamTextRequest& request) {
            DisappearAllWindows();
            OnShowTextRequested(request.Source, *request.ScenarioText);
        })
        .AddTo(this);
    message.OnClearTextRequestedAsObservable()
        .Subscribe([this](const Host::Identity& source) { DisappearWindowsBySource(source); })
        .AddTo(this);
    message.OnClearAllTextRequestedAsObservable().Subscribe([this] { DisappearAllWindows(); }).AddTo(this);
}

void UITextController::FollowSettings(const Host::Ref<UITextWindow>& window) {
    // `StartWith` gives a new window the current preset without waiting for a change. The
    // subscription ends with the window, and also with the controller, because the callback reads
    // the controller's lookup and presets.
    InterfacePresetChangedAsObservable()
        .StartWith(m_currentPresetType)
        .TakeUntilDestroyed(this)
        .Subscribe([this, window](InterfaceType type) {
            window->ApplyPresets(m_windowPresetLookup.Find(m_windowPresets, type));
        })
        .AddTo(window.Get());
    m_reactiveIsForceBack.Subscribe([window](bool isForced) { window->SetForceBack(isForced); }).AddTo(window.Get());
}

void UITextController::OnPresetChanged(InterfaceType type) {
    m_currentPresetType = type;
    const ParamUIPresetText preset = m_interfacePresetLookup.Find(m_interfacePresets, type);
    Place()->SetLocalPosition(preset.Position);
    Place()->SetLocalScale(preset.Scale);
}

// ---- Opening a window ----

void UITextController::OnShowTextRequested(const Host::Identity& source, const ParamTextScenario& line) {
    UITextWindow& window = *CreateWindow();
    // A line that names a button is forced to be a subtitle even if it has a cue, since the voice
    // leaves the button out.
    window.SetIsForceSubtitle(line.IsForceSubtitle() || !IsSpokenWhole(line));
    window.SetInitialState();
    window.SetSource(source);
    window.SetWaveView(&TrackingSpace::Head());
    window.ChangeBodySkin(m_currentTextBodySkinIndex);
    window.SetTextBody(line.Text());
    window.SetBodyFadeForceTime(
        m_useForceTimeTextFade ? m_paramForceTimeTextFade.CalculateTime(CountCharacters(line.Text())) : 0);
    ShowSpeaker(window, line.TargetCharacter());
    StartFades(window);
    window.SetWaveActive(m_isWaveEnabled);
}

void UITextController::ShowSpeaker(UITextWindow& window, int speaker) const {
    // A negative number means no speaker. A number without a row, or a row that does not ask for
    // the full window, is treated in the same way.
    const auto row = speaker >= 0 ? VelinManager::Database()->Characters->DictParams->Find(speaker) : nullptr;
    if (!row || !row->IsShowFullTextWindow) {
        ShowNoSpeaker(window);
        return;
    }
    const CharacterController& characters = *VelinManager::Objects()->Characters();
    const std::string name = characters.GetCharacterName(speaker).value_or("");
    window.SetTextHeader(name);
    window.SetHeaderVisible(!name.empty());
    window.SetColorHeader(characters.IsShouldColoredName(speaker) ? characters.GetColorName(speaker)
                                                                  : m_defaultColorName);
    Host::Ref<BaseEntity> entity;
    Host::Ref<Host::Transform> voicePivot;
    // The return value is not used: if `voicePivot` stays empty, the window gets an empty target,
    // as it does without a speaker.
    characters.TryGetVoiceSource(speaker, entity, voicePivot);
    window.SetTargetFadeTransform(voicePivot);
    window.SetWaveTarget(voicePivot);
}

// Sets the same five properties as `ShowSpeaker`, so neither path leaves one of them undecided.
void UITextController::ShowNoSpeaker(UITextWindow& window) const {
    window.SetHeaderVisible(false);
    window.SetTextHeader("");
    window.SetTargetFadeTransform(nullptr);
    window.SetWaveTarget(nullptr);
    window.SetColorHeader(m_defaultColorName);
}

void UITextController::StartFades(UITextWindow& window) {
    // Fast forward is tested first and wins over the preset, which otherwise decides between a
    // gradual reveal and the whole text at once.
    if (VelinManager::Sequence()->IsFastForward()) {
        window.SkipAppearFade();
    } else if (m_interfacePresetLookup.Find(m_interfacePresets, m_currentPresetType).IsFadeText) {
        window.StartBodyFade(RevealDelay);
    } else {
        window.SkipBodyFade();
    }
}

}  // namespace Fennic::Velin
