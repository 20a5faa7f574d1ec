// The chart of chapters as it is authored: one row for each node. All assets with the label "DataDezuzad" together make
// the chart.
//
//     { "m_sequenceId": 1101, "m_dayType": "Day1", "m_xPos": -0.15, "m_nextSequenceId1": 1102 }
//
// A row that leaves out its pictures and texts gets them from its number: the sprites "TN_CP_1101" and "TN_CP_1101_G",
// and the key "1101" in the tables "Ch01_MemoryRoom_Title" and "Ch01_MemoryRoom".
#pragma once

#include "engine/state/ParamStoryline.h"
#include "host/objects/LoadedAsset.h"
#include "host/objects/Object.h"
#include "host/services/TextRef.h"

#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Solvane::MemoryRoom {

using Velin::DayType;

/// The `Second` world is the other way that a day can go. It stays off the chart until the story has taken it.
HOST_ENUM(WorldType, Invalid, First, Second)

class ParamDezuzad {
    HOST_TYPE(ParamDezuzad, void, HOST_FIELD(m_sequenceId), HOST_FIELD(m_altSequenceId), HOST_FIELD(m_dayType),
              HOST_FIELD(m_worldType), HOST_FIELD(m_xPos), HOST_FIELD(m_yPos), HOST_FIELD(m_normalThumbnailName),
              HOST_FIELD(m_grayOutThumbnailName), HOST_FIELD(m_isDayStartSequence), HOST_FIELD(m_isDayEndSequence),
              HOST_FIELD(m_isAltFirstSequence), HOST_FIELD(m_isThemeSongSequence), HOST_FIELD(m_nextSequenceId1),
              HOST_FIELD(m_nextSequenceId2), HOST_FIELD(m_branchStartSequenceId), HOST_FIELD(m_dayStraddleSequenceId),
              HOST_FIELD(m_summaryTitle), HOST_FIELD(m_summaryDescription), HOST_FIELD(m_isFirstWorldBoldLine),
              HOST_FIELD(m_isBranchOnlyVoidSequence))

public:
    static constexpr std::string_view SUMMARY_TITLE_LOCALIZED_TABLE_NAME = "Ch01_MemoryRoom_Title";
    static constexpr std::string_view SUMMARY_DESCRIPTION_LOCALIZED_TABLE_NAME = "Ch01_MemoryRoom";
    static constexpr std::string_view THUMBNAIL_PREFIX = "TN_CP_";
    static constexpr std::string_view GRAY_OUT_SUFFIX = "_G";

    ParamDezuzad() = default;
    ParamDezuzad(int sequenceId, int altSequenceId, int dayTypeNumber, int worldType, bool isDayStartSequence,
                 bool isDayEndSequence, bool isAltFirstSequence, float xPos, float yPos, bool isThemeSongSequence,
                 int nextSequenceId1, int nextSequenceId2, int branchStartSequenceId, int dayStraddleSequenceId,
                 bool isFirstWorldBoldLine, bool isBranchOnlyVoidSequence);

    /// The chapter's node of the storyline, and also the global switch that opens it.
    int SequenceId() const { return m_sequenceId; }
    /// The sequence that the node starts in place of its own while it is the branch into the other world; 0 for none.
    int AltSequenceId() const { return m_altSequenceId; }
    DayType GetDayType() const { return m_dayType; }
    WorldType GetWorldType() const { return m_worldType; }

    /// The node's place on the day's board, in metres from its middle.
    float XPos() const { return m_xPos; }
    float YPos() const { return m_yPos; }

    const std::string& NormalThumbnailName() const { return m_normalThumbnailName; }
    const std::string& GrayOutThumbnailName() const { return m_grayOutThumbnailName; }
    const Host::TextRef& SummaryTitle() const { return m_summaryTitle; }
    const Host::TextRef& SummaryDescription() const { return m_summaryDescription; }

    /// Whether a line joins the chapter to the day's start point, or to its end point. A day's end has no followers.
    bool IsDayStartSequence() const { return m_isDayStartSequence; }
    bool IsDayEndSequence() const { return m_isDayEndSequence; }
    /// Whether opening this chapter opens the second world of its day. At most one row of a day may say so.
    bool IsAltFirstSequence() const { return m_isAltFirstSequence; }
    bool IsThemeSongSequence() const { return m_isThemeSongSequence; }
    /// Whether the chapter's lines stay solid once the second world is open. Never true outside the first world.
    bool IsFirstWorldBoldLine() const { return m_isFirstWorldBoldLine && m_worldType == WorldType::First; }
    /// Whether the row is a bare junction of lines, with nothing to start.
    bool IsBranchOnlyVoidSequence() const { return m_isBranchOnlyVoidSequence; }

    /// The chapters that follow on the board; 0 for none.
    int NextSequenceId1() const { return m_nextSequenceId1; }
    int NextSequenceId2() const { return m_nextSequenceId2; }

    /// The sequence from which the chapter leads into the other world, or into the next day; 0 for none. They only
    /// matter in the investigation room.
    int BranchStartSequenceId() const { return m_branchStartSequenceId; }
    int DayStraddleSequenceId() const { return m_dayStraddleSequenceId; }

    /// Fills in the pictures and texts that the row leaves out, by names made from its number. A junction gets no
    /// texts, and a theme song only a title.
    void FillInNames();

private:
    int m_sequenceId = 0;
    int m_altSequenceId = 0;
    DayType m_dayType = DayType::Invalid;
    WorldType m_worldType = WorldType::First;
    float m_xPos = 0;
    float m_yPos = 0;
    std::string m_normalThumbnailName;
    std::string m_grayOutThumbnailName;
    bool m_isDayStartSequence = false;
    bool m_isDayEndSequence = false;
    bool m_isAltFirstSequence = false;
    bool m_isThemeSongSequence = false;
    int m_nextSequenceId1 = 0;
    int m_nextSequenceId2 = 0;
    int m_branchStartSequenceId = 0;
    int m_dayStraddleSequenceId = 0;
    Host::TextRef m_summaryTitle;
    Host::TextRef m_summaryDescription;
    bool m_isFirstWorldBoldLine = false;
    bool m_isBranchOnlyVoidSequence = false;
};

class DataDezuzad final : public Host::Object, public Host::LoadedAsset {
    HOST_TYPE(DataDezuzad, Host::Object, HOST_FIELD(m_paramDezuzads))

public:
    const std::vector<ParamDezuzad>& Params() const { return m_paramDezuzads; }

    /// Returns the first row with this sequence, or null.
    const ParamDezuzad* GetDezuzadSet(int sequenceId) const;

    // ---- For tools that build a chart ----

    /// Appends the row, unless its sequence has a row already.
    void AddParam(ParamDezuzad row);
    /// Sorts the rows by their sequence, ascending.
    void SortData();

private:
    void OnLoaded() override;

    std::vector<ParamDezuzad> m_paramDezuzads;
};

}  // namespace Fennic::Solvane::MemoryRoom
