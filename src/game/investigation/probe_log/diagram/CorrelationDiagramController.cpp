/*
 * Builds one diagram of the probe log, lays its subjects out in rings around the root, and passes
 * events between their popups. InitAsync checks the data and makes a state for each subject,
 * InitPopupAsync adds the popups, and CreateDiagramAsync opens them, so they must run in this
 * order. All share m_itemDict, which holds the state and popup of each subject by its id. States
 * outlive the popups: ReleasePopup drops only the latter, and InitPopupAsync can then make new
 * ones. A popup's reports come back here, update the progress, and go on to the other popups or to
 * outside listeners.
 */
#include "game/investigation/probe_log/diagram/CorrelationDiagramController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/investigation/probe_log/diagram/DiagramFrame.h"
#include "game/investigation/probe_log/diagram/DiagramSettings.h"
#include "game/investigation/probe_log/diagram/ProbeLogProgress.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"
#include "host/base/Math.h"

#include <set>

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Velin::DiagramType;
using Velin::SubjectDisplaySize;

/// The first angle of a middle ring of one to five subjects, in degrees. Larger rings begin at 0.
constexpr std::array<float, 5> MiddleSubjectAngleOffsets{180, 0, 90, 45, 90};

const Velin::InteractionExamineController& Tables() {
    return *Velin::VelinManager::Interaction()->Examine();
}

}  // namespace

// The subjects are fetched with the id from m_diagram, so m_diagram must be declared before
// m_subjects in the class, as members are initialised in the order of their declaration. The
// diagram must not be null, and the examine tables must be reachable.
CorrelationDiagramController::CorrelationDiagramController(
    Velin::DataDiagram::Row diagramData, Host::Ref<DiagramBackground> diagramBackground, Host::Ref<TextData> textData,
    Host::Ref<ProbeLogProgress> progress, Host::Ref<DiagramSettings> diagramSettings, CreatePopup createPopup)
    : m_diagram(std::move(diagramData)),
      m_diagramBackground(std::move(diagramBackground)),
      m_textData(std::move(textData)),
      m_progress(std::move(progress)),
      m_diagramSettings(std::move(diagramSettings)),
      m_createPopup(std::move(createPopup)),
      m_subjects(Tables().Subject()->GetList(m_diagram->Id)) {}

// ---- Setting up ----

Host::Task<> CorrelationDiagramController::InitAsync() {
    // Comes first because the code below looks up the root and the children without checking. A
    // fault in the data throws, and no state is made.
    CheckSubjects();
    for (const auto& subject : m_subjects) {
        const auto state = std::make_shared<SubjectState>();
        state->Initialize(m_diagram, subject, *m_textData, LoadFactCombinations(*subject), LoadDescriptions(*subject));
        m_itemDict[subject->Id].SubjectState = state;
    }
    co_return;
}

// Refuses data that the layout could not handle. Without a root there is nothing to start from, a
// repeated id would replace the state of the first subject in m_itemDict, and a child from another
// diagram would have no entry there, so that the lookup in MoveEntity would throw.
void CorrelationDiagramController::CheckSubjects() const {
    const auto refuse = [this](const std::string& fault) {
        throw Host::FormatException(fmt::format("The diagram \"{}\" {}.", m_diagram->Id, fault));
    };
    if (!GetRootSubject()) {
        refuse("has no root");
    }
    std::set<std::string_view> ids;
    for (const auto& subject : m_subjects) {
        if (!ids.insert(subject->Id).second) {
            refuse(fmt::format("has the subject \"{}\" twice", subject->Id));
        }
        for (const auto& child : subject->Leafs()) {
            if (child->DiagramId != m_diagram->Id) {
                refuse(fmt::format("has the subject \"{}\" of another diagram below \"{}\"", child->Id, subject->Id));
            }
        }
    }
}

std::vector<DescriptionState> CorrelationDiagramController::LoadDescriptions(const Subject& subject) const {
    std::vector<DescriptionState> descriptions;
    // A subject without infos yields null here, and simply gets an empty list.
    if (const auto* const infos = Tables().SubjectInfo()->GetInfoBySubjectId(subject.Id)) {
        for (const auto& info : *infos) {
            descriptions.emplace_back().Initialize(info, TextOf(*m_textData, info->TextId));
        }
    }
    return descriptions;
}

