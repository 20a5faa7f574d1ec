// What the player knows of one subject of a diagram: its descriptions, its facts, and whether he has read it.
//
//     state.Load(chapters, false);                    // reads the file switches of its rows
//     if (state.CanCombineFact()) { state.SetFact(item->Id()); }
//
// Changes set the file switches at once, and `SetFact` also saves the game.
#pragma once

#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataSubject.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

#include <vector>

namespace Host {
class Sprite;
}

namespace Fennic::Solvane::Localization {
class LocalizedTextBasicData;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

using TextData = Localization::LocalizedTextBasicData;

/// Returns the text with this id in the log's text table, or an empty one for the id 0. A missing row is logged, and
/// its number is returned as the text.
Host::TextRef TextOf(const TextData& textData, int textId);

/// Whether the diagram has a second title and image, and the story has switched to them.
bool IsSecondImageUsed(const Velin::DataDiagram::Diagram& diagram);

/// Which chapters the player has cleared in any save slot. Such a chapter shows what he missed as question marks.
class ChapterClearState {
public:
    // Global switches.
    static constexpr int SAVE_INDEX_CHAPTER1_CLEAR = 10010;
    static constexpr int SAVE_INDEX_CHAPTER2_CLEAR = 10020;
    static constexpr int SAVE_INDEX_CHAPTER3_CLEAR = 10030;

    // As the tables number the chapters.
    static constexpr int ID_CHAPTER1 = 10;
    static constexpr int ID_CHAPTER2 = 20;
    static constexpr int ID_CHAPTER3 = 30;

    void UpdateFromGlobalSwitch();

    /// False for any id but those three.
    bool IsChapterCleared(int id) const;

    bool IsChapter1Cleared = false;
    bool IsChapter2Cleared = false;
    bool IsChapter3Cleared = false;
};

/// One line that describes a subject.
class DescriptionState {
public:
    void Initialize(Velin::DataSubjectInfo::Row subjectInfo, Host::TextRef descriptionText);

    /// Reads its two switches. With `showAllIcon` it counts as obtained anyway.
    void Load(bool showAllIcon);

    /// Marks the description as read. Does nothing unless it is obtained.
    void SetRead();

    const Host::TextRef& DescriptionText() const { return m_descriptionText; }
    bool IsObtained() const { return m_isObtained; }
    bool IsRead() const { return m_isRead; }

private:
    Velin::DataSubjectInfo::Row m_subjectInfo;
    Host::TextRef m_descriptionText;
    bool m_isObtained = false;
    bool m_isRead = false;
};

/// One fact that the player can combine into a subject.
class FactCombinationState {
public:
    void Initialize(Velin::DataFactCombination::Row factCombination, Host::TextRef factText);
    void Load();
    Host::Task<> LoadThumbnailAsync(Host::CancellationToken token);

    /// Stores that the player has combined the fact.
    void SetFact();

    /// The id of the inventory item that stands for the fact.
    const std::string& Id() const { return m_factCombination->Id; }
    int Priority() const { return m_factCombination->Priority; }
    const Host::TextRef& FactText() const { return m_factText; }
    bool IsCombined() const { return m_isCombined; }
    const Host::Ref<Host::Sprite>& Thumbnail() const { return m_thumbnail; }

private:
    Velin::DataFactCombination::Row m_factCombination;
    Host::TextRef m_factText;
    bool m_isCombined = false;
    Host::Ref<Host::Sprite> m_thumbnail;
};

class SubjectState {
public:
    /// The facts come in the order of their priorities.
    void Initialize(Velin::DataDiagram::Row diagram, Velin::DataSubject::Row subject, const TextData& textData,
                    std::vector<FactCombinationState> factCombinationStates,
                    std::vector<DescriptionState> descriptions);

    /// Starts to load the pictures of the subject and its facts, and adds the loads to `tasks`.
    void LoadThumbnail(std::vector<Host::AnyTask>& tasks, const Host::CancellationToken& token);

    /// Reads all switches, and chooses the title. With `showAllIcon` the subject and its descriptions count as
    /// obtained.
    void Load(const ChapterClearState& chapterClearState, bool showAllIcon);

    // ---- What is shown ----

    const std::string& Id() const { return m_subject->Id; }
    const std::vector<DescriptionState>& Descriptions() const { return m_descriptions; }
    bool IsObtained() const { return m_isObtained; }

    bool IsChapterCleared() const { return m_isChapterCleared; }
    void SetIsChapterCleared(bool isCleared) { m_isChapterCleared = isCleared; }

    /// Whether the subject does not appear in the diagram yet, not even as a question mark.
    bool IsHidden() const { return !m_isObtained && !m_isChapterCleared; }

    /// The text of the last fact that had been combined when `Load` was called, or else the subject's own title. A root
    /// has the title of its diagram.
    const Host::TextRef& TitleText() const { return m_titleText; }

    /// The picture of the last combined fact, or else the subject's own. May be empty.
    const Host::Ref<Host::Sprite>& Thumbnail() const;

    /// The share of its descriptions and facts that the player has, from 0 to 1. 0 while it is not obtained.
    float CalcProgress() const;

    // ---- Reading ----

    bool IsRead() const { return m_isRead; }

    /// Whether the subject and all its obtained descriptions are read.
    bool IsReadRecursively() const;

    /// Marks the subject and its obtained descriptions as read. Does nothing unless the subject is obtained.
    void SetRead();

    // ---- Facts ----

    const std::vector<FactCombinationState>& FactStates() const { return m_factStates; }

    /// The position of the last combined fact in `FactStates`, or -1.
    int CurrentFactPriority() const;
    bool IsAnyFactCombined() const { return CurrentFactPriority() >= 0; }
    bool IsCompleteFact() const { return !m_factStates.empty() && m_factStates.back().IsCombined(); }
    bool CanCombineFact() const { return m_isObtained && !m_factStates.empty() && !IsCompleteFact(); }

    /// Whether the item is one of its facts that come after the last combined one.
    bool LacksFact(std::string_view factItemId) const;

    /// Combines that fact and all before it. One that comes before the last combined fact changes nothing.
    void SetFact(std::string_view factItemId);

private:
    Velin::DataDiagram::Row m_diagram;
    Velin::DataSubject::Row m_subject;
    std::vector<DescriptionState> m_descriptions;
    std::vector<FactCombinationState> m_factStates;

    // The second of each pair is only for a root whose diagram has a second image.
    Host::TextRef m_normalTitle;
    Host::TextRef m_extraTitle;
    Host::Ref<Host::Sprite> m_normalThumbnail;
    Host::Ref<Host::Sprite> m_extraThumbnail;

    Host::TextRef m_titleText;
    bool m_isExtraUsed = false;
    bool m_isObtained = false;
    bool m_isRead = false;
    bool m_isChapterCleared = false;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
