/*
 * Shows the state of the pattern game on its panel: the window with its decorations, the remaining
 * lives, the banners and the mood colours. The game drives it step by step. For a banner it calls
 * `SetCutIn`, then a start method, a window routine if one is due, and the matching end method;
 * the type stored by `SetCutIn` links these calls. The window routines raise their own sound
 * events, and closing also removes the lives.
 */
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"

#include "foundation/core/GenericListExtention.h"
#include "game/boot/localization/LocalizedAssetEvents.h"
#include "game/minigames/pattern/Banners.h"
#include "game/minigames/pattern/ObjectMove.h"
#include "game/minigames/pattern/views/SubQuest001BackPanelColorController.h"
#include "game/minigames/pattern/views/SubQuest001CutIn.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::SubQuest {
namespace {

// Seconds.
constexpr float WindowOpening = 0.7f;
constexpr float SubWindowsWaking = 0.2f;
constexpr float DecorationGap = 0.05f;
constexpr float OpenedRest = 0.5f;
// Lets the window's closing get under way before the banner appears in `PlayCloseFailedWindow`.
constexpr float FailedBannerDelay = 0.5f;
constexpr float MiniWindowGap = 0.1f;
constexpr float MiniWindowMove = 0.5f;
constexpr float MoodBlend = 1;

void SwitchOff(std::span<const Host::Ref<Host::SceneObject>> objects) {
    for (const auto& object : objects) {
        object->SetActive(false);
    }
}

}  // namespace

// ---- The window ----

void SubQuest001BackPanel::OnCreated() {
    // Puts the animators into their closed states and hides the decorations, so that the panel
    // starts out shut.
    DisableWindow();
}

void SubQuest001BackPanel::DisableWindow() {
    m_references.MainWindowAnimator->Play("Closed");
    for (const Animator& window : m_references.WindowAnimators) {
        window->Play("Disabled");
    }
    HideDecorations();
}

Host::Task<> SubQuest001BackPanel::OpenWindowRoutine(Token token) {
    // Links the caller's token with the panel's own, so that cancelling either one ends the waits
    // below. The source is a local of the coroutine and so lives as long as they do.
    const auto cancellation = Host::CancellationSource::Linked(token, Lifetime());
    m_references.Sound->Panel.OnBackPanelOpen.Invoke();
    m_references.MainWindowAnimator->Play("OpenWindow");
    co_await Host::Delay(WindowOpening, cancellation.Token());
    for (const Animator& window : m_references.WindowAnimators) {
        window->Play("WakeUp");
        // One frame between the windows staggers their waking: four windows start over four
        // successive frames.
        co_await Host::NextFrame(cancellation.Token());
    }
    co_await Host::Delay(SubWindowsWaking, cancellation.Token());
    co_await EnableDecrators(cancellation.Token());
    co_await Host::Delay(OpenedRest, cancellation.Token());
}

// Never waits: the task is complete once the animation has been started. A caller that needs the
// window to be shut must add a delay of its own.
Host::Task<> SubQuest001BackPanel::CloseWindowRoutine(Token) {
    m_references.Sound->Panel.OnBackPanelSuccessClose.Invoke();
    HideLife();
    m_references.MainWindowAnimator->Play("FadeOutWindow");
    co_return;
}

Host::Task<> SubQuest001BackPanel::CloseFailedWindowRoutine(Token) {
    m_references.Sound->Panel.OnBackPanelFailedClose.Invoke();
    // Unlike the close after a win, this one takes the decorations away at once.
    HideDecorations();
    HideLife();
    m_references.MainWindowAnimator->Play("CloseWindow");
    co_return;
}

// Runs the opening on the panel's own lifetime token, so it needs no token from a caller. The
// banner stays for as long as the window takes to open.
Host::Task<> SubQuest001BackPanel::PlayOpenWindow() {
    SetCutIn(CutInType::GameStart);
    StartCutInA();
    co_await OpenWindowRoutine(Lifetime());
    EndCutInA();
}