std::vector<FactCombinationState> CorrelationDiagramController::LoadFactCombinations(const Subject& subject) const {
    std::vector<FactCombinationState> facts;
    for (const auto& fact : Tables().FactCombination()->GetList(subject.Id)) {
        facts.emplace_back().Initialize(fact, TextOf(*m_textData, fact->TextId));
    }
    return facts;
}

// Lets each state add its loading to the caller's list, and waits for nothing itself. The states
// must exist, so InitAsync has to come first.
void CorrelationDiagramController::LoadThumbnails(std::vector<Host::AnyTask>& tasks,
                                                  const Host::CancellationToken& token) {
    for (const auto& subject : m_subjects) {
        m_itemDict.at(subject->Id).SubjectState->LoadThumbnail(tasks, token);
    }
}

// ---- Entering and leaving ----

PopupTemplateType CorrelationDiagramController::SelectPopupTemplateType(const Velin::DataDiagram::Diagram& diagram,
                                                                        const Subject& subject) {
    // Only medium subjects depend on the diagram: in a case they get MF, elsewhere M. Of the
    // others, large ones get L and all remaining sizes get S.
    if (subject.DisplaySize == SubjectDisplaySize::Medium) {
        return diagram.Type == DiagramType::Case ? PopupTemplateType::MF : PopupTemplateType::M;
    }
    return subject.DisplaySize == SubjectDisplaySize::Large ? PopupTemplateType::L : PopupTemplateType::S;
}

Host::Task<> CorrelationDiagramController::InitPopupAsync(const ChapterClearState& chapterClearState,
                                                          bool showAllIcon) {
    // A second call does nothing, so a changed clear state or icon setting is not loaded until
    // ReleasePopup has reset the flag.
    if (m_isPopupInitialized) {
        co_return;
    }
    for (const auto& subject : m_subjects) {
        auto& [popup, state] = m_itemDict.at(subject->Id);
        popup = m_createPopup(SelectPopupTemplateType(*m_diagram, *subject));
        state->Load(chapterClearState, showAllIcon);
        popup->Setup(state, subject->DisplaySize);
        // Subscribed after Setup, so a report that a popup makes during its setup does not reach
        // the controller.
        Listen(*popup);
    }
    m_isPopupInitialized = true;
}

// The subscriptions belong to m_listening and not to the popup, so that ReleasePopup can end them
// all together before the popups are used elsewhere.
void CorrelationDiagramController::Listen(ObjSubjectPopup& popup) {
    popup.OpenedAction().Subscribe([this](const Popup& each) { OnPopupOpened(each); }).AddTo(m_listening);
    popup.ClosedAction().Subscribe([this](const Popup& each) { OnPopupClosed(each); }).AddTo(m_listening);
    popup.SelectedAction().Subscribe([this](const Popup& each) { OnPopupSelected(each); }).AddTo(m_listening);
    popup.FactUpdated().Subscribe([this](const std::string& id) { OnFactUpdated(id); }).AddTo(m_listening);
    popup.FactUpdateFailed().Subscribe([this](const std::string& id) { m_factRefused.Publish(id); }).AddTo(m_listening);
}

Host::Task<> CorrelationDiagramController::CreateDiagramAsync(Host::Ref<Host::Transform> syncNode,
                                                              std::string selectSubjectId) {
    const Velin::DataSubject::Row root = GetRootSubject();
    m_rootSubjectPopup = m_itemDict.at(root->Id).Popup;
    m_diagramBackground->Open(m_diagram->Type);
    UpdateProgress();

    // The root takes over the node's position before the layout opens it.
    if (syncNode) {
        m_rootSubjectPopup->SyncNodePosition(*syncNode);
    }
    // The root forms a ring of its own with radius 0, which puts it at the origin whatever its
    // angle. Its children follow by recursion.
    MoveEntity({root}, {.parent = nullptr, .baseDirection = Host::Axis::Up, .radius = 0, .depth = 1});

    const auto wanted = m_itemDict.find(selectSubjectId);
    // An unknown id, or a subject whose popup is not shown, falls back to the root.
    const bool isShown = wanted != m_itemDict.end() && wanted->second.Popup->IsShown();
    OnPopupSelected(isShown ? wanted->second.Popup : m_rootSubjectPopup);
    if (!FactItemInteractable::InHands().empty()) {
        // Comes after the selection above and selects the root again, so a fact in the hand
        // overrides the wanted subject.
        OnFactItemSelectEntered();  // he has brought it from another diagram
    }
    co_return;
}

