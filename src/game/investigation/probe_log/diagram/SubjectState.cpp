/*
 * Keeps the player's knowledge of a subject in memory and mirrors it in the file switches.
 * `Initialize` hands over the table rows and texts, `Load` then copies the switches into flags,
 * and the queries work from those flags alone. The setters change flag and switch together, so no
 * new `Load` is needed for the flags, though the title is chosen only there. Pictures load
 * separately, through tasks that write straight into the state objects.
 */
#include "game/investigation/probe_log/diagram/SubjectState.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "host/picture/visuals/Sprite.h"
#include "platform/media/AddressableRuntimeUtility.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Velin::VelinManager;

bool IsOn(int fileSwitch) {
    return VelinManager::States()->GetFileSwitch(fileSwitch);
}

void TurnOn(int fileSwitch) {
    VelinManager::States()->SetFileSwitch(fileSwitch, true);
}

/// Leaves `picture` empty when no catalogue lists the address. It must outlast the load.
Host::Task<> LoadAsync(Host::Ref<Host::Sprite>& picture, std::string address, Host::CancellationToken token) {
    // The task holds a reference to a member of a state, so that state may not be moved or
    // destroyed, nor its vector replaced, until the load has ended. The address is a copy that
    // lives in the coroutine.
    picture = co_await AddressableRuntimeUtility::LoadIfValidAsync<Host::Sprite>(address, token);
}

}  // namespace

Host::TextRef TextOf(const TextData& textData, int textId) {
    if (textId == 0) {
        return {};
    }
    const auto row = std::ranges::find(textData.Params, textId, &Localization::LocalizedParamTextBasic::Index);
    if (row != textData.Params.end()) {
        return row->LocalizedText();
    }
    Host::Log::Error(fmt::format("The probe log's text table has no row {}.", textId), &textData);
    return {"Ch01_ProbeLog", std::to_string(textId)};  // a string table shows the key of a text that it lacks
}

bool IsSecondImageUsed(const Velin::DataDiagram::Diagram& diagram) {
    // The index 0 means that there is no second image, so it is ruled out before any switch is
    // read.
    return diagram.SaveIndex2 != 0 && IsOn(diagram.SaveIndex2);
}

// ---- Chapters ----

void ChapterClearState::UpdateFromGlobalSwitch() {
    IsChapter1Cleared = VelinManager::States()->GetGlobalSwitch(SAVE_INDEX_CHAPTER1_CLEAR);
    IsChapter2Cleared = VelinManager::States()->GetGlobalSwitch(SAVE_INDEX_CHAPTER2_CLEAR);
    IsChapter3Cleared = VelinManager::States()->GetGlobalSwitch(SAVE_INDEX_CHAPTER3_CLEAR);
}

bool ChapterClearState::IsChapterCleared(int id) const {
    return (id == ID_CHAPTER1 && IsChapter1Cleared) || (id == ID_CHAPTER2 && IsChapter2Cleared) ||
           (id == ID_CHAPTER3 && IsChapter3Cleared);
}

// ---- Descriptions ----

void DescriptionState::Initialize(Velin::DataSubjectInfo::Row subjectInfo, Host::TextRef descriptionText) {
    m_subjectInfo = std::move(subjectInfo);
    m_descriptionText = std::move(descriptionText);
}

void DescriptionState::Load(bool showAllIcon) {
    // `showAllIcon` lifts only the obtained flag, and only in memory. The read flag still comes
    // from its switch.
    m_isObtained = showAllIcon || IsOn(m_subjectInfo->ObtainSaveIndex);
    m_isRead = IsOn(m_subjectInfo->ReadSaveIndex);
}

void DescriptionState::SetRead() {
    if (m_isObtained) {
        m_isRead = true;
        TurnOn(m_subjectInfo->ReadSaveIndex);
    }
}

// ---- Facts ----

void FactCombinationState::Initialize(Velin::DataFactCombination::Row factCombination, Host::TextRef factText) {
    m_factCombination = std::move(factCombination);
    m_factText = std::move(factText);
}

void FactCombinationState::Load() {
    m_isCombined = IsOn(m_factCombination->SaveIndex);
}

Host::Task<> FactCombinationState::LoadThumbnailAsync(Host::CancellationToken token) {
    return LoadAsync(m_thumbnail, m_factCombination->ImageAddress, std::move(token));
}

void FactCombinationState::SetFact() {
    m_isCombined = true;
    TurnOn(m_factCombination->SaveIndex);
}

// ---- Subjects ----

void SubjectState::Initialize(Velin::DataDiagram::Row diagram, Velin::DataSubject::Row subject,
                              const TextData& textData, std::vector<FactCombinationState> factCombinationStates,
                              std::vector<DescriptionState> descriptions) {
    m_diagram = std::move(diagram);
    m_subject = std::move(subject);
    m_factStates = std::move(factCombinationStates);
    m_descriptions = std::move(descriptions);
    // Uses the members, since the parameters have been moved from. A root takes its title from the
    // diagram's row, not from its own.
    m_normalTitle = TextOf(textData, m_subject->IsRoot() ? m_diagram->TextId : m_subject->TextId);
    // Without a second title there is nothing to look up, and `TextOf` would log an error for an
    // id that has no row.
    if (m_subject->IsRoot() && m_diagram->SaveIndex2 != 0) {
        m_extraTitle = TextOf(textData, m_diagram->TextId2);
    }
}

