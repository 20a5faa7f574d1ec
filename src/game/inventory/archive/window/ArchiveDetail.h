// The view in which one paper is read: its large image, title, text, class and rank. It hides its own object.
#pragma once

#include "game/inventory/archive/window/ArchiveElement.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveDetail final : public Host::Component {
    HOST_TYPE(ArchiveDetail, Host::Component, HOST_FIELD(m_rankSkin), HOST_FIELD(m_classificationData),
              HOST_FIELD(m_titleLocalizeStringEvent), HOST_FIELD(m_bodyLocalizeStringEvent),
              HOST_FIELD(m_materialClassificationText), HOST_FIELD(m_materialClassificationLocalizeStringEvent),
              HOST_FIELD(m_rankRenderer), HOST_FIELD(m_imageRenderer), HOST_FIELD(m_openCloseAnimator),
              HOST_FIELD(m_openStateName), HOST_FIELD(m_closeStateName), HOST_FIELD(m_waitStateName),
              HOST_FIELD(m_closeSoundCueName))

public:
    /// Shows the element's paper. Ends after the opening and one cycle of the reading animation. Does nothing while the
    /// view is open.
    Host::Task<> OpenAsync(Host::Ref<ArchiveElement> element, Host::CancellationToken cancellationToken);

    /// Hides the view, with a sound. With `isForce` it is hidden at once, without an animation.
    Host::Task<> CloseAsync(bool isForce, Host::CancellationToken cancellationToken);

    /// True from the end of the opening to the end of the closing.
    bool IsOpened() const { return m_isOpened; }

    /// The element whose paper is shown, from the beginning of the opening on. Empty while the view is hidden.
    const Host::Ref<ArchiveElement>& CurrentElement() const { return m_currentArchiveElement; }

protected:
    void OnCreated() override;

private:
    void ShowPaper(const ArchiveEntity& paper);
    void Hide();
    Host::Task<> PlayAnimationAsync(const std::string& stateName, Host::CancellationToken cancellationToken) const;

    Host::Ref<Domain::Object::ArchiveRankSkin> m_rankSkin;
    Host::Ref<MaterialClassificationData> m_classificationData;
    Host::Ref<Host::TextBinder> m_titleLocalizeStringEvent;
    Host::Ref<Host::TextBinder> m_bodyLocalizeStringEvent;
    Host::Ref<Host::TextVisual> m_materialClassificationText;
    Host::Ref<Host::TextBinder> m_materialClassificationLocalizeStringEvent;
    Host::Ref<Host::SpriteVisual> m_rankRenderer;
    Host::Ref<Host::Visual> m_imageRenderer;
    Host::Ref<Host::StateAnimator> m_openCloseAnimator;
    std::string m_openStateName;
    std::string m_closeStateName;
    std::string m_waitStateName = "MMN_ARC_Sub_Wait";  // the reading animation
    std::string m_closeSoundCueName = "SE_cmn_infomenu_ok";

    Host::Ref<ArchiveElement> m_currentArchiveElement;
    bool m_isOpened = false;
};

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