// Closes the popups but keeps them and their subscriptions, so CreateDiagramAsync can show the
// diagram again without another InitPopupAsync.
void CorrelationDiagramController::Disable() {
    ForEachPopup(&ObjSubjectPopup::Close);
    m_diagramBackground->CloseImmediate();
    m_progress->Hide();
}

// The popups go first: one that still shows a new fact reports it now, and the story must hear of it.
void CorrelationDiagramController::ReleasePopup() {
    ForEachPopup(&ObjSubjectPopup::RequestPool);
    m_listening.Clear();
    // The entries and their states stay, so LacksFact and the progress still work without popups.
    for (auto& [id, item] : m_itemDict) {
        item.Popup = nullptr;
    }
    m_rootSubjectPopup = nullptr;
    m_isPopupInitialized = false;
}

// Goes through the subjects in the order of the table and skips those without a popup. Before
// InitPopupAsync and after ReleasePopup it therefore visits nothing.
void CorrelationDiagramController::ForEachPopup(const std::function<void(ObjSubjectPopup&)>& visit) const {
    for (const auto& subject : m_subjects) {
        if (const Popup popup = m_itemDict.at(subject->Id).Popup) {
            visit(*popup);
        }
    }
}

// ---- Layout ----

Velin::DataSubject::Row CorrelationDiagramController::GetRootSubject() const {
    const auto root = std::ranges::find_if(m_subjects, &Subject::IsRoot);
    return root != m_subjects.end() ? *root : nullptr;
}

// Uses the number of the root's children, hidden ones included. Three children give entry 2, which
// is 90 degrees; none, or six and more, give 0. The lower bound also keeps count - 1 from wrapping
// around.
float CorrelationDiagramController::MiddleAngleOffset() const {
    const std::size_t count = GetRootSubject()->Leafs().size();
    return count >= 1 && count <= MiddleSubjectAngleOffsets.size() ? MiddleSubjectAngleOffsets[count - 1] : 0;
}

// Opens the subjects of one ring and then, for each, the ring of its children. A full circle is
// divided evenly: four subjects stand 90 degrees apart. A half circle is centred on the base
// direction, which is the way from the grandparent to the parent, so that branches grow outwards.
// With three subjects the step is 60 and the first angle is (60 - 180) / 2 = -60, which gives -60,
// 0 and 60 degrees around that direction.
void CorrelationDiagramController::MoveEntity(const Subjects& subjects, const Ring& ring) {
    if (subjects.empty()) {
        return;
    }
    const float arc = IsFixedPopup(ring.depth) ? 360 : 180;
    const float step = arc / static_cast<float>(subjects.size());
    const float first = Host::SignedAngle(glm::vec2(1, 0), glm::vec2(ring.baseDirection)) +
                        (IsLargePopup(ring.depth) ? MiddleAngleOffset() : (step - arc) / 2);
    const glm::vec3 centre = ring.parent ? ring.parent->OpenedPosition() : glm::vec3(0);

    for (std::size_t slot = 0; slot < subjects.size(); ++slot) {
        const auto& [popup, state] = m_itemDict.at(subjects[slot]->Id);
        // A hidden subject takes its whole branch with it. Its slot stays empty, since the step
        // counts it too, so the others keep their places when it appears later.
        if (state->IsHidden()) {
            continue;
        }
        const float angle = glm::radians(first + step * static_cast<float>(slot));
        const glm::vec3 offset = glm::vec3(std::cos(angle), std::sin(angle), 0) * ring.radius;
        popup->Open(ring.parent, centre + offset, ring.depth);
        // The offset becomes the base direction of the children. Depth starts at 1 for the root,
        // so the line length with index 0 is the radius of the first ring around it.
        MoveEntity(subjects[slot]->Leafs(),
                   {popup, offset, m_diagramSettings->LineLength(ring.depth - 1), ring.depth + 1});
    }
}

// ---- What the popups report ----

void CorrelationDiagramController::OnPopupOpened(const Popup& opened) {
    // The popup that has opened is told as well, so each one has to recognise itself by the
    // argument.
    ForEachPopup([&](ObjSubjectPopup& popup) { popup.OnAnyPopupOpened(opened); });
}

