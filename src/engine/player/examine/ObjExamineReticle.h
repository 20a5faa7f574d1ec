// The small rotating target that floats in front of each thing that can be examined. While the player points at the
// thing, the reticle's body opens into a panel with its type, name, description and thumbnail.
//
// Its sizes are in points: the open panel measures 646 by 298. Scale it down in the template, by about 0.001.
#pragma once

#include "engine/player/examine/BaseObjPoolablePopup.h"
#include "engine/player/examine/DataExamineSkinSet.h"
#include "engine/text/tables/ParamText.h"

#include <vector>

namespace Host {
class Collider;
class PanelGroup;
class PanelImage;
class PanelRect;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin {

class ObjExamineReticle final : public BaseObjPoolablePopup {
    HOST_TYPE(ObjExamineReticle, BaseObjPoolablePopup, HOST_FIELD(m_skinSet), HOST_FIELD(m_circle),
              HOST_FIELD(m_circleParts), HOST_FIELD(m_openedWrapper), HOST_FIELD(m_openedContentWrapper),
              HOST_FIELD(m_iconFrame), HOST_FIELD(m_iconInnerFrame), HOST_FIELD(m_thumbnailIcon),
              HOST_FIELD(m_openedThumbnailIcon), HOST_FIELD(m_typeIcon), HOST_FIELD(m_typeLabel),
              HOST_FIELD(m_nameWrapper), HOST_FIELD(m_nameLabel), HOST_FIELD(m_openedNameLabel),
              HOST_FIELD(m_openedDescriptionLabel), HOST_FIELD(m_colliderSecondary))

public:
    /// Fills the reticle with the data of a thing, and closes its body. Without `textDescriptions`, name and
    /// description are empty. Missing images are hidden.
    void Init(SubjectImageType type, const Host::Ref<Host::Sprite>& thumbnailSprite,
              IReadOnlyParamTextDescriptions* textDescriptions);

    /// Applies the skin's look for this status. `displaySize` has no effect.
    void SetStatus(ExamineDefine::ObjectStatus status, SubjectDisplaySize displaySize);

    /// Open or close the body, and move the reticle to a point in the world. It opens only if its status allows that.
    void StartTweenOpenBody(const glm::vec3& position);
    void StartTweenCloseBody(const glm::vec3& position);

    /// Stops the opening or closing of the body at its current state.
    void StopAllTweens();

    /// The name of the thing, as the reticle shows it.
    const std::string& ShownName() const;

    /// The collider that takes clicks for the thing if the controller's style index is above 0.
    const Host::Ref<Host::Collider>& SecondaryCollider() const { return m_colliderSecondary; }

private:
    static constexpr float m_initialNameWrapperScaleX = 1.5f;

    void OnPopupAwake() override;
    void OnSetVisible(bool flag) override;
    Host::Sequence GetTweenSequenceOpen() override { return {}; }
    Host::Sequence GetTweenSequenceClose() override { return {}; }

    Host::Tween TweenPanelSize(const glm::vec2& size, float seconds);
    Host::Tween TweenContentAlpha(float alpha, float seconds);

    Host::Ref<DataExamineSkinSet> m_skinSet;
    Host::Ref<Host::PanelRect> m_circle;                    // grows around the target when the body opens
    std::vector<Host::Ref<Host::PanelRect>> m_circleParts;  // rotate in opposite directions
    Host::Ref<Host::PanelRect> m_openedWrapper;             // the panel, which opens from width 0
    Host::Ref<Host::PanelGroup> m_openedContentWrapper;     // fades the panel's content
    Host::Ref<Host::PanelImage> m_iconFrame;
    Host::Ref<Host::PanelImage> m_iconInnerFrame;  // rotates all the time
    Host::Ref<Host::PanelImage> m_thumbnailIcon;
    Host::Ref<Host::PanelImage> m_openedThumbnailIcon;
    Host::Ref<Host::PanelImage> m_typeIcon;
    Host::Ref<Host::PanelImage> m_typeLabel;
    Host::Ref<Host::PanelRect> m_nameWrapper;  // holds the small name; hidden in every status
    Host::Ref<Host::TextVisual> m_nameLabel;
    Host::Ref<Host::TextVisual> m_openedNameLabel;
    Host::Ref<Host::TextVisual> m_openedDescriptionLabel;
    Host::Ref<Host::Collider> m_colliderSecondary;

    DataExamineSkinSet::StatusSet m_currentStatusSet;
    std::vector<Host::Tween> m_tweens;  // the tweens of the body
};

}  // namespace Fennic::Velin
