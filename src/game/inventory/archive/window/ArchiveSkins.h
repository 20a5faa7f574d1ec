// The badges for the rank of a paper, and the labels for its class. Both the catalogue and the detail use them.
#pragma once

#include "game/inventory/archive/DataArchive.h"
#include "host/base/Color.h"
#include "host/picture/visuals/Sprite.h"

#include <optional>

namespace Fennic::Solvane::Archive {

namespace Domain::Object {

class ArchiveRankSkin final : public Host::Object {
    HOST_TYPE(ArchiveRankSkin, Host::Object, HOST_FIELD(m_openedRankOneImage), HOST_FIELD(m_openedRankTwoImage),
              HOST_FIELD(m_openedRankThreeImage), HOST_FIELD(m_lockedRankOneImage), HOST_FIELD(m_lockedRankTwoImage),
              HOST_FIELD(m_lockedRankThreeImage))

public:
    /// The badge of the paper's rank; empty for `Zero`. Throws `ArgumentOutOfRangeException` for an unknown rank.
    Host::Ref<Host::Sprite> BadgeOf(const ParamArchive& paper, bool isReleased) const;

    const Host::Ref<Host::Sprite>& OpenedRankOneImage() const { return m_openedRankOneImage; }
    const Host::Ref<Host::Sprite>& OpenedRankTwoImage() const { return m_openedRankTwoImage; }
    const Host::Ref<Host::Sprite>& OpenedRankThreeImage() const { return m_openedRankThreeImage; }
    const Host::Ref<Host::Sprite>& LockedRankOneImage() const { return m_lockedRankOneImage; }
    const Host::Ref<Host::Sprite>& LockedRankTwoImage() const { return m_lockedRankTwoImage; }
    const Host::Ref<Host::Sprite>& LockedRankThreeImage() const { return m_lockedRankThreeImage; }

private:
    Host::Ref<Host::Sprite> m_openedRankOneImage;
    Host::Ref<Host::Sprite> m_openedRankTwoImage;
    Host::Ref<Host::Sprite> m_openedRankThreeImage;
    Host::Ref<Host::Sprite> m_lockedRankOneImage;
    Host::Ref<Host::Sprite> m_lockedRankTwoImage;
    Host::Ref<Host::Sprite> m_lockedRankThreeImage;
};

}  // namespace Domain::Object

namespace Presentation::UIView::Infra {

class MaterialClassificationData final : public Host::Object {
    HOST_TYPE(MaterialClassificationData, Host::Object, HOST_FIELD(Important), HOST_FIELD(General), HOST_FIELD(Report),
              HOST_FIELD(Announcement), HOST_FIELD(Research), HOST_FIELD(Intelligence), HOST_FIELD(Survey),
              HOST_FIELD(Brochure), HOST_FIELD(Gossip), HOST_FIELD(ImportantColor), HOST_FIELD(GeneralColor),
              HOST_FIELD(ReportColor), HOST_FIELD(AnnouncementColor), HOST_FIELD(ResearchColor),
              HOST_FIELD(IntelligenceColor), HOST_FIELD(SurveyColor), HOST_FIELD(BrochureColor),
              HOST_FIELD(GossipColor))

public:
    struct Label {
        Host::TextRef text;
        Host::Color color;
    };

    /// Returns the label of a class, or nothing for an unknown class.
    std::optional<Label> LabelOf(MaterialClassificationType type) const;

    Host::TextRef Important, General, Report, Announcement, Research, Intelligence, Survey, Brochure, Gossip;
    Host::Color ImportantColor, GeneralColor, ReportColor, AnnouncementColor, ResearchColor, IntelligenceColor,
        SurveyColor, BrochureColor, GossipColor;
};

}  // namespace Presentation::UIView::Infra
}  // namespace Fennic::Solvane::Archive
