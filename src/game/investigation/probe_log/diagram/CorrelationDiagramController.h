// Runs one diagram of the probe log: it knows the state of each subject, lays their popups out on rings around the
// root, and keeps one selection among them. The window has one for each diagram, and shows one at a time:
//
//     co_await diagram.InitAsync();                               // once, and then `LoadThumbnails`
//     co_await diagram.InitPopupAsync(chapters, false);           // at each entry
//     co_await diagram.CreateDiagramAsync(icon, "lamp");
//     diagram.Disable();                                          // on leaving
//     diagram.ReleasePopup();
//
// The root has depth 1, and its children form the middle ring, which is a full circle. Deeper subjects fan out over
// half a circle, away from their grandparent. All three tasks complete at once.
#pragma once

#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "game/investigation/probe_log/popup/PopupTemplateType.h"
#include "host/streams/Stream.h"

#include <functional>

namespace Host {
class Transform;
}

namespace Fennic::Solvane::UI {
class DiagramSettings;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

class DiagramBackground;
class ObjSubjectPopup;
class ProbeLogProgress;

class CorrelationDiagramController {
    using Popup = Host::Ref<ObjSubjectPopup>;
    using Subject = Velin::DataSubject::Subject;
    using Subjects = Velin::DataSubject::Rows;

public:
    using CreatePopup = std::function<Popup(PopupTemplateType)>;

    CorrelationDiagramController(Velin::DataDiagram::Row diagramData, Host::Ref<DiagramBackground> diagramBackground,
                                 Host::Ref<TextData> textData, Host::Ref<ProbeLogProgress> progress,
                                 Host::Ref<DiagramSettings> diagramSettings, CreatePopup createPopup);

    CorrelationDiagramController(const CorrelationDiagramController&) = delete;
    CorrelationDiagramController& operator=(const CorrelationDiagramController&) = delete;

    // ---- Setting up ----

    /// Builds the subjects' states. Fails with `FormatException` when the diagram has no root, has an id twice, or has
    /// a subject with a child in another diagram.
    Host::Task<> InitAsync();

    /// Starts to load the pictures of all subjects, and adds the loads to `tasks`.
    void LoadThumbnails(std::vector<Host::AnyTask>& tasks, const Host::CancellationToken& token);

    std::vector<DescriptionState> LoadDescriptions(const Subject& subject) const;
    std::vector<FactCombinationState> LoadFactCombinations(const Subject& subject) const;

    // ---- Entering and leaving ----

    /// Reads the subjects' switches, and takes a popup for each. Does nothing while it has popups.
    Host::Task<> InitPopupAsync(const ChapterClearState& chapterClearState, bool showAllIcon);
    bool IsPopupInitialized() const { return m_isPopupInitialized; }

    /// Lays the diagram out, and selects that subject, or the root if it is not shown. The root's icon starts from the
    /// local position of `syncNode`, which may be empty.
    Host::Task<> CreateDiagramAsync(Host::Ref<Host::Transform> syncNode, std::string selectSubjectId);

    /// Hides the popups, the background and the progress.
    void Disable();

    /// Gives the popups back to their pools.
    void ReleasePopup();

    // ---- Facts ----

    /// Whether one of its subjects can take this fact now. False for a fact that the player has combined already.
    bool LacksFact(std::string_view factItemId) const;

    /// Call these when the player has taken a fact in his hand, and when he has let it go. Meanwhile no subject answers
    /// a touch, nor while his other hand still holds another one.
    void OnFactItemSelectEntered();
    void OnFactItemSelectExited();

    /// Publishes the item's id when a fact has been combined into one of the subjects.
    Host::Observable<std::string> FactUpdated() const { return m_factUpdated; }

    /// Publishes the item's id for each fact that a subject refuses.
    Host::Observable<std::string> FactRefused() const { return m_factRefused; }

    // ---- Layout ----

    /// The subject at the centre of the diagram. Empty if the diagram has none.
    Velin::DataSubject::Row GetRootSubject() const;

    /// Empty unless the diagram is laid out.
    const Popup& RootSubjectPopup() const { return m_rootSubjectPopup; }

    /// Where the middle ring begins, in degrees counter-clockwise from the right.
    float MiddleAngleOffset() const;

    static bool IsFixedPopup(int depth) { return depth < 3; }
    static bool IsLargePopup(int depth) { return depth == 2; }
    static PopupTemplateType SelectPopupTemplateType(const Velin::DataDiagram::Diagram& diagram,
                                                     const Subject& subject);

    // ---- Progress, from 0 to 1 ----

    /// Whether the diagram shows its progress. False for a diagram about a character.
    bool DisplaysProgress() const;
    void UpdateProgress();

    /// Return the mean progress of all subjects, and that of one subject and its children.
    float CalcDiagramProgress() const;
    float CalcSubjectProgress(const Subject& subject) const;

private:
    struct DiagramItem {
        Host::Ref<ObjSubjectPopup> Popup;  // empty while the diagram is not shown
        std::shared_ptr<CorrelationDiagram::SubjectState> SubjectState;
    };

    /// The ring on which the children of one subject stand.
    struct Ring {
        Popup parent;  // empty for the root
        glm::vec3 baseDirection;
        float radius;
        int depth;
    };

    void CheckSubjects() const;
    void Listen(ObjSubjectPopup& popup);
    void MoveEntity(const Subjects& subjects, const Ring& ring);

    /// Calls `visit` for each popup that is taken, in the order of the table.
    void ForEachPopup(const std::function<void(ObjSubjectPopup&)>& visit) const;

    void OnPopupOpened(const Popup& opened);
    void OnPopupClosed(const Popup& closed);
    void OnPopupSelected(const Popup& selected);
    void OnFactUpdated(const std::string& factItemId);

    Velin::DataDiagram::Row m_diagram;
    Host::Ref<DiagramBackground> m_diagramBackground;
    Host::Ref<TextData> m_textData;
    Host::Ref<ProbeLogProgress> m_progress;
    Host::Ref<DiagramSettings> m_diagramSettings;
    CreatePopup m_createPopup;
    Subjects m_subjects;

    std::map<std::string, DiagramItem, std::less<>> m_itemDict;  // by the subject's id
    bool m_isPopupInitialized = false;
    Popup m_rootSubjectPopup;
    Host::SubscriptionGroup m_listening;  // to the popups
    Host::Subject<std::string> m_factUpdated;
    Host::Subject<std::string> m_factRefused;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