// Here the closing starts before the banner. In the game's own `PlayCutInA` the banner comes first
// and the window closes at its end.
Host::Task<> SubQuest001BackPanel::PlayCloseSuccessWindow() {
    SetCutIn(CutInType::GameClear);
    co_await CloseWindowRoutine(Lifetime());
    co_await PlayA();
}

Host::Task<> SubQuest001BackPanel::PlayCloseFailedWindow() {
    SetCutIn(CutInType::GameOver);
    co_await CloseFailedWindowRoutine(Lifetime());
    co_await Host::Delay(FailedBannerDelay, Lifetime());
    co_await PlayA();
}

// ---- Decorations and mini windows ----

Host::Task<> SubQuest001BackPanel::EnableDecrators(Token token) {
    co_await Host::Delay(m_params.DecorationEnableDelayTime, token);
    // The decorations appear one by one: ten of them take about 10 * 0.05 = 0.5 seconds, on top of
    // the two configured delays around them.
    for (const ObjectRef& decoration : m_references.Decorations) {
        decoration->SetActive(true);
        co_await Host::Delay(DecorationGap, token);
    }
    // The list of places is either empty, and then the mini windows stay where they are, or as
    // long as the list of mini windows, so `index` stays in range.
    for (std::size_t index = 0; const glm::vec3& place : DrawMiniWindowPlaces()) {
        m_references.MiniWindows[index++]->Place()->SetPosition(place);
    }
    SwitchOff(m_references.MiniWindows);
    co_await Host::Delay(m_params.DecorationWindowTime, token);
}

void SubQuest001BackPanel::HideDecorations() const {
    SwitchOff(m_references.Decorations);
    SwitchOff(m_references.MiniWindows);
}

Host::Task<> SubQuest001BackPanel::ShuffleMiniWindowsAsync() {
    // All places are drawn once, before the first move, so the windows share out a single draw of
    // pivots.
    for (std::size_t index = 0; const glm::vec3& place : DrawMiniWindowPlaces()) {
        Host::Transform* const window = m_references.MiniWindows[index++]->Place();
        // The move is not awaited, so moves overlap: each takes 0.5 seconds, but the next starts
        // after 0.1. The method returns 0.1 seconds after the last start, while that window still
        // has about 0.4 seconds to go.
        ObjectMove(window, window->Position(), place, MiniWindowMove, Host::Ease::InOutQuad, Lifetime()).Forget();
        co_await Host::Delay(MiniWindowGap, Lifetime());
    }
}

/// Returns the place of another random pivot for each mini window, or nothing when there are too few pivots.
std::vector<glm::vec3> SubQuest001BackPanel::DrawMiniWindowPlaces() const {
    const std::vector<ObjectRef> pivots = GenericListExtention::Shuffle(m_references.MiniWindowsPivots);
    std::vector<glm::vec3> places;
    // Taking more elements from a span than it has is undefined, hence the test. With five pivots
    // and three windows, the first three shuffled pivots are used; with two pivots, the result is
    // empty.
    if (pivots.size() >= m_references.MiniWindows.size()) {
        for (const ObjectRef& pivot : std::span(pivots).first(m_references.MiniWindows.size())) {
            places.push_back(pivot->Place()->Position());
        }
    }
    return places;
}

// ---- Lives ----

void SubQuest001BackPanel::LifeReflesh(int count) {
    // Removes the icons of an earlier call first, so that repeated calls do not pile them up. A
    // count of zero or less leaves none.
    HideLife();
    for (int index = 0; index < count; ++index) {
        const ObjectRef life = Host::Clone(m_references.LifePrefab, m_references.LifePivot);
        // Icons stand in a row along x from the pivot: with a margin of 0.1 the third one, index
        // 2, is at 0.2.
        life->Place()->SetLocalPosition({m_params.LifeMargin * static_cast<float>(index), 0, 0});
        m_lifes.push_back(life->Get<Host::StateAnimator>());
    }
    // Has to follow `HideLife`, which sets the count to zero.
    m_currentLife = count;
}

