// The looks of a subject's popup: its picture in a frame, its title, and the slot with its latest fact. It comes
// towards the player while its descriptions are open, and while he holds a fact. Only `ObjSubjectPopup` calls it, and
// both stand on the same object.
#pragma once

#include "engine/investigation/SubjectLook.h"
#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/tweens/Tween.h"

#include <memory>
#include <vector>

namespace Host {
class Particles;
class Sprite;
class SpriteVisual;
class TextBinder;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::UI::CorrelationDiagram {

class FactItemIcon;
class FactItemInfo;
class IconFrameRotater;
class PopupDescriptions;
class SubjectState;

class PopupIcon final : public Host::Component {
    HOST_TYPE(PopupIcon, Host::Component, HOST_FIELD(m_frontMoveDistance), HOST_FIELD(m_maxSink),
              HOST_FIELD(m_hoveredScale), HOST_FIELD(m_hoverdDuration), HOST_FIELD(m_iconFrame),
              HOST_FIELD(m_thumbnailSpriteRenderer), HOST_FIELD(m_questionSprite), HOST_FIELD(m_characterIconFrame),
              HOST_FIELD(m_iconFrameRotater), HOST_FIELD(m_smallFrameGO), HOST_FIELD(m_middleFrameGO),
              HOST_FIELD(m_titleTransform), HOST_FIELD(m_localizeStringEvent), HOST_FIELD(m_titleRenderer),
              HOST_FIELD(m_factUpdateParticles), HOST_FIELD(m_highlightFrame), HOST_FIELD(m_holdCompleteGuage),
              HOST_FIELD(m_factItemInfo), HOST_FIELD(m_combinedFact), HOST_FIELD(m_popupOpened),
              HOST_FIELD(m_popupClosed), HOST_FIELD(m_factUpdated), HOST_FIELD(m_factUpdateFailed))

    using Sprite = Host::Ref<Host::Sprite>;

public:
    void Init(Host::Ref<PopupDescriptions> descriptions) { m_popupDescriptions = std::move(descriptions); }

    /// Shows the subject's picture, or the question mark if it is not obtained, and puts the icon at rest.
    void Setup(std::shared_ptr<const SubjectState> subjectState, Velin::SubjectDisplaySize displaySize);

    /// Shows the frame for its size, and sets a large one turning.
    void UpdateIcon();

    Host::Transform* MyTransform() const { return Place(); }
    const Host::Ref<Host::Transform>& IconTransform() const { return m_iconFrame; }

    // ---- The title ----

    /// Sets the title, and whether there is one at all. A subject that is not obtained has none.
    void SetTitle(bool show, const Host::TextRef& titleText);

    /// Hide the title while a panel is open, and show it again.
    void HideTitle() { SetIsTitleDrawn(false); }
    void ShowTitle() { SetIsTitleDrawn(true); }

    // ---- Opening and closing ----

    /// Watches the finger for a moment, then starts the icon's dip and unfolds the panel. Does not wait for those.
    Host::Task<> StartTweenOpen(Host::Ref<Host::Transform> interactorTransform, Host::TextRef titleText,
                                Host::CancellationToken token);
    void StartTweenClose();

    // ---- Jumps of the frame: to where it stands when open, twice as far for a held fact, and back to rest ----

    void SetHoveredScale() { JumpTo(GetFrontPosition()); }
    void SetFactItemScale();
    void EndHoveredScale();

    glm::vec3 GetFrontPosition() const { return TowardsHead(m_frontMoveDistance); }
    glm::vec3 GetFactItemPosition() const { return TowardsHead(m_frontMoveDistance * 2); }

    // ---- Facts ----

    /// Shows the subject's own picture, or `sprite` in the slot once a fact is combined, or in the frame of a complete
    /// subject. An icon without a slot always shows its own.
    void SetFact(bool factState, bool isComplete, const Sprite& sprite);

    /// Shows a new fact with sparks, and ends a second later. Only a medium icon does anything.
    Host::Task<> UpdateByFactItemAsync(Host::TextRef titleText, Sprite thumbnail, Host::CancellationToken token);
    void UpdateFailedByFactItem() { m_factUpdateFailed.Invoke(); }

private:
    glm::vec3 TowardsHead(float distance) const;
    void JumpTo(const glm::vec3& position);
    Host::Tween ScaleFrame(float scale) const;
    void KillTweens();
    void SetIsTitleDrawn(bool isDrawn);

    float m_frontMoveDistance = 0.02f;  // metres towards the head
    float m_maxSink = 0.01f;            // metres by which it gives way under the finger
    float m_hoveredScale = 1.2f;
    float m_hoverdDuration = 0.2f;           // seconds for the change of scale, and for the panel
    Host::Ref<Host::Transform> m_iconFrame;  // rests at the origin of its parent, at scale 1
    Host::Ref<Host::SpriteVisual> m_thumbnailSpriteRenderer;
    Sprite m_questionSprite;

    // A template has only the frames of the sizes that it serves.
    Host::Ref<Host::Transform> m_characterIconFrame;
    Host::Ref<IconFrameRotater> m_iconFrameRotater;
    Host::Ref<Host::SceneObject> m_smallFrameGO;
    Host::Ref<Host::SceneObject> m_middleFrameGO;

    Host::Ref<Host::Transform> m_titleTransform;
    Host::Ref<Host::TextBinder> m_localizeStringEvent;
    Host::Ref<Host::Visual> m_titleRenderer;

    // A template without facts has none of these.
    std::vector<Host::Ref<Host::Particles>> m_factUpdateParticles;
    Host::Ref<Host::SpriteVisual> m_highlightFrame;     // shows while the player holds a fact
    Host::Ref<Host::SpriteVisual> m_holdCompleteGuage;  // the detector's full ring
    Host::Ref<FactItemInfo> m_factItemInfo;             // the slot
    Host::Ref<FactItemIcon> m_combinedFact;             // replaces the slot when all facts are combined

    Host::AuthoredEvent<> m_popupOpened;
    Host::AuthoredEvent<> m_popupClosed;
    Host::AuthoredEvent<> m_factUpdated;
    Host::AuthoredEvent<> m_factUpdateFailed;

    Host::Ref<PopupDescriptions> m_popupDescriptions;
    std::shared_ptr<const SubjectState> m_subjectState;
    Velin::SubjectDisplaySize m_displaySize = Velin::SubjectDisplaySize::Small;
    bool m_showTitle = false;
    Host::Tween m_moving;
    Host::Tween m_scaling;
};

/// Tints a popup's icon by how near it is to the selection.
class PopupBrightness final : public Host::Component {
    HOST_TYPE(PopupBrightness, Host::Component, HOST_FIELD(m_highBrighessColor), HOST_FIELD(m_middleBrightnessColor),
              HOST_FIELD(m_lowBrightnessColor), HOST_FIELD(m_iconSpriteRenderers), HOST_FIELD(m_factItemIcons))

public:
    enum class Brightness { High, Middle, Low };

    void SetBrightness(Brightness brightness);
    void SetIconColor(const Host::Color& color);

private:
    Host::Color m_highBrighessColor{1, 1, 1};
    Host::Color m_middleBrightnessColor{0.85f, 0.85f, 0.85f};
    Host::Color m_lowBrightnessColor{0.45f, 0.45f, 0.45f};
    std::vector<Host::Ref<Host::SpriteVisual>> m_iconSpriteRenderers;
    std::vector<Host::Ref<FactItemIcon>> m_factItemIcons;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
