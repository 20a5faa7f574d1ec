/*
 * Drives the look of one popup: the place and scale of its frame, its title, its fact slot and its
 * tint. Setup puts the icon at rest and stores the subject state that SetTitle and StartTweenOpen
 * read, so it has to come first. Opening and closing animate the frame and work the shared
 * description panel, while the jumps kill both tweens and place the frame at once.
 */
#include "game/investigation/probe_log/popup/PopupIcon.h"

#include "foundation/core/IfThere.h"
#include "game/investigation/probe_log/diagram/Motions.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "game/investigation/probe_log/facts/FactItemInfo.h"
#include "game/investigation/probe_log/popup/PopupDescriptions.h"
#include "game/investigation/probe_log/popup/PopupIconMover.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Velin::SubjectDisplaySize;

constexpr float ReturnSeconds = 0.1f;
constexpr float NewFactSeconds = 1;

}  // namespace

void PopupIcon::Setup(std::shared_ptr<const SubjectState> subjectState, SubjectDisplaySize displaySize) {
    m_subjectState = std::move(subjectState);
    m_displaySize = displaySize;
    m_thumbnailSpriteRenderer->SetSprite(m_subjectState->IsObtained() ? m_subjectState->Thumbnail() : m_questionSprite);
    SetEnabledIfThere(m_holdCompleteGuage, false);
    EndHoveredScale();
    ShowTitle();
    UpdateIcon();
}

void PopupIcon::UpdateIcon() {
    if (m_iconFrameRotater) {
        m_iconFrameRotater->Stop();
    }
    if (m_displaySize != SubjectDisplaySize::Large) {
        // Frames are only switched on here. This also brings back a medium frame that SetFact hid
        // for a complete subject, so SetFact has to come after Setup.
        SetActiveIfThere(m_displaySize == SubjectDisplaySize::Medium ? m_middleFrameGO : m_smallFrameGO, true);
    } else if (m_characterIconFrame) {
        // Move takes the current rotation as its start. Without the reset, a popup that is set up
        // again would go on from the angle at which its last turn stopped.
        m_characterIconFrame->SetLocalRotation(Host::NoRotation);
        m_characterIconFrame->Self()->SetActive(true);
        if (m_iconFrameRotater) {
            m_iconFrameRotater->Move();
        }
    }
}

// ---- The title ----

void PopupIcon::SetTitle(bool show, const Host::TextRef& titleText) {
    // Opening and closing read this flag later, so that they leave the title alone if there is
    // none.
    m_showTitle = show && m_subjectState->IsObtained();
    m_titleTransform->Self()->SetActive(m_showTitle);
    if (m_showTitle) {
        m_localizeStringEvent->SetReference(titleText);
    }
}

void PopupIcon::SetIsTitleDrawn(bool isDrawn) {
    // Drawing is switched by the renderer and the scale. The object's active state belongs to
    // SetTitle, so hiding a title for a while does not change whether there is one.
    m_titleRenderer->SetEnabled(isDrawn);
    m_titleTransform->SetLocalScale(glm::vec3(isDrawn ? 1 : 0));
}

// ---- Opening and closing ----

Host::Task<> PopupIcon::StartTweenOpen(Host::Ref<Host::Transform> interactorTransform, Host::TextRef titleText,
                                       Host::CancellationToken token) {
    // Comes before the wait, so that a close still running does not move the frame while the
    // finger is measured.
    KillTweens();
    const glm::vec3 push = co_await MeasureDipAsync(interactorTransform, m_iconFrame, m_maxSink, token);
    m_moving = Dip(m_iconFrame, Place()->Position() + push, GetFrontPosition()).LinkTo(this);
    m_moving.Play();
    m_scaling = ScaleFrame(m_hoveredScale);

    m_popupDescriptions->Place()->SetLocalPose(Place()->LocalPose());
    // Init has to come between the move and Open: it folds the panel to scale 0 and counts the
    // lines that Open will show.
    m_popupDescriptions->Init(titleText, m_subjectState->Descriptions());
    m_popupDescriptions->Open(m_hoverdDuration);
    if (m_showTitle) {
        HideTitle();
    }
    m_popupOpened.Invoke();
}

void PopupIcon::StartTweenClose() {
    KillTweens();
    // The way back has its own fixed time, while the scale and the panel take m_hoverdDuration.
    m_moving = Host::TweenLocalPosition(m_iconFrame, {0, 0, 0}, ReturnSeconds);
    m_scaling = ScaleFrame(1);
    m_popupDescriptions->Close(m_hoverdDuration);
    if (m_showTitle) {
        ShowTitle();
    }
    m_popupClosed.Invoke();
}

