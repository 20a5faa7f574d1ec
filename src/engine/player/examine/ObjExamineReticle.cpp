/*
 * Shows one thing that can be examined in two forms, a small target and a panel, and moves between
 * them by tweens. Init writes the data and puts the panel in its closed state. SetStatus stores
 * the skin's look, which later decides whether the body may open and to which frame scale it
 * returns on closing. Opening and closing each replace the whole list in m_tweens, so the two
 * never run against each other. The endless turns that begin in OnPopupAwake are not in that list,
 * so StopAllTweens leaves them running.
 */
#include "engine/player/examine/ObjExamineReticle.h"

#include "host/objects/SceneObject.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin {

using Host::Ease;

namespace {

constexpr glm::vec2 OpenPanelSize{646, 298};
// Keeps the full height, so the panel opens sideways, from 0 by 298 to 646 by 298.
constexpr glm::vec2 ClosedPanelSize{0, OpenPanelSize.y};

Host::ValueTween<glm::vec3> TweenSize(const Host::Component& part, float scale, float seconds) {
    return Host::TweenScale(part.Place(), glm::vec3(scale), seconds);
}

/// Scales a part along x alone.
Host::ValueTween<float> TweenWidth(const Host::Component& part, float scale, float seconds) {
    // The lambdas below hold this bare pointer, which is why the tween is linked to the same
    // transform.
    Host::Transform* const place = part.Place();
    const auto write = [place](float x) { place->SetLocalScale({x, place->LocalScale().y, place->LocalScale().z}); };
    return Host::Tween::To([place] { return place->LocalScale().x; }, write, scale, seconds).LinkTo(place);
}

/// Turns a part about its own z axis by so many degrees in each second, in jerks, for as long as it exists.
void TurnEndlessly(const Host::Component& part, float degrees, float delay) {
    // Each loop lasts one second and adds its angle to the last one, and the ease puts most of the
    // turn at its start. At 30 degrees, 12 loops make a full circle.
    Host::TweenTurn(part.Place(), {0, 0, degrees}, 1, Host::Space::Own)
        .Ease(Ease::OutExpo)
        .Delay(delay)
        .Loops(Host::Tween::Endless, Host::TweenLoop::AddUp);
}

/// An image without a sprite would be drawn as a plain rectangle.
void Show(Host::PanelImage& image, const Host::Ref<Host::Sprite>& sprite) {
    image.SetSprite(sprite);
    image.SetEnabled(sprite != nullptr);
}

}  // namespace

void ObjExamineReticle::OnPopupAwake() {
    TurnEndlessly(*m_iconInnerFrame, 30, 0);
    for (int i = 0; i < std::ssize(m_circleParts); ++i) {
        // Gives 5, -10, 15, -20 and so on: neighbours turn in opposite directions, and each part
        // turns further per second than the one before. The delays of 0, 0.1, 0.2 seconds keep
        // their jerks from coinciding.
        const int degrees = (i + 1) * (i % 2 == 0 ? 5 : -5);
        TurnEndlessly(*m_circleParts[i], static_cast<float>(degrees), 0.1f * static_cast<float>(i));
    }
}

void ObjExamineReticle::OnSetVisible(bool flag) {
    Self()->SetActive(flag);
}

void ObjExamineReticle::Init(SubjectImageType type, const Host::Ref<Host::Sprite>& thumbnailSprite,
                             IReadOnlyParamTextDescriptions* textDescriptions) {
    Show(*m_typeIcon, m_skinSet->GetTypeIcon(type));
    Show(*m_typeLabel, m_skinSet->GetTypeLabel(type));
    Show(*m_thumbnailIcon, thumbnailSprite);
    Show(*m_openedThumbnailIcon, thumbnailSprite);
    m_nameLabel->SetText(textDescriptions ? textDescriptions->Text() : "");
    m_openedNameLabel->SetText(m_nameLabel->Text());
    m_openedDescriptionLabel->SetText(textDescriptions ? textDescriptions->TextSub() : "");

    // Has to come before the values below are set, or a tween left from the previous use would go
    // on writing over them.
    StopAllTweens();
    m_openedWrapper->SetSize(ClosedPanelSize);
    m_openedContentWrapper->SetAlpha(0);
    m_circle->Place()->SetLocalScale(glm::vec3(0));
}

