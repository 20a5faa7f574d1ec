/*
 * Takes one chapter's picture through its states, touches and fades. Initialize stores the record
 * and, except for a junction, chooses the picture and subscribes to the button, whose events the
 * handlers turn into lights and published events. Shows, hides and state changes all start their
 * fades through m_fading, so a newer one displaces the one still running. m_openState has the last
 * word on the lights: SetLights leaves them dark unless the chapter can be chosen.
 */
#include "game/memory_room/chart/DezuzadChapterNode.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/memory_room/chart/FadePicture.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

#include <fmt/format.h>

namespace Fennic::Solvane::MemoryRoom {

using enum DezuzadOpenState;

void DezuzadChapterNode::Initialize(const DezuzadChapterDto& chapterDto, DezuzadOpenState openState,
                                    Host::Ref<IDezuzadChapterNodeBrowser> browser) {
    constexpr std::size_t Looks = 3;
    // Checked before anything is stored, so a short list leaves the node unchanged. SetThumbnail
    // relies on this, as it does not check the list's size itself.
    if (m_thumbnailMaterialList.size() < Looks) {
        throw Host::IndexOutOfRangeException("A chapter node needs three thumbnail materials.");
    }
    m_chapterEntity = chapterDto.DezuzadChapterEntity;
    m_worldType = chapterDto.WorldType;
    m_openState = openState;
    m_dezuzadChapterNodeBrowser = std::move(browser);

    SetObjectName(fmt::format("Chapter{}", m_chapterEntity.SequenceId));
    // The record gives only x and y; the depth stays as it was.
    Place()->SetLocalPosition({m_chapterEntity.InstantiatePosition, Place()->LocalPosition().z});
    m_interactable->Self()->SetActive(!IsJunction());
    m_branchPointLightObject->SetActive(IsJunction());
    if (!IsJunction()) {
        SetThumbnail(openState);
        ControlInteractability(openState == OpenedAndSatisfied);
        ListenToButton();
    }
}

// ---- The button ----

void DezuzadChapterNode::ControlInteractability(bool isInteractable) {
    if (!IsJunction()) {
        m_interactable->UpdateInteractAbility(isInteractable);
        if (!isInteractable) {
            SetLights(Light::Resting);  // the button no longer tells when the hand leaves it
        }
    }
}

// Each call adds another set of subscriptions that lasts as long as the node. A node is therefore
// to be initialised once, or one touch would be reported twice.
void DezuzadChapterNode::ListenToButton() {
    m_interactable->OnHoverEnteredAsObservable().Subscribe([this] { OnHoverEntered(); }).AddTo(this);
    // Hover and press both end in OnZoneLeft because either can be the last to end. If the hover
    // ends during a press, nothing happens until the press ends too.
    m_interactable->OnHoverExitedAsObservable().Subscribe([this] { OnZoneLeft(); }).AddTo(this);
    m_interactable->OnPressExitedAsObservable().Subscribe([this] { OnZoneLeft(); }).AddTo(this);
    m_interactable->OnLongHoldCompletedAsObservable().Subscribe([this] { OnLongHoldCompleted(); }).AddTo(this);
}

void DezuzadChapterNode::OnHoverEntered() {
    if (!m_dezuzadChapterNodeBrowser->IsAlreadyHovered()) {
        m_hoverEnteredSubject.Publish(this);
        SetLights(Light::Hovered);
    }
}

// A hand that reaches past the picture has left the thin zone before it, and still holds the chapter.
void DezuzadChapterNode::OnZoneLeft() {
    if (!m_interactable->IsInteracting()) {
        // This also goes out when OnHoverEntered ignored the hand because of another hovered node,
        // so subscribers can receive an exit without an entry.
        m_hoverExitedSubject.Publish(this);
        SetLights(Light::Resting);
    }
}

void DezuzadChapterNode::OnLongHoldCompleted() {
    const DezuzadChapterType type = m_chapterEntity.ChapterType;
    if (type == DezuzadChapterType::ThemeSong) {
        Velin::VelinManager::States()->LockAutoSave(this);  // watching a song must not move the saved game
    }
    // A branch start stands for another sequence: with SequenceId 1101 and AltSequenceId 2101, a
    // WorldBranchStart publishes 2101, while other types publish 1101.
    m_activatedSubject.Publish(type == DezuzadChapterType::WorldBranchStart ? m_chapterEntity.AltSequenceId
                                                                            : m_chapterEntity.SequenceId);
}

// ---- The look ----

void DezuzadChapterNode::SetThumbnail(DezuzadOpenState openState) {
    const int state = std::to_underlying(openState);
    if (openState < NotOpenedAndUnrecognizable || openState > OpenedAndSatisfied) {
        throw Host::ArgumentOutOfRangeException("openState", state);
    }
    // The lowest state uses no material, so the list begins one state later: value 1 takes entry
    // 0, and value 3 takes entry 2.
    m_dezuzadImageRenderer->SetSharedMaterial(openState == NotOpenedAndUnrecognizable
                                                  ? nullptr
                                                  : m_thumbnailMaterialList[static_cast<std::size_t>(state - 1)]);
    m_dezuzadImageRenderer->SetSprite(openState == OpenedAndSatisfied ? m_chapterEntity.NormalThumbnail
                                                                      : m_chapterEntity.GrayOutThumbnail);
}

void DezuzadChapterNode::SetLights(Light light) const {
    const DezuzadChapterType type = m_chapterEntity.ChapterType;
    // A request for Resting or Hovered only counts for a selectable chapter. Branch chapters use
    // the same light for both, so a hover does not change them.
    const bool isLit = light != Light::Off && m_openState == OpenedAndSatisfied && !IsJunction();
    const bool isBranch = type == DezuzadChapterType::WorldBranchStart || type == DezuzadChapterType::DayStraddleStart;
    m_normalNeutralParticleObject->SetActive(isLit && !isBranch && light == Light::Resting);
    m_normalHoveredParticleObject->SetActive(isLit && !isBranch && light == Light::Hovered);
    m_branchLightParticleObject->SetActive(isLit && isBranch);
}

Host::Task<> DezuzadChapterNode::UpdateOpenStateAsync(DezuzadOpenState openState, float duration, Token token) {
    if (m_openState == openState || IsJunction()) {
        co_return;
    }
    SetLights(Light::Off);
    // Must be set before the node is shown again, because waking the object calls OnEnabled, and
    // SetLights then reads the new state.
    m_openState = openState;
    // Each fade gets half the time, so 1.5 seconds become 0.75 out and 0.75 in. If a newer show or
    // hide takes over, the picture still changes and the sound still plays, but the fade-in is
    // skipped so that the newer request decides what is visible.
    const bool isUndisturbed = co_await FadeOutAsync(duration / 2, token);
    SetThumbnail(m_openState);
    FNSound::SoundManager::SE()->Play2D(m_stateChangeCueName);
    if (isUndisturbed) {
        co_await ShowWithSpecificAsync(duration / 2, token);
    }
}

// ---- Showing and hiding ----

Host::Task<> DezuzadChapterNode::ShowAsync(bool playAnimation, Token token) {
    return ShowWithSpecificAsync(playAnimation ? m_fadeInDuration : 0, std::move(token));
}

Host::Task<> DezuzadChapterNode::ShowWithSpecificAsync(float duration, Token token) {
    // Taking the slot before waking the object makes any older fade-out outdated, so it cannot
    // switch the object off again.
    const auto run = m_fading.Start(token);
    Self()->SetActive(true);
    if (!IsJunction()) {
        co_await FadePictureAsync(m_dezuzadImageRenderer, {.alpha = 1, .seconds = duration}, run);
    }
}

Host::Task<> DezuzadChapterNode::HideAsync(bool playAnimation, HoverDirectionType /*hoverDirectionType*/, Token token) {
    return HideWithSpecificAsync(playAnimation ? m_fadeOutDuration : 0, std::move(token));
}

Host::Task<> DezuzadChapterNode::HideWithSpecificAsync(float duration, Token token) {
    co_await FadeOutAsync(duration, std::move(token));
}

Host::Task<bool> DezuzadChapterNode::FadeOutAsync(float duration, Token token) {
    // A junction has no picture to fade, so it takes zero seconds but still passes through the
    // slot and is switched off below.
    const PictureFade fade{.alpha = 0, .seconds = IsJunction() ? 0 : duration, .ease = m_fadeOutEase};
    const bool isNewest = co_await FadePictureAsync(m_dezuzadImageRenderer, fade, m_fading.Start(token));
    if (isNewest) {
        Self()->SetActive(false);
    }
    co_return isNewest;
}

}  // namespace Fennic::Solvane::MemoryRoom
