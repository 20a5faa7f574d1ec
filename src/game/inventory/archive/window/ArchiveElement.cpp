/*
 * Draws one catalogue place from its record, fades it in and out, and passes touches on to
 * subscribers. The look follows a copy of the record's state, taken on each update, and the hover
 * and background code judge by that copy too. Alpha and noise offset are kept in fields, which the
 * tweens read as their start and write back through the setters. Hiding kills both tweens, so a
 * fade that is still awaited must check whether the element is still shown before it goes on.
 */
#include "game/inventory/archive/window/ArchiveElement.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {
namespace {

// The background's "_NoiseOffset" runs through these three when an element appears.
constexpr float NoiseWhileHidden = -0.2f;
constexpr float NoiseWhenShown = 0.2f;
constexpr float NoiseAtRest = 0.002f;

/// The value holds whichever material the visual wears.
void Override(Host::Visual& visual, Host::Property property, float value) {
    // The existing overrides are read, changed and written back, because `_Alpha` and
    // `_NoiseOffset` are set on the same visual. Starting from an empty set would lose the other
    // value.
    Host::Overrides overrides = visual.SlotOverrides();
    overrides.SetFloat(property, value);
    visual.SetSlotOverrides(std::move(overrides));
}

}  // namespace

void ShowImage(Host::Visual& visual, const Host::Ref<Host::Texture>& image) {
    // Assigned even when it is null, so that the material does not keep the previous image.
    visual.OwnMaterial()->SetMainTexture(image);
    visual.SetEnabled(image != nullptr);
}

// ---- The look ----

void ArchiveElement::Initialize(int pageNumber, ArchiveDtoPtr archiveDto) {
    m_pageNumber = pageNumber;
    UpdateElementState(std::move(archiveDto));
}

void ArchiveElement::UpdateElementState(ArchiveDtoPtr newArchiveDto) {
    m_archiveDto = std::move(newArchiveDto);
    // A copy: if the record changes later, the look and the hover behaviour stay as they are until
    // the next call.
    m_archiveState = m_archiveDto->ArchiveState;
    // Relies on `Unknown` being the lowest and `CanOpen` the highest value of the enum. A state
    // added outside this range would leave the look as it was.
    if (m_archiveState < ArchiveState::Unknown || m_archiveState > ArchiveState::CanOpen) {
        return;
    }
    ShowThumbnail();
    ShowBackground();
    ShowTexts();
    ShowConditions();
    m_lockedStateRenderer->SetEnabled(!IsReleased(m_archiveState));
    m_canUnlockStateRenderer->SetEnabled(m_archiveState == ArchiveState::CanOpen);
    m_archiveRankRenderer->SetSprite(m_rankSkin->BadgeOf(m_archiveDto->Entity, IsReleased(m_archiveState)));
    // Must come last. `ShowTexts` sets whole colours, which bring their own alpha, so an update
    // during a fade could otherwise make the texts jump.
    SetAlpha(m_alpha);
}

void ArchiveElement::ShowThumbnail() {
    const ArchiveEntity& paper = m_archiveDto->Entity;
    // Three cases: a released paper has its normal image, an unreleased one the grayed image, and
    // an unknown one none at all, which also disables the visual.
    const auto& image = IsReleased(m_archiveState) ? paper.NormalElementImage : paper.GrayOutElementImage;
    ShowImage(*m_imageRenderer, m_archiveState == ArchiveState::Unknown ? nullptr : image);
}

void ArchiveElement::ShowBackground() {
    // Only a released paper changes its material under the hand. A locked one answers with the
    // panel of conditions instead.
    const auto& released = m_isHovered ? m_hoveredMaterial : m_releasedBaseMaterial;
    m_backgroundMeshRenderer->SetSharedMaterial(IsReleased(m_archiveState) ? released : m_lockedBaseMaterial);
}

void ArchiveElement::ShowTexts() {
    const ArchiveEntity& paper = m_archiveDto->Entity;
    const bool isUnknown = m_archiveState == ArchiveState::Unknown;
    m_titleLocalizeStringEvent->SetReference(isUnknown ? m_unknownArchiveLocalizedString : paper.TitleText());
    m_titleText->SetColor(IsReleased(m_archiveState) ? m_releasedTextColor : m_lockedTextColor);
    if (const auto label = m_classificationData->LabelOf(paper.GetMaterialClassificationType())) {
        m_materialClassificationLocalizeStringEvent->SetReference(label->text);
        m_materialClassificationText->SetColor(IsReleased(m_archiveState) ? label->color : m_lockedTextColor);
    }
}

// Fills the panel's lines slot by slot. An unknown paper has the placeholder in slot 0 and empty
// texts in the others, so one line without a tick remains. For a known paper a slot with an empty
// text is hidden, and a tick needs both a text and a set flag.
void ArchiveElement::ShowConditions() {
    const std::array lines{&m_firstReleaseConditionViewData, &m_secondReleaseConditionViewData,
                           &m_thirdReleaseConditionViewData};
    const bool isUnknown = m_archiveState == ArchiveState::Unknown;
    // `lines` has three entries, so `ConditionSlots` must not be greater than three.
    for (std::size_t slot = 0; slot < ConditionSlots; ++slot) {
        const Host::TextRef placeholder = slot == 0 ? m_unknownArchiveLocalizedString : Host::TextRef();
        const Host::TextRef& text =
            isUnknown ? placeholder : m_archiveDto->Entity.ReleaseConditionElements()[slot].ReleaseConditionText();
        lines[slot]->ReleaseConditionLocalizeStringEvent->SetReference(text);
        lines[slot]->ReleaseConditionText->SetEnabled(!text.IsEmpty());
        lines[slot]->ReleasedCheckRenderer->SetEnabled(!isUnknown && !text.IsEmpty() &&
                                                       m_archiveDto->ReleaseConditionFlags[slot]);
    }
}

