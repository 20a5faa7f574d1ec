/*
 * Picks the badge for a paper's rank and the text and colour for its class. The two lookups treat
 * unknown values differently: a rank outside the enum throws, while a class outside the table
 * gives an empty result.
 */
#include "game/inventory/archive/window/ArchiveSkins.h"

#include "host/base/Errors.h"

namespace Fennic::Solvane::Archive {

Host::Ref<Host::Sprite> Domain::Object::ArchiveRankSkin::BadgeOf(const ParamArchive& paper, bool isReleased) const {
    switch (paper.GetArchiveRank()) {
        case ArchiveRank::Zero:
            return nullptr;
        case ArchiveRank::One:
            return isReleased ? m_openedRankOneImage : m_lockedRankOneImage;
        case ArchiveRank::Two:
            return isReleased ? m_openedRankTwoImage : m_lockedRankTwoImage;
        case ArchiveRank::Three:
            return isReleased ? m_openedRankThreeImage : m_lockedRankThreeImage;
    }
    const auto rank = std::to_string(static_cast<int>(paper.GetArchiveRank()));
    throw Host::ArgumentOutOfRangeException(
        "rank", rank, fmt::format("The paper {} has the rank {}, but ranks run from 0 to 3.", paper.Index(), rank));
}

auto Presentation::UIView::Infra::MaterialClassificationData::LabelOf(MaterialClassificationType type) const
    -> std::optional<Label> {
    // The enum's value is the index into this table, so the rows must keep the order of
    // `MaterialClassificationType`. Value 2 gives `Report`, and value 9 is past the end and gives
    // nothing.
    const Label labels[] = {
        {Important, ImportantColor}, {General, GeneralColor},
        {Report, ReportColor},       {Announcement, AnnouncementColor},
        {Research, ResearchColor},   {Intelligence, IntelligenceColor},
        {Survey, SurveyColor},       {Brochure, BrochureColor},
        {Gossip, GossipColor},
    };
    // A negative value becomes a huge unsigned one here, so the single upper bound rejects it too.
    const auto position = static_cast<std::size_t>(type);
    return position < std::size(labels) ? std::optional(labels[position]) : std::nullopt;
}

}  // namespace Fennic::Solvane::Archive
