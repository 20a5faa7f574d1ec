/*
 * Builds the rows of the chart and looks them up by sequence. Rows get their default names on two
 * paths: the constructor fills them in for rows made by tools, and OnLoaded does so for rows read
 * from an asset.
 */
#include "game/memory_room/progress/DataDezuzad.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Solvane::MemoryRoom {

ParamDezuzad::ParamDezuzad(int sequenceId, int altSequenceId, int dayTypeNumber, int worldType, bool isDayStartSequence,
                           bool isDayEndSequence, bool isAltFirstSequence, float xPos, float yPos,
                           bool isThemeSongSequence, int nextSequenceId1, int nextSequenceId2,
                           int branchStartSequenceId, int dayStraddleSequenceId, bool isFirstWorldBoldLine,
                           bool isBranchOnlyVoidSequence)
    : m_sequenceId(sequenceId),
      m_altSequenceId(altSequenceId),
      m_dayType(static_cast<DayType>(dayTypeNumber)),
      m_worldType(static_cast<WorldType>(worldType)),
      m_xPos(xPos),
      m_yPos(yPos),
      m_isDayStartSequence(isDayStartSequence),
      m_isDayEndSequence(isDayEndSequence),
      m_isAltFirstSequence(isAltFirstSequence),
      m_isThemeSongSequence(isThemeSongSequence),
      m_nextSequenceId1(nextSequenceId1),
      m_nextSequenceId2(nextSequenceId2),
      m_branchStartSequenceId(branchStartSequenceId),
      m_dayStraddleSequenceId(dayStraddleSequenceId),
      m_isFirstWorldBoldLine(isFirstWorldBoldLine),
      m_isBranchOnlyVoidSequence(isBranchOnlyVoidSequence) {
    // The constructor takes no names or texts, so all of them are still empty here and get their
    // defaults.
    FillInNames();
}

void ParamDezuzad::FillInNames() {
    const std::string number = std::to_string(m_sequenceId);
    // Only empty fields are filled, so authored names survive and a second call changes nothing.
    // Theme song 1101 gets both thumbnail names and a title, but no description; a junction gets
    // the thumbnail names alone.
    if (m_normalThumbnailName.empty()) {
        m_normalThumbnailName = fmt::format("{}{}", THUMBNAIL_PREFIX, number);
    }
    if (m_grayOutThumbnailName.empty()) {
        m_grayOutThumbnailName = fmt::format("{}{}{}", THUMBNAIL_PREFIX, number, GRAY_OUT_SUFFIX);
    }
    if (m_summaryTitle.IsEmpty() && !m_isBranchOnlyVoidSequence) {
        m_summaryTitle = {std::string(SUMMARY_TITLE_LOCALIZED_TABLE_NAME), number};
    }
    if (m_summaryDescription.IsEmpty() && !m_isBranchOnlyVoidSequence && !m_isThemeSongSequence) {
        m_summaryDescription = {std::string(SUMMARY_DESCRIPTION_LOCALIZED_TABLE_NAME), number};
    }
}

// The search is linear and does not need sorted rows. The pointer refers into the vector, so do
// not keep it across AddParam or SortData, which can move the rows.
const ParamDezuzad* DataDezuzad::GetDezuzadSet(int sequenceId) const {
    const auto found = std::ranges::find(m_paramDezuzads, sequenceId, &ParamDezuzad::SequenceId);
    return found == m_paramDezuzads.end() ? nullptr : &*found;
}

void DataDezuzad::AddParam(ParamDezuzad row) {
    if (!GetDezuzadSet(row.SequenceId())) {
        m_paramDezuzads.push_back(std::move(row));
    }
}

void DataDezuzad::SortData() {
    std::ranges::sort(m_paramDezuzads, {}, &ParamDezuzad::SequenceId);
}

// Deserialized rows start from the default constructor, where the sequence is still 0, so their
// names can be made only after loading.
void DataDezuzad::OnLoaded() {
    std::ranges::for_each(m_paramDezuzads, &ParamDezuzad::FillInNames);
}

}  // namespace Fennic::Solvane::MemoryRoom