// ---- Showing and hiding ----

Host::Task<> ArchiveElement::ShowAsync(float duration, Host::CancellationToken cancellationToken) {
    if (!m_archiveDto) {
        co_return;
    }
    // Set before the wait, so that a `Hide` during the fade can clear it again.
    m_isShowed = true;
    SetInteractable(true);
    Self()->SetActive(true);
    m_noiseTween = TweenNoiseOffset(NoiseWhenShown, duration);
    m_fadeTween =
        Host::Tween::To([this] { return m_alpha; }, [this](float alpha) { SetAlpha(alpha); }, 1, duration).LinkTo(this);
    co_await m_fadeTween.Async(cancellationToken);
    // After a `Hide` during the fade, the settling tween must not start, as it would move the
    // offset away from its hidden value.
    if (m_isShowed) {
        m_noiseTween = TweenNoiseOffset(NoiseAtRest, duration);
    }
}

void ArchiveElement::Hide() {
    m_isShowed = false;
    // Both tweens end before the values are reset. A running one would go on writing over the
    // hidden alpha and offset.
    m_noiseTween.Kill();
    m_fadeTween.Kill();
    SetAlpha(0);
    SetNoiseOffset(NoiseWhileHidden);
    SetInteractable(false);
    // Switched off directly, without the closing animation. Its own active flag would otherwise
    // outlast the hiding, and the panel could reappear with the element.
    m_releaseConditionObject->SetActive(false);
    Self()->SetActive(false);
}

void ArchiveElement::SetAlpha(float alpha) {
    static const Host::Property Alpha("_Alpha");
    m_alpha = alpha;
    for (const auto& mark : {m_archiveRankRenderer, m_canUnlockStateRenderer, m_lockedStateRenderer}) {
        mark->SetColor(mark->GetColor().WithAlpha(alpha));
    }
    m_titleText->SetAlpha(alpha);
    m_materialClassificationText->SetAlpha(alpha);
    Override(*m_backgroundMeshRenderer, Alpha, alpha);
}

void ArchiveElement::SetNoiseOffset(float offset) {
    static const Host::Property NoiseOffset("_NoiseOffset");
    m_noiseOffset = offset;
    Override(*m_backgroundMeshRenderer, NoiseOffset, offset);
}

// Ends the running noise tween first, so that two never drive the offset at once. The new one
// starts from the stored offset, which avoids a jump.
Host::Tween ArchiveElement::TweenNoiseOffset(float end, float duration) {
    m_noiseTween.Kill();
    return Host::Tween::To([this] { return m_noiseOffset; }, [this](float offset) { SetNoiseOffset(offset); }, end,
                           duration)
        .LinkTo(this);
}

// ---- Touches ----

void ArchiveElement::OnCreated() {
    m_releaseConditionObject->SetActive(false);
    const auto& button = *m_customDirectInteractable;
    button.OnHoverEnteredAsObservable().Subscribe([this] { OnHoverEntered(); }).AddTo(this);
    button.OnHoverExitedAsObservable().Subscribe([this] { OnHoverExited(); }).AddTo(this);
    button.OnHoldEnteredAsObservable().Subscribe([this] { m_holdEnteredSubject.Publish(this); }).AddTo(this);
}

void ArchiveElement::SetInteractable(bool isInteractable) {
    const bool isOn = isInteractable && m_archiveDto;
    if (!isOn) {
        m_customDirectInteractable->ForceCancelInteract();
    }
    m_customDirectInteractable->UpdateInteractAbility(isOn);
}

void ArchiveElement::OnHoverEntered() {
    m_isHovered = true;
    if (!IsReleased(m_archiveState)) {
        // A closing left from the previous hover would switch the panel off at its end, although
        // the hand is back.
        m_panelClosing.Cancel();
        m_releaseConditionObject->SetActive(true);
        m_releaseConditionAnimator->Play(m_frameInStateName);
    }
    ShowBackground();
    m_hoverEnteredSubject.Publish(this);
}

void ArchiveElement::OnHoverExited() {
    m_isHovered = false;
    // Asks the panel and not the state: the paper may have been released while the hand was on it,
    // and the open panel must still close.
    if (m_releaseConditionObject->IsActiveSelf()) {
        CloseReleaseConditionAsync().Forget();
    }
    ShowBackground();
    m_hoverExitedSubject.Publish(this);
}

Host::Task<> ArchiveElement::CloseReleaseConditionAsync() {
    // The run ends with the component or when a new hover cancels the slot.
    const auto run = m_panelClosing.Start(Lifetime());
    co_await m_releaseConditionAnimator->PlayToEndAsync(m_frameOutStateName, {.isPastEnd = true, .token = run.Token()});
    m_releaseConditionObject->SetActive(false);
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