void CorrelationDiagramController::OnPopupClosed(const Popup& closed) {
    ForEachPopup([&](ObjSubjectPopup& popup) { popup.OnAnyPopupClosed(closed); });
}

// Deselects all before it selects one, so that two are never selected together, and tells the
// popups only then, when the new selection already stands. The progress belongs to the root and is
// hidden while another subject is selected.
void CorrelationDiagramController::OnPopupSelected(const Popup& selected) {
    ForEachPopup(&ObjSubjectPopup::Deselect);
    selected->Select(0);
    ForEachPopup([&](ObjSubjectPopup& popup) { popup.OnPopupSelected(selected); });
    if (selected == m_rootSubjectPopup && DisplaysProgress()) {
        m_progress->Show();
    } else {
        m_progress->Hide();
    }
}

void CorrelationDiagramController::OnFactUpdated(const std::string& factItemId) {
    // Updated before the event goes out, so that listeners find the new progress.
    UpdateProgress();
    m_factUpdated.Publish(factItemId);
}

// ---- A fact in the hand ----

bool CorrelationDiagramController::LacksFact(std::string_view factItemId) const {
    // Asks the states and not the popups, so it can also answer for a diagram that is not open.
    // One and the same subject must accept facts and lack this one.
    return std::ranges::any_of(m_itemDict, [&](const auto& each) {
        const SubjectState& state = *each.second.SubjectState;
        return state.CanCombineFact() && state.LacksFact(factItemId);
    });
}

// The root is selected before the popups enter the mode, and on leaving the order is reversed, so
// the root is selected in both cases.
void CorrelationDiagramController::OnFactItemSelectEntered() {
    OnPopupSelected(m_rootSubjectPopup);
    ForEachPopup(&ObjSubjectPopup::OnFactItemSelectEntered);
}

void CorrelationDiagramController::OnFactItemSelectExited() {
    // With a fact in each hand, letting go of one changes nothing; the mode ends with the last.
    // The released fact must already be gone from InHands when this is called.
    if (FactItemInteractable::InHands().empty()) {
        ForEachPopup(&ObjSubjectPopup::OnFactItemSelectExited);
        OnPopupSelected(m_rootSubjectPopup);
    }
}

// ---- Progress ----

bool CorrelationDiagramController::DisplaysProgress() const {
    return m_diagram->Type == DiagramType::SubQuest || m_diagram->Type == DiagramType::Case;
}

void CorrelationDiagramController::UpdateProgress() {
    if (!DisplaysProgress()) {
        return;
    }
    // Works on a copy, because m_subjects has to keep the order of the table for the layout. Only
    // medium subjects become axes of the chart, sorted by Order, and those with equal Order keep
    // their sequence.
    Subjects axes = m_subjects;
    std::erase_if(axes, [](const auto& subject) { return subject->DisplaySize != SubjectDisplaySize::Medium; });
    std::ranges::stable_sort(axes, {}, &Subject::Order);
    std::vector<float> progresses;
    for (const auto& subject : axes) {
        progresses.push_back(CalcSubjectProgress(*subject));
    }
    m_progress->UpdateDiagramProgress(CalcDiagramProgress());
    // The chart starts at the same angle offset that MoveEntity gives the middle ring.
    m_progress->UpdateRadarChart(std::move(progresses), MiddleAngleOffset());
}

// The plain mean over all subjects, hidden ones included: 1, 0.5 and 0 give 0.5. A diagram without
// entries counts as complete, which also avoids a division by zero.
float CorrelationDiagramController::CalcDiagramProgress() const {
    float sum = 0;
    for (const auto& [id, item] : m_itemDict) {
        sum += item.SubjectState->CalcProgress();
    }
    return m_itemDict.empty() ? 1 : sum / static_cast<float>(m_itemDict.size());
}

// The mean of the subject and its direct children, each with equal weight; deeper descendants do
// not count. A subject at 1 with three children at 0, 0.5 and 0.5 gives 2 / 4 = 0.5. Without
// children it is the subject's own progress.
float CorrelationDiagramController::CalcSubjectProgress(const Subject& subject) const {
    const Subjects children = subject.Leafs();
    float sum = m_itemDict.at(subject.Id).SubjectState->CalcProgress();
    for (const auto& child : children) {
        sum += m_itemDict.at(child->Id).SubjectState->CalcProgress();
    }
    return sum / static_cast<float>(1 + children.size());
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
