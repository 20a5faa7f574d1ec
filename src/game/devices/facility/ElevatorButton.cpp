/*
 * Drives a lift button through two largely separate flows. Focus changes fold and unfold it in
 * steps, and a completed long hold starts a press that plays a sequence and lasts until that is
 * over. Initialize has to come first: it stores the plate's size, paints the resting look, picks
 * the sequences and only then subscribes to the touch button. Colours follow availability, touch
 * and presses, while the alpha of the small picture and the name belongs to the focus flow.
 */
#include "game/devices/facility/ElevatorButton.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "host/panel/TextVisual.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "host/streams/TimeStreams.h"
#include "host/tweens/Sequence.h"

namespace Fennic::Solvane::Elevator {
namespace {

using Picture = Host::Ref<Host::SpriteVisual>;

constexpr float AfterglowTime = 0.15f;  // seconds for which a button stays lit after its sequence

float AlphaOf(const Picture& picture) {
    return picture->OwnMaterial()->MainColor().a;
}

void SetAlpha(const Picture& picture, float alpha) {
    picture->OwnMaterial()->SetMainColor(picture->OwnMaterial()->MainColor().WithAlpha(alpha));
}

Host::Tween Fade(const Picture& picture, float alpha, float seconds) {
    // The picture is captured by value, because the tween calls these functions after Fade has
    // returned.
    return Host::Tween::To([picture] { return AlphaOf(picture); }, [picture](float value) { SetAlpha(picture, value); },
                           alpha, seconds);
}

template <class T>
T Choose(const std::vector<T>& list, int index, const char* name) {
    // An empty list accepts any index and yields an empty value, so a button may lack a trip or a
    // refusal. With three entries, 0 to 2 are valid, and -1 or 3 throws.
    if (!list.empty() && (index < 0 || index >= std::ssize(list))) {
        throw Host::ArgumentOutOfRangeException(name, index);
    }
    return list.empty() ? T() : list[index];
}

}  // namespace

// ---- Setting up ----

void ElevatorButton::Initialize(ElevatorButtonState buttonState, int movableIndex, int notMovableIndex) {
    m_elevatorButtonState = buttonState;
    // Taken before anything resizes the plate, since every later size is computed from it.
    m_backgroundBaseSize = m_backgroundRenderer->Size();
    // Must precede ShowAtRest, which chooses the colours by availability.
    UpdateAvailability(buttonState != ElevatorButtonState::NotAvailable);
    ShowAtRest();
    m_currentMovableSequence = Choose(m_sequenceWhenMovableList, movableIndex, "movableIndex");
    m_currentNotMovableSequence = Choose(m_sequenceWhenNotMovableList, notMovableIndex, "notMovableIndex");
    // Comes last, so that an index that throws above leaves the button without subscriptions.
    Bind();
}

void ElevatorButton::ShowAtRest() {
    const ElevatorButtonSkinSet& skin = *m_buttonSkinSet;
    m_localizeFloorTextContainer->SetReference(m_localizedFloorName);
    m_smallFloorRenderer->SetSprite(m_floorImage);
    m_largeFloorRenderer->SetSprite(m_floorImage);
    m_backgroundRenderer->SetSprite(skin.BackgroundNormalImage());
    m_glowRenderer->SetSprite(skin.GlowImage());

    const auto floor =
        m_isAvailable ? skin.AvailableNotInteractedFloorImageColor() : skin.NotAvailableFloorImageColor();
    m_largeFloorRenderer->OwnMaterial()->SetMainColor(floor);
    Paint(floor, m_isAvailable ? skin.AvailableNotInteractedBackgroundColor() : skin.NotAvailableBackgroundColor());
    // Paint keeps the alpha of the name and the small picture, so both have to be hidden
    // explicitly.
    m_floorText->SetAlpha(0);
    SetAlpha(m_smallFloorRenderer, 0);
    SetAlpha(m_glowRenderer, 0);
}

void ElevatorButton::Bind() {
    const auto isAvailable = [this] { return m_isAvailable; };
    m_customDirectInteractable->ReactiveIsFocused()
        .Where(isAvailable)
        .Subscribe([this](bool isFocused) { FocusAsync(isFocused, m_focusing.Start().Token()).Forget(); })
        .AddTo(this);
    Host::Watch([this] { return IsInteracting(); })
        .Where(isAvailable)
        .Subscribe([this] { PaintByTouch(); })
        .AddTo(this);
    m_customDirectInteractable->OnLongHoldCompletedAsObservable()
        .Where([this] { return m_isAvailable && !m_isActivated; })
        .Subscribe([this] { ProcessActivateAsync(Lifetime()).Forget(); })
        .AddTo(this);
}

bool ElevatorButton::IsInteracting() const {
    return m_customDirectInteractable->IsInteracting();
}

void ElevatorButton::UpdateAvailability(bool isAvailable) {
    m_isAvailable = isAvailable;
    m_customDirectInteractable->UpdateFocusAbility(isAvailable);
    UpdateInteractability(isAvailable);
}

void ElevatorButton::UpdateInteractability(bool isInteractable) {
    m_customDirectInteractable->UpdateInteractAbility(isInteractable);
    if (!isInteractable) {
        m_customDirectInteractable->ForceCancelInteract();
    }
}

// ---- Unfolding and folding ----

// The button cannot be touched meanwhile. A newer focus change takes the running step to its end, and goes on from
// there.
Host::Task<> ElevatorButton::FocusAsync(bool isFocused, Host::CancellationToken token) {
    std::array steps{&ElevatorButton::FadeLargeImage, &ElevatorButton::ResizePlate, &ElevatorButton::FadeName};
    if (!isFocused) {
        // Unfolding clears the large picture, widens the plate and then shows the name. Folding
        // runs backwards, so the name is gone before the plate narrows beneath it. With the
        // default durations, either way takes 3 × 0.15 = 0.45 s.
        std::ranges::reverse(steps);
    }
    UpdateInteractability(false);
    for (const auto step : steps) {
        co_await (this->*step)(isFocused).LinkTo(this).Async(token);
    }
    UpdateInteractability(true);
}

Host::Tween ElevatorButton::FadeLargeImage(bool isFocused) {
    return isFocused ? Fade(m_largeFloorRenderer, 0, m_largeImageFadeOutDuration)
                     : Fade(m_largeFloorRenderer, 1, m_largeImageFadeInDuration);
}

Host::Tween ElevatorButton::ResizePlate(bool isFocused) {
    return Host::Tween::To([this] { return m_backgroundRenderer->Size(); },
                           [this](const glm::vec2& size) { m_backgroundRenderer->SetSize(size); },
                           m_backgroundBaseSize * glm::vec2(isFocused ? m_backgroundLargeRatio : 1, 1),
                           isFocused ? m_backgroundLargeDuration : m_backgroundSmallDuration);
}

Host::Tween ElevatorButton::FadeName(bool isFocused) {
    const float alpha = isFocused ? 1 : 0;
    // Join runs the name's fade alongside the picture's, so this step lasts as long as the longer
    // of the two.
    return Host::Sequence()
        .Append(Fade(m_smallFloorRenderer, alpha, isFocused ? m_smallImageFadeInDuration : m_smallImageFadeOutDuration))
        .Join(Host::Tween::To([this] { return m_floorText->GetColor().a; },
                              [this](float value) { m_floorText->SetAlpha(value); }, alpha,
                              isFocused ? m_textFadeInDuration : m_textFadeOutDuration));
}

// ---- A press ----

Host::Task<> ElevatorButton::ProcessActivateAsync(Host::CancellationToken token) {
    // Set before the first wait, so that the filter in Bind already rejects a second hold.
    m_isActivated = true;
    Paint(m_buttonSkinSet->ActivatedFloorImageColor(), m_buttonSkinSet->ActivatedBackgroundColor());
    m_backgroundRenderer->SetSprite(m_buttonSkinSet->BackgroundHighlightImage());
    SetAlpha(m_glowRenderer, 1);
    // Not awaited: the glow fades while the sequence plays, and can outlast a short press.
    Fade(m_glowRenderer, 0, m_glowColorDuration).LinkTo(this);

    co_await PlaySequenceAsync(token);
    // Even a press without a sequence is therefore visible for a moment.
    co_await Host::Delay(AfterglowTime, token);

    // The hand may have left or stayed during the sequence, so the colours are chosen by what it
    // does now.
    PaintByTouch();
    m_backgroundRenderer->SetSprite(m_buttonSkinSet->BackgroundNormalImage());
    m_isActivated = false;
}

Host::Task<> ElevatorButton::PlaySequenceAsync(Host::CancellationToken token) {
    const bool isTrip = m_elevatorButtonState == ElevatorButtonState::AvailableAndMovable;
    const Sequence sequence = isTrip ? m_currentMovableSequence : m_currentNotMovableSequence;
    // Returning here still lets the caller show the press and reset the button.
    if (!sequence || m_elevatorButtonState == ElevatorButtonState::NotAvailable) {
        co_return;
    }
    // Asked before Play, which can change the answer. A sequence that ends at once is no longer
    // processing afterwards, and only this value shows that the trip took place. A refusal is
    // never published.
    const bool mayPlay = sequence->IsPlayable();
    sequence->Play();
    if (isTrip && (mayPlay || sequence->IsProcessing())) {  // it plays, has played already, or waits for its turn
        m_activatedSubject.Publish(m_floorNumber);
    }
    // The reference is tested on each check, so the wait also ends if the sequence disappears
    // meanwhile.
    co_await Host::WaitWhile([sequence] { return sequence && sequence->IsProcessing(); }, token);
}

// ---- Colours. How much is seen of the small picture and the name is up to the focus alone ----

void ElevatorButton::Paint(const Host::Color& floor, const Host::Color& plate) const {
    // A picture that is halfway through its fade, at alpha 0.5, gets the new tint and stays at
    // 0.5. The large picture is not repainted and keeps the tint from ShowAtRest.
    m_smallFloorRenderer->OwnMaterial()->SetMainColor(floor.WithAlpha(AlphaOf(m_smallFloorRenderer)));
    m_floorText->SetColor(floor.WithAlpha(m_floorText->GetColor().a));
    m_backgroundRenderer->OwnMaterial()->SetMainColor(plate);
}

// Knows only the colours of an available button; ShowAtRest paints the others.
void ElevatorButton::PaintByTouch() const {
    const ElevatorButtonSkinSet& skin = *m_buttonSkinSet;
    if (IsInteracting()) {
        Paint(skin.AvailableInteractedFloorImageColor(), skin.AvailableInteractedBackgroundColor());
    } else {
        Paint(skin.AvailableNotInteractedFloorImageColor(), skin.AvailableNotInteractedBackgroundColor());
    }
}

}  // namespace Fennic::Solvane::Elevator
