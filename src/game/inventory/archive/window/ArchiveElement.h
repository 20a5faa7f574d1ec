// One place on a page of the archive's catalogue. It shows a paper's thumbnail, title, class and rank, and whether it
// is locked or unread. While a hand touches a paper that is not released, a small panel lists what it waits for.
#pragma once

#include "game/inventory/archive/ArchiveDto.h"
#include "game/inventory/archive/window/ArchiveSkins.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"
#include "host/tweens/Tween.h"

namespace Host {
class Material;
class SpriteVisual;
class StateAnimator;
class TextBinder;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveElement final : public Host::Component {
    HOST_TYPE(ArchiveElement, Host::Component, HOST_FIELD(m_elementNumber), HOST_FIELD(m_rankSkin),
              HOST_FIELD(m_classificationData), HOST_FIELD(m_releaseConditionObject),
              HOST_FIELD(m_firstReleaseConditionViewData), HOST_FIELD(m_secondReleaseConditionViewData),
              HOST_FIELD(m_thirdReleaseConditionViewData), HOST_FIELD(m_releaseConditionAnimator),
              HOST_FIELD(m_frameInStateName), HOST_FIELD(m_frameOutStateName), HOST_FIELD(m_customDirectInteractable),
              HOST_FIELD(m_backgroundMeshRenderer), HOST_FIELD(m_imageRenderer), HOST_FIELD(m_lockedBaseMaterial),
              HOST_FIELD(m_releasedBaseMaterial), HOST_FIELD(m_hoveredMaterial), HOST_FIELD(m_canUnlockStateRenderer),
              HOST_FIELD(m_lockedStateRenderer), HOST_FIELD(m_archiveRankRenderer), HOST_FIELD(m_titleText),
              HOST_FIELD(m_titleLocalizeStringEvent), HOST_FIELD(m_materialClassificationText),
              HOST_FIELD(m_materialClassificationLocalizeStringEvent), HOST_FIELD(m_unknownArchiveLocalizedString),
              HOST_FIELD(m_releasedTextColor), HOST_FIELD(m_lockedTextColor))

    using Touches = Host::Observable<Host::Ref<ArchiveElement>>;

public:
    /// One line of the panel.
    struct ReleaseConditionViewData {
        HOST_TYPE(ReleaseConditionViewData, void, HOST_FIELD(ReleasedCheckRenderer),
                  HOST_FIELD(ReleaseConditionLocalizeStringEvent), HOST_FIELD(ReleaseConditionText))

        Host::Ref<Host::SpriteVisual> ReleasedCheckRenderer;  // the tick
        Host::Ref<Host::TextBinder> ReleaseConditionLocalizeStringEvent;
        Host::Ref<Host::TextVisual> ReleaseConditionText;
    };

    void Initialize(int pageNumber, ArchiveDtoPtr archiveDto);
    int ElementNumber() const { return m_elementNumber; }
    int PageNumber() const { return m_pageNumber; }

    /// Null for an empty place.
    const ArchiveDtoPtr& GetArchiveDto() const { return m_archiveDto; }

    /// Shows the current values of the record. An unknown state does not change the look.
    void UpdateElementState(ArchiveDtoPtr newArchiveDto);

    /// Sets whether the element can be touched. Switching it off ends a touch that is in progress. An empty place can
    /// never be touched.
    void SetInteractable(bool isInteractable);

    /// Fades the element in over `duration` seconds. An empty place stays hidden.
    Host::Task<> ShowAsync(float duration, Host::CancellationToken cancellationToken);
    void Hide();
    bool IsShowed() const { return m_isShowed; }

    // Each of these publishes the element itself.
    Touches OnHoverEnteredAsObservable() const { return m_hoverEnteredSubject; }
    Touches OnHoverExitedAsObservable() const { return m_hoverExitedSubject; }
    Touches OnHoldEnteredAsObservable() const { return m_holdEnteredSubject; }

protected:
    void OnCreated() override;

private:
    void OnHoverEntered();
    void OnHoverExited();
    Host::Task<> CloseReleaseConditionAsync();

    void ShowThumbnail();
    void ShowBackground();
    void ShowTexts();
    void ShowConditions();
    void SetAlpha(float alpha);
    void SetNoiseOffset(float offset);
    Host::Tween TweenNoiseOffset(float end, float duration);

    int m_elementNumber = 0;
    Host::Ref<Domain::Object::ArchiveRankSkin> m_rankSkin;
    Host::Ref<MaterialClassificationData> m_classificationData;

    // The panel of conditions.
    Host::Ref<Host::SceneObject> m_releaseConditionObject;
    ReleaseConditionViewData m_firstReleaseConditionViewData;
    ReleaseConditionViewData m_secondReleaseConditionViewData;
    ReleaseConditionViewData m_thirdReleaseConditionViewData;
    Host::Ref<Host::StateAnimator> m_releaseConditionAnimator;
    std::string m_frameInStateName = "ARC_Panel_Index_Window_FrameIn";
    std::string m_frameOutStateName = "ARC_Panel_Index_Window_FrameOut";

    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_customDirectInteractable;
    Host::Ref<Host::Visual> m_backgroundMeshRenderer;  // wears one of the three materials
    Host::Ref<Host::Visual> m_imageRenderer;
    Host::Ref<Host::Material> m_lockedBaseMaterial;
    Host::Ref<Host::Material> m_releasedBaseMaterial;
    Host::Ref<Host::Material> m_hoveredMaterial;             // for a released paper under the hand
    Host::Ref<Host::SpriteVisual> m_canUnlockStateRenderer;  // marks an unread paper
    Host::Ref<Host::SpriteVisual> m_lockedStateRenderer;
    Host::Ref<Host::SpriteVisual> m_archiveRankRenderer;
    Host::Ref<Host::TextVisual> m_titleText;
    Host::Ref<Host::TextBinder> m_titleLocalizeStringEvent;
    Host::Ref<Host::TextVisual> m_materialClassificationText;
    Host::Ref<Host::TextBinder> m_materialClassificationLocalizeStringEvent;
    Host::TextRef m_unknownArchiveLocalizedString;  // stands for the title and the conditions of an unknown paper
    Host::Color m_releasedTextColor{1, 1, 1};
    Host::Color m_lockedTextColor{1, 1, 1};

    ArchiveDtoPtr m_archiveDto;
    ArchiveState m_archiveState = ArchiveState::Unknown;  // the state that is shown
    int m_pageNumber = 0;
    bool m_isShowed = false;
    bool m_isHovered = false;
    float m_alpha = 1;
    float m_noiseOffset = 0;  // how far the background's rows are torn sideways
    Host::Tween m_fadeTween;
    Host::Tween m_noiseTween;
    Host::RunSlot m_panelClosing;
    Host::Subject<Host::Ref<ArchiveElement>> m_hoverEnteredSubject;
    Host::Subject<Host::Ref<ArchiveElement>> m_hoverExitedSubject;
    Host::Subject<Host::Ref<ArchiveElement>> m_holdEnteredSubject;
};

/// Shows the texture on the visual's own material, or hides the visual when there is none.
void ShowImage(Host::Visual& visual, const Host::Ref<Host::Texture>& image);

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