void SubjectState::LoadThumbnail(std::vector<Host::AnyTask>& tasks, const Host::CancellationToken& token) {
    const bool isRoot = m_subject->IsRoot();
    // All these tasks write into this object and its facts, so it has to stay in place until the
    // caller has awaited them.
    tasks.push_back(LoadAsync(m_normalThumbnail, isRoot ? m_diagram->ImageAddress : m_subject->ImageAddress, token));
    if (isRoot) {
        tasks.push_back(LoadAsync(m_extraThumbnail, m_diagram->ImageAddress2, token));
    }
    for (FactCombinationState& fact : m_factStates) {
        tasks.push_back(fact.LoadThumbnailAsync(token));
    }
}

void SubjectState::Load(const ChapterClearState& chapterClearState, bool showAllIcon) {
    m_isObtained = showAllIcon || IsOn(m_subject->ObtainSaveIndex);
    m_isRead = IsOn(m_subject->ReadSaveIndex);
    // Replaces whatever `SetIsChapterCleared` has set before.
    m_isChapterCleared = chapterClearState.IsChapterCleared(m_subject->Chapter);
    for (DescriptionState& description : m_descriptions) {
        description.Load(showAllIcon);
    }
    // The facts must be loaded before the title is chosen below, because `IsAnyFactCombined` reads
    // their flags.
    std::ranges::for_each(m_factStates, &FactCombinationState::Load);

    m_isExtraUsed = m_subject->IsRoot() && IsSecondImageUsed(*m_diagram);
    m_titleText = m_isExtraUsed ? m_extraTitle : m_normalTitle;
    // A combined fact renames an ordinary subject, but a root keeps the title of its diagram.
    if (!m_subject->IsRoot() && IsAnyFactCombined()) {
        m_titleText = m_factStates[CurrentFactPriority()].FactText();
    }
}

const Host::Ref<Host::Sprite>& SubjectState::Thumbnail() const {
    // Worked out at each call, so the picture follows `SetFact` at once, while the title waits for
    // the next `Load`.
    if (IsAnyFactCombined()) {
        return m_factStates[CurrentFactPriority()].Thumbnail();
    }
    return m_isExtraUsed ? m_extraThumbnail : m_normalThumbnail;
}

float SubjectState::CalcProgress() const {
    if (!m_isObtained) {
        return 0;
    }
    const auto all = m_descriptions.size() + m_factStates.size();
    const auto known = std::ranges::count_if(m_descriptions, &DescriptionState::IsObtained) +
                       std::ranges::count_if(m_factStates, &FactCombinationState::IsCombined);
    // Two of three descriptions and one of two facts give 3 / 5 = 0.6. An obtained subject with
    // neither counts as complete, which also avoids a division by zero.
    return all == 0 ? 1 : static_cast<float>(known) / static_cast<float>(all);
}

bool SubjectState::IsReadRecursively() const {
    // A description that the player has not obtained does not count as unread, or the subject
    // could not be finished before all were found.
    const auto isUnread = [](const DescriptionState& each) { return each.IsObtained() && !each.IsRead(); };
    return m_isRead && std::ranges::none_of(m_descriptions, isUnread);
}

void SubjectState::SetRead() {
    if (m_isObtained) {
        m_isRead = true;
        TurnOn(m_subject->ReadSaveIndex);
        // Each description checks for itself whether it is obtained, so the others stay unread.
        std::ranges::for_each(m_descriptions, &DescriptionState::SetRead);
    }
}

int SubjectState::CurrentFactPriority() const {
    int position = static_cast<int>(m_factStates.size()) - 1;
    // Searches from the back, so gaps before the last combined fact do not matter: with only the
    // facts at 0 and 2 combined, the result is 2.
    while (position >= 0 && !m_factStates[position].IsCombined()) {
        --position;
    }
    return position;
}

bool SubjectState::LacksFact(std::string_view factItemId) const {
    return std::ranges::any_of(m_factStates, [&](const FactCombinationState& fact) {
        // Compares a priority from the table with a position in the vector. This holds only if the
        // priorities count up from 0 without gaps, as the positions do. With the fact at 1
        // combined, the item of 0 is refused and that of 2 is wanted.
        return fact.Id() == factItemId && fact.Priority() > CurrentFactPriority();
    });
}

void SubjectState::SetFact(std::string_view factItemId) {
    for (auto fact = m_factStates.begin(); fact != m_factStates.end(); ++fact) {
        if (fact->Id() != factItemId) {
            continue;
        }
        if (fact->Priority() < CurrentFactPriority()) {
            return;
        }
        // The end is exclusive, so `fact + 1` includes the fact itself. Choosing the one at 2 also
        // combines 0 and 1.
        std::ranges::for_each(m_factStates.begin(), fact + 1, &FactCombinationState::SetFact);
        // Comes after the switches are set, so that the save contains them. Nobody waits for it to
        // finish.
        VelinManager::States()->AutoSaveFileAsync().Forget();
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
