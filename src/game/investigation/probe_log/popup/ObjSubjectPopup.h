// One subject in the diagram that is shown. The diagram's controller takes it from the factory, lays it out, and tells
// it what happens to all the others:
//
//     popup->Setup(state, subject.DisplaySize);
//     popup->Open(parent, position, depth);
//     popup->RequestPool();                           // when the diagram is left
//
// Only the selected popup and its neighbours answer a touch. A neighbour on a fixed ring becomes the selection; the
// others open and close their descriptions. "ProbeLog/Popup" is the base of the four templates.
#pragma once

#include "engine/investigation/SubjectLook.h"
#include "foundation/core/PoolableComponent.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"

#include <glm/vec3.hpp>

#include <memory>
#include <optional>
#include <vector>

namespace Host {
class Interactor;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

class CircleMover;
class CorrelationDiagramDragger;
class DiagramLine;
class FactItemDetector;
class PopupBrightness;
class PopupDescriptions;
class PopupHandController;
class PopupIcon;
class PopupIconMover;
class PopupInteractable;
class SubjectState;

class ObjSubjectPopup final : public PoolableComponent {
    HOST_TYPE(ObjSubjectPopup, PoolableComponent, HOST_FIELD(m_interactable), HOST_FIELD(m_diagramLine),
              HOST_FIELD(m_iconMover), HOST_FIELD(m_circleMover), HOST_FIELD(m_iconBrightness),
              HOST_FIELD(m_handController), HOST_FIELD(m_scalePivot), HOST_FIELD(m_factItemDetector),
              HOST_FIELD(m_popupIcon), HOST_FIELD(m_fixDepth), HOST_FIELD(m_newImage), HOST_FIELD(m_iconSizeList))

    using Popup = Host::Ref<ObjSubjectPopup>;

public:
    // ---- Its life ----

    /// The factory calls this each time it hands the popup out.
    void Init(Host::Ref<CorrelationDiagramDragger> dragger, Host::Ref<PopupDescriptions> descriptions);

    /// Names its object after the subject: "Subject-lamp".
    void Setup(std::shared_ptr<SubjectState> subjectState, Velin::SubjectDisplaySize displaySize);

    /// Shows it at its parent's place, from where it moves out towards `position`. The root has no parent, and depth 1.
    void Open(Popup parent, const glm::vec3& position, int depth);

    /// Lets the icon float in from the local position of `nodeTransform`.
    void SyncNodePosition(const Host::Transform& nodeTransform);

    /// Closes its descriptions and hides it. It still counts as shown.
    void Close();

    /// Forgets its diagram and hides it, as when it returns to its pool.
    void OnSleep();

    const std::string& Id() const;
    const Popup& Parent() const { return m_parent; }
    const Host::Ref<CircleMover>& GetCircleMover() const { return m_circleMover; }
    const Host::Ref<Host::Transform>& NodeTransform() const;

    /// Its place on the ring, local to the anchor of all popups.
    const glm::vec3& OpenedPosition() const { return m_openedPosition; }

    /// Whether it is laid out, has its descriptions open, and is showing a fact that has just been combined.
    bool IsShown() const { return m_isShown; }
    bool IsOpened() const { return m_isOpened; }
    bool IsFactUpdating() const { return m_newFactId.has_value(); }

    // ---- Selection ----

    /// The steps through the tree to the selected popup: 0 for that one, 1 for its parent and children. -1 if unknown.
    int SelectionDegree() const { return m_selectionDegree; }
    void SetSelectionDegree(int degree) { m_selectionDegree = degree; }

    /// Sets the degree of this popup, and counts up by one for each shown ancestor.
    void Select(int degree);

    /// Sets the degree to -1, and closes the descriptions.
    void Deselect();

    /// Updates the popup's place and look to its degree. If the degree is unknown, it becomes that of the parent plus
    /// 1.
    void OnPopupSelected(const Popup& selected);