// ---- The frame ----

Host::Tween PopupIcon::ScaleFrame(float scale) const {
    return Host::TweenScale(m_iconFrame, glm::vec3(scale), m_hoverdDuration).Ease(Host::Ease::InCubic);
}

void PopupIcon::KillTweens() {
    m_moving.Kill();
    m_scaling.Kill();
}

glm::vec3 PopupIcon::TowardsHead(float distance) const {
    const glm::vec3 head = Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
    // Measured from the popup's place and not from the moved frame, so repeated calls do not add
    // up. With the default distance of 0.02 the front position is 2 cm towards the head, and the
    // one for a held fact 4 cm.
    return Place()->Position() + Host::Normalised(head - Place()->Position()) * distance;
}

// The frame's parent is shrunk while the icon lies beyond the diagram's edge, and grows when it comes back. So the
// place is the one at full size.
void PopupIcon::JumpTo(const glm::vec3& position) {
    // A tween left running would overwrite the values set below.
    KillTweens();
    const Host::Transform& shrunk = *m_iconFrame->Parent();
    // Takes off the parent's position and rotation but leaves out its scale. Say the parent is at
    // scale 0.5, unrotated, and the target lies 0.02 from it in the grandparent's units: the frame
    // gets 0.02, stands at 0.01 for now and reaches 0.02 when the parent is back at scale 1.
    // Asking the parent itself would divide by its scale, which can be 0.
    const glm::vec3 besideParent = shrunk.Parent()->PointToLocal(position) - shrunk.LocalPosition();
    m_iconFrame->SetLocalPosition(glm::inverse(shrunk.LocalRotation()) * besideParent);
    m_iconFrame->SetLocalScale(glm::vec3(m_hoveredScale));
}

void PopupIcon::SetFactItemScale() {
    JumpTo(GetFactItemPosition());
    SetEnabledIfThere(m_highlightFrame, true);
}

void PopupIcon::EndHoveredScale() {
    KillTweens();
    m_iconFrame->SetLocalPosition({0, 0, 0});
    m_iconFrame->SetLocalScale({1, 1, 1});
    SetEnabledIfThere(m_highlightFrame, false);
}

// ---- Facts ----

void PopupIcon::SetFact(bool factState, bool isComplete, const Sprite& sprite) {
    m_thumbnailSpriteRenderer->SetEnabled(!m_factItemInfo || !factState);
    if (!m_factItemInfo) {
        return;
    }
    // Without a combined icon this is false even for a complete subject, and the fact stays in the
    // slot.
    const bool isFinal = factState && isComplete && m_combinedFact;
    SetActiveIfThere(m_middleFrameGO, !isFinal);
    m_factItemInfo->SetSprite(sprite);
    // With a fact, either the slot or the combined icon shows; without one, both are hidden.
    factState && !isFinal ? m_factItemInfo->Show() : m_factItemInfo->Hide();
    if (m_combinedFact) {
        m_combinedFact->SetTexture(sprite ? sprite->GetTexture() : nullptr);
        isFinal ? m_combinedFact->Show() : m_combinedFact->Hide();
    }
}

Host::Task<> PopupIcon::UpdateByFactItemAsync(Host::TextRef titleText, Sprite thumbnail,
                                              Host::CancellationToken token) {
    // Other sizes end at once, without the second's wait.
    if (m_displaySize != SubjectDisplaySize::Medium) {
        co_return;
    }
    SetFact(true, false, thumbnail);
    m_localizeStringEvent->SetReference(titleText);
    m_popupDescriptions->UpdateTitleText(titleText);
    for (const auto& particles : m_factUpdateParticles) {
        particles->Play();
    }
    m_factUpdated.Invoke();
    co_await Host::Delay(NewFactSeconds, token);
    // The full ring stays on during the wait and goes out only after it.
    SetEnabledIfThere(m_holdCompleteGuage, false);
}

// ---- Brightness ----

void PopupBrightness::SetBrightness(Brightness brightness) {
    // Low is also the fallback for a value that is neither High nor Middle.
    SetIconColor(brightness == Brightness::High     ? m_highBrighessColor
                 : brightness == Brightness::Middle ? m_middleBrightnessColor
                                                    : m_lowBrightnessColor);
}

void PopupBrightness::SetIconColor(const Host::Color& color) {
    for (const auto& sprite : m_iconSpriteRenderers) {
        sprite->SetColor(color);
    }
    for (const auto& icon : m_factItemIcons) {
        icon->SetColor(color);
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