void SubQuest001BackPanel::SubLife() {
    m_references.Sound->Game.OnLifeLost.Invoke();
    // The event above is raised even with no life left on the panel, but this test keeps the index
    // from falling below zero.
    if (m_currentLife > 0) {
        // Lives are locked from the end of the row: with three left, the count drops to 2 and
        // `m_lifes[2]` is locked. The locked icon stays in the list until `HideLife`.
        m_lifes[--m_currentLife]->Play("Lock");
        Caution();
    }
}

void SubQuest001BackPanel::HideLife() {
    // The exchange empties the member before the first icon is destroyed, so the list never holds
    // icons that are already gone. Empty references are passed over.
    for (const Animator& life : std::exchange(m_lifes, {})) {
        if (life) {
            Host::Destroy(life->Self());
        }
    }
    m_currentLife = 0;
}

void SubQuest001BackPanel::Caution() {
    if (m_references.CautionAnimator) {
        m_references.CautionAnimator->Play("Caution");
    }
}

// ---- Banners ----

void SubQuest001BackPanel::SetCutIn(CutInType type) {
    // Stored before the search, so the sounds follow the new type even if the settings have no
    // entry for it. In that case the texts and colours of the banner before remain.
    m_currentCutInType = type;
    const auto& entries = m_cutInSetting->CutInElements;
    const auto entry = std::ranges::find(entries, type, &SubQuest001CutInSetting::CutInElement::Type);
    if (entry == entries.end()) {
        return;
    }
    // Banners of kind A show two sprites, those of kind B only the first.
    if (entry->IsA) {
        m_references.CutInTextA_0->SetReference(entry->Sprite0);
        m_references.CutInTextA_1->SetReference(entry->Sprite1);
    } else {
        m_references.CutInTextB->SetReference(entry->Sprite0);
    }
    const auto surface = (entry->IsA ? m_references.CutInARenderer : m_references.CutInBRenderer)->OwnMaterial();
    surface->SetColor("_BaseColor", entry->Color.WithAlpha(1));
    // The alpha is set after the scaling, so the intensity rate cannot change it.
    surface->SetColor("_EmissionColor", (entry->Color * entry->IntensityRate).WithAlpha(1));
}

void SubQuest001BackPanel::StartCutInA() {
    // Looks up the sound by the stored type, so `SetCutIn` must have been called for this banner
    // already. The same holds for the end and for kind B.
    CallCutInStartSound();
    m_references.CutIn->StartCutInA();
}

void SubQuest001BackPanel::EndCutInA() {
    CallCutInEndSound();
    m_references.CutIn->EndCutInA();
}

void SubQuest001BackPanel::StartCutInB() {
    CallCutInStartSound();
    m_references.CutIn->StartCutInB();
}

void SubQuest001BackPanel::EndCutInB() {
    CallCutInEndSound();
    m_references.CutIn->EndCutInB();
}

// Takes its length from the panel's own parameters, not from the timing settings that the game
// uses for its banners.
Host::Task<> SubQuest001BackPanel::PlayA() {
    StartCutInA();
    co_await Host::Delay(m_params.CutInTime, Lifetime());
    EndCutInA();
}

Host::Task<> SubQuest001BackPanel::PlayB() {
    StartCutInB();
    co_await Host::Delay(m_params.CutInTime, Lifetime());
    EndCutInB();
}

void SubQuest001BackPanel::CallCutInStartSound() const {
    // A type without a banner entry stays silent. `onStart` points to a member of `CutInEvents`
    // and so selects the hook that belongs to the type.
    if (const Banner* const banner = Banner::Of(m_currentCutInType)) {
        (m_references.Sound->Cutin.*banner->onStart).Invoke();
    }
}

void SubQuest001BackPanel::CallCutInEndSound() const {
    if (const Banner* const banner = Banner::Of(m_currentCutInType)) {
        (m_references.Sound->Cutin.*banner->onEnd).Invoke();
    }
}

// ---- Moods ----

void SubQuest001BackPanel::ChangeColor(Mood mood, bool instant) const {
    // An instant change skips the blend, which otherwise takes `MoodBlend`, one second.
    if (instant) {
        ColorController()->ChangeStateInstant(mood);
    } else {
        ColorController()->ChangeState(mood, MoodBlend);
    }
}

}  // namespace Fennic::Solvane::SubQuest