const std::string& ObjExamineReticle::ShownName() const {
    return m_openedNameLabel->Text();
}

void ObjExamineReticle::SetStatus(ExamineDefine::ObjectStatus status, SubjectDisplaySize /*displaySize*/) {
    // Kept as a member because opening reads isVisible and closing reads FrameScale from it later.
    m_currentStatusSet = m_skinSet->Get(status);
    m_iconFrame->Place()->SetLocalScale(glm::vec3(m_currentStatusSet.FrameScale));
    m_iconFrame->SetColor(m_currentStatusSet.StatusColor);
    m_nameWrapper->SetAnchoredPosition(m_currentStatusSet.NameAnchoredPosition);
    m_nameWrapper->Self()->SetActive(false);
}

// ---- The body ----

void ObjExamineReticle::StartTweenOpenBody(const glm::vec3& position) {
    // Tested before the running tweens are stopped, so a refused opening does not interrupt a
    // closing that is under way.
    if (!m_currentStatusSet.isVisible) {
        return;
    }
    StopAllTweens();
    // The steps overlap: the move, the name and the frame start at once, the type icon and label
    // at 0.1 seconds, the panel with its content at 0.2, and the circle at 0.3. The whole opening
    // takes 0.5 seconds.
    m_tweens = {
        Host::TweenPosition(Place(), position, 0.1f),
        TweenWidth(*m_nameWrapper, 0, 0.2f).Ease(Ease::InCubic),
        TweenSize(*m_typeIcon, 1, 0.2f).Ease(Ease::OutCubic).Delay(0.1f),
        TweenWidth(*m_typeLabel, 1, 0.2f).Ease(Ease::OutCubic).Delay(0.1f),
        TweenSize(*m_iconFrame, 0.7f, 0.3f).Ease(Ease::InCubic),
        TweenPanelSize(OpenPanelSize, 0.2f).Delay(0.2f),
        TweenContentAlpha(1, 0.2f).Delay(0.2f),
        TweenSize(*m_circle, 0.9f, 0.2f).Delay(0.3f),
    };
}

void ObjExamineReticle::StartTweenCloseBody(const glm::vec3& position) {
    // Unlike opening, closing does not ask the status, so a body that opened under an earlier
    // status can still be closed.
    StopAllTweens();
    // Nothing is delayed here, so the closing is over after 0.3 seconds, when the frame is back at
    // the scale of the current status.
    m_tweens = {
        Host::TweenPosition(Place(), position, 0.1f),
        TweenWidth(*m_nameWrapper, m_initialNameWrapperScaleX, 0.2f).Ease(Ease::InCubic),
        TweenSize(*m_typeIcon, 0, 0.2f).Ease(Ease::OutCubic),
        TweenWidth(*m_typeLabel, 0, 0.2f).Ease(Ease::OutCubic),
        TweenSize(*m_iconFrame, m_currentStatusSet.FrameScale, 0.3f).Ease(Ease::InCubic),
        TweenPanelSize(ClosedPanelSize, 0.2f),
        TweenContentAlpha(0, 0.2f),
        TweenSize(*m_circle, 0, 0.2f),
    };
}

void ObjExamineReticle::StopAllTweens() {
    // Killed tweens leave their values where they are. The next ones read the current values
    // through their getters, so a reversal halfway continues from there without a jump.
    std::ranges::for_each(m_tweens, &Host::Tween::Kill);
    m_tweens.clear();
}

Host::Tween ObjExamineReticle::TweenPanelSize(const glm::vec2& size, float seconds) {
    const auto write = [this](glm::vec2 now) { m_openedWrapper->SetSize(now); };
    return Host::Tween::To([this] { return m_openedWrapper->Size(); }, write, size, seconds).LinkTo(this);
}

Host::Tween ObjExamineReticle::TweenContentAlpha(float alpha, float seconds) {
    const auto write = [this](float now) { m_openedContentWrapper->SetAlpha(now); };
    return Host::Tween::To([this] { return m_openedContentWrapper->Alpha(); }, write, alpha, seconds).LinkTo(this);
}

}  // namespace Fennic::Velin
