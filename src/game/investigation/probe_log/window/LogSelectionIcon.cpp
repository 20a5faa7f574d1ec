/*
 * Draws one diagram's icon on the map, reports a hand's touch once, and carries out the icon's
 * movements. Setup turns the save data into a few flags, and the labels, images and frame are all
 * switched from these. A touch locks the icon and remembers the palm, which the dip at the start
 * of the move to the centre then measures. The place and size taken at creation are what the ways
 * back restore.
 */
#include "game/investigation/probe_log/window/LogSelectionIcon.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/interaction/controls/HoverOnlyInteractable.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/investigation/probe_log/diagram/Motions.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "game/investigation/probe_log/popup/PopupHands.h"
#include "host/objects/Transform.h"
#include "host/panel/TextVisual.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/tweens/TransformTweens.h"
#include "platform/media/AddressableRuntimeUtility.h"

namespace Fennic::Solvane::UI::LogicMap {

using namespace CorrelationDiagram;
using AddressableRuntimeUtility::LoadIfValidAsync;

// ---- The images ----

Host::Task<> ThumbnailUpdater::UpdateThumbnailAsync(std::string imageAddress, Host::CancellationToken token) {
    // The load follows the component's lifetime as well as the caller's token.
    const auto run = m_update.Start(Host::CancellationSource::Linked(token, Lifetime()).Token());
    if (const auto image = co_await LoadIfValidAsync<Host::Sprite>(imageAddress, run.Token())) {
        m_spriteRenderer->SetSprite(image);
    }
}

// ---- Setting up ----

void LogSelectionIcon::OnCreated() {
    // Read before anything moves the icon. Both values are local, so they stay right when the
    // whole map is moved.
    m_originalPosition = Place()->LocalPosition();
    m_originalSize = Place()->LocalScale();
    m_interactable->HoverEntered()
        .Add([this](const Host::InteractionArgs& args) { OnHoverEntered(args.interactor); })
        .AddTo(this);
    m_interactable->HoverExited().Add([this] { m_popupHandController->StopControl(); }).AddTo(this);
}

void LogSelectionIcon::OnDisabled() {
    m_popupHandController->StopControl();
}

Host::Task<> LogSelectionIcon::InitializeAsync(Host::Ref<TextData> textData, Velin::DataDiagram::Row diagram,
                                               Host::CancellationToken token) {
    // Nothing may show before Setup has chosen between the images. Touches are refused too, until
    // both images have been loaded.
    Hide();
    InitText(*textData, *diagram);
    co_await InitThumbnailAsync(diagram, token);
    m_isInteractable = true;
}

void LogSelectionIcon::InitText(const TextData& textData, const Diagram& diagram) {
    UpdateLocalizedText(textData, m_text1LocalizeString, diagram.TextId);
    UpdateLocalizedText(textData, m_text2LocalizeString, diagram.TextId2);
}

void LogSelectionIcon::UpdateLocalizedText(const TextData& textData, Host::TextRef& text, int id) {
    // A missing name has the id 0 and leaves the text as it was.
    if (id != 0) {
        text = TextOf(textData, id);
    }
}

Host::Task<> LogSelectionIcon::InitThumbnailAsync(Velin::DataDiagram::Row diagram, Host::CancellationToken token) {
    return Host::WhenAll(m_icon1ThumbnailUpdater->UpdateThumbnailAsync(diagram->ImageAddress, token),
                         m_icon2ThumbnailUpdater->UpdateThumbnailAsync(diagram->ImageAddress2, token));
}

void LogSelectionIcon::Setup(const Diagram& diagram, const ChapterClearState& chapterClearState, bool showAllIcon) {
    m_isExtraIconUsed = IsSecondImageUsed(diagram);
    // A used second image counts as obtained even if the file switch is off. With that switch off,
    // showAllIcon false and the second image used, the second image and second name appear and the
    // first ones stay off.
    m_isObtained = showAllIcon || m_isExtraIconUsed || Velin::VelinManager::States()->GetFileSwitch(diagram.SaveIndex);
    m_isChapterCleared = chapterClearState.IsChapterCleared(diagram.Chapter);
    // These may switch the image and name on at once, but the frame, the touch zone and IsShown
    // wait for Show.
    SetupText();
    ShowThumbnail();
}

void LogSelectionIcon::SetupText() {
    const auto show = [](Host::TextVisual& label, const Host::TextRef& name, bool isShown) {
        label.SetEnabled(isShown);
        label.SetText(isShown ? name.Text() : "");
    };
    show(*m_text1Label, m_text1LocalizeString, m_isObtained && !m_isExtraIconUsed);
    show(*m_text2Label, m_text2LocalizeString, m_isObtained && m_isExtraIconUsed);
}

void LogSelectionIcon::ShowThumbnail() {
    // At most one of the three is on. An obtained diagram shows one of its images; one that is not
    // obtained shows the question mark if its chapter is cleared, and otherwise nothing.
    m_icon1SpriteRenderer->SetEnabled(m_isObtained && !m_isExtraIconUsed);
    m_icon2SpriteRenderer->SetEnabled(m_isObtained && m_isExtraIconUsed);
    m_questionSpriteRenderer->SetEnabled(!m_isObtained && m_isChapterCleared);
}

// ---- Showing and touching ----

void LogSelectionIcon::Show() {
    SetFrameShown(m_isObtained);
    SetupText();
    ShowThumbnail();
    // The zone is switched on even for an icon that is not obtained; OnHoverEntered turns its
    // touches away.
    m_interactable->SetEnabled(true);
    Interaction::HoverOnlyInteractable::IgnorePresentHands(m_interactable);
}

// The name goes too: that of the icon at the centre would lie over the diagram's root.
void LogSelectionIcon::Hide() {
    m_popupHandController->StopControl();
    SetFrameShown(false);
    for (const Host::Ref<Host::Visual>& part : std::initializer_list<Host::Ref<Host::Visual>>{
             m_icon1SpriteRenderer, m_icon2SpriteRenderer, m_questionSpriteRenderer, m_text1Label, m_text2Label}) {
        part->SetEnabled(false);
    }
    m_interactable->SetEnabled(false);
}

void LogSelectionIcon::SetFrameShown(bool isShown) {
    m_isShown = isShown;
    for (const auto& renderer : m_renderers) {
        renderer->SetEnabled(isShown);
    }
}

void LogSelectionIcon::OnHoverEntered(const Host::Ref<Host::Interactor>& interactor) {
    if (!m_isInteractable || !m_isShown) {
        return;
    }
    // Locked before publishing, so that neither the other hand nor a listener can cause a second
    // touch. The controller unlocks the icon when the map returns.
    m_isInteractable = false;
    m_interactorTransform = Interaction::PlayerHands::PalmOf(interactor);
    m_popupHandController->StartControl(interactor);
    m_touchSubject.Publish(m_diagramId);
}

Interaction::Reach LogSelectionIcon::ReachOf(const Host::Interactable& interactable) const {
    const glm::vec3 inwards = Place()->Forward();
    // Starts one unit before the icon and takes the nearest point of the collider, which gives its
    // front face. For an icon at the origin that faces +z, with a collider reaching from z = -0.02
    // to 0.02, the face is at z = -0.02. The interactable needs at least one collider.
    const glm::vec3 face = interactable.Colliders().at(0)->ClosestPoint(Place()->Position() - inwards);
    return {Interaction::ReachKind::Push, face, inwards, m_maxSink};
}

// ---- Movements ----

Host::Task<> LogSelectionIcon::MoveToCenterAsync(float duration, Host::CancellationToken token) {
    const glm::vec3 dip = co_await MeasureDipAsync(m_interactorTransform, Place(), m_maxSink, token);
    // The dip works in the world and the glide in the parent's space, so the original place is
    // converted for the spring back. The duration covers the glide alone: with 0.4 seconds, the
    // other icons have already shrunk while this one is still gliding.
    co_await Dip(Place(), Place()->Position() + dip, Place()->Parent()->PointToWorld(m_originalPosition))
        .Append(Host::TweenLocalPosition(Place(), {0, 0, 0}, duration).Ease(Host::Ease::InOutQuad))
        .LinkTo(this)
        .Async(token);
}

Host::Task<> LogSelectionIcon::HideWhenSwitchToDiagramAsync(float duration, Host::CancellationToken token) {
    return Host::TweenScale(Place(), {0, 0, 0}, duration).LinkTo(this).Async(std::move(token));
}

Host::Task<> LogSelectionIcon::MoveToOriginalPosition(float duration, Host::CancellationToken token) {
    // Position and size change together. One pair of tweens serves both cases: the icon at the
    // centre glides back at full size, and the others grow where they stand.
    return Host::Sequence()
        .Append(Host::TweenLocalPosition(Place(), m_originalPosition, duration))
        .Join(Host::TweenScale(Place(), m_originalSize, duration))
        .LinkTo(this)
        .Async(std::move(token));
}

void LogSelectionIcon::PutBack() {
    Place()->SetLocalPosition(m_originalPosition);
    Place()->SetLocalScale(m_originalSize);
}

}  // namespace Fennic::Solvane::UI::LogicMap