    /// Published when a touch asks for this popup to be selected.
    Host::Observable<Popup> SelectedAction() const { return m_selectedAction; }

    // ---- Descriptions ----

    /// Closes the descriptions. Publishes `ClosedAction` unless the popup only makes way for another one.
    void ClosePopup(bool isOtherPopupOpened);

    /// While another popup is open, this one is closed and hides its title.
    void OnAnyPopupOpened(const Popup& opened);
    void OnAnyPopupClosed(const Popup& closed);

    Host::Observable<Popup> OpenedAction() const { return m_openedAction; }
    Host::Observable<Popup> ClosedAction() const { return m_closedAction; }

    // ---- Facts ----

    /// While the player holds a fact no popup answers a touch. Those of the middle ring come forward; others dim.
    void EnterFactItemMode();
    void ExitFactItemMode();

    /// Enter and leave that mode if the popup is shown. A popup that is showing a new fact leaves the mode when that is
    /// over.
    void OnFactItemSelectEntered();
    void OnFactItemSelectExited();

    /// The detector calls these when it has accepted an item, and when it has rejected one. Both do nothing unless the
    /// subject can take a fact.
    void UpdateByFactItem(const std::string& factItemId);
    void UpdateFailedByFactItem(const std::string& factItemId);

    /// Publish the item's id when its fact has been shown, and when it was rejected.
    Host::Observable<std::string> FactUpdated() const { return m_factUpdated; }
    Host::Observable<std::string> FactUpdateFailed() const { return m_factUpdateFailed; }

private:
    bool IsFixed() const { return m_depth <= m_fixDepth; }
    bool IsNear() const { return m_selectionDegree == 0 || m_selectionDegree == 1; }
    int DeriveDegree();

    /// Shows the icon with its title and a wide line, or a speck with a thin one.
    void SetIsUnfolded(bool isUnfolded);
    void UpdateIconMovement();
    void UpdateNewMark();

    void OnHoverEntered(const Host::Ref<Host::Interactor>& interactor);
    void OpenPopup(const Host::Ref<Host::Interactor>& interactor);
    Host::Task<> OpenIconAsync(Host::Ref<Host::Interactor> interactor);

    Host::Task<> ShowNewFactAsync();
    void EndFactUpdate();

    Host::Ref<PopupInteractable> m_interactable;
    Host::Ref<DiagramLine> m_diagramLine;  // to the parent
    Host::Ref<PopupIconMover> m_iconMover;
    Host::Ref<CircleMover> m_circleMover;
    Host::Ref<PopupBrightness> m_iconBrightness;
    Host::Ref<PopupHandController> m_handController;
    Host::Ref<Host::Transform> m_scalePivot;
    Host::Ref<FactItemDetector> m_factItemDetector;  // empty in a template without facts
    Host::Ref<PopupIcon> m_popupIcon;
    int m_fixDepth = 2;                       // the deepest ring whose popups can be selected
    Host::Ref<Host::SceneObject> m_newImage;  // marks a subject with something unread
    std::vector<float> m_iconSizeList;        // the pivot's scale by depth; from the last entry's depth on it is 0.5

    Host::Ref<CorrelationDiagramDragger> m_dragger;
    std::shared_ptr<SubjectState> m_subjectState;
    Popup m_parent;
    int m_depth = 0;
    glm::vec3 m_openedPosition{0};
    int m_selectionDegree = -1;
    bool m_isInitialized = false;
    bool m_isShown = false;
    bool m_isOpened = false;
    bool m_isOtherPopupOpened = false;
    bool m_isFactItemSelected = false;
    std::optional<std::string> m_newFactId;  // combined, and not yet reported
    Host::RunSlot m_opening;
    Host::RunSlot m_factUpdate;

    Host::Subject<Popup> m_openedAction;
    Host::Subject<Popup> m_closedAction;
    Host::Subject<Popup> m_selectedAction;
    Host::Subject<std::string> m_factUpdated;
    Host::Subject<std::string> m_factUpdateFailed;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
