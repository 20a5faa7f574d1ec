// One diagram on the probe log's map. It shows the diagram's image and name once that is obtained, a question mark if
// the player has cleared its chapter without obtaining it, and nothing otherwise. Author it active, at its place on the
// map; the origin of its parent is the map's centre.
#pragma once

#include "engine/investigation/DataDiagram.h"
#include "game/interaction/hands/IReachHint.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Host {
class Interactor;
class SpriteVisual;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::Localization {
class LocalizedTextBasicData;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {
class ChapterClearState;
class PopupHandController;
}  // namespace Fennic::Solvane::UI::CorrelationDiagram

namespace Fennic::Solvane::UI::LogicMap {

/// Fills a sprite visual with a picture of the catalogue.
class ThumbnailUpdater final : public Host::Component {
    HOST_TYPE(ThumbnailUpdater, Host::Component, HOST_FIELD(m_spriteRenderer))

public:
    /// The old picture stays until the new one is there, and for good if the address is empty or unknown.
    Host::Task<> UpdateThumbnailAsync(std::string imageAddress, Host::CancellationToken token);

private:
    Host::Ref<Host::SpriteVisual> m_spriteRenderer;
    Host::RunSlot m_update;
};

class LogSelectionIcon final : public Host::Component, public Interaction::IReachHint {
    HOST_TYPE(LogSelectionIcon, Host::Component, HOST_FIELD(m_diagramId), HOST_FIELD(m_interactable),
              HOST_FIELD(m_popupHandController), HOST_FIELD(m_icon1ThumbnailUpdater), HOST_FIELD(m_icon1SpriteRenderer),
              HOST_FIELD(m_icon2ThumbnailUpdater), HOST_FIELD(m_icon2SpriteRenderer), HOST_FIELD(m_text1Label),
              HOST_FIELD(m_text2Label), HOST_FIELD(m_questionSpriteRenderer), HOST_FIELD(m_renderers),
              HOST_FIELD(m_maxSink))

    using Diagram = Velin::DataDiagram::Diagram;
    using TextData = Localization::LocalizedTextBasicData;

public:
    const std::string& DiagramId() const { return m_diagramId; }

    // ---- Setting up ----

    /// Hides it, takes its names, and loads both images.
    Host::Task<> InitializeAsync(Host::Ref<TextData> textData, Velin::DataDiagram::Row diagram,
                                 Host::CancellationToken token);
    void InitText(const TextData& textData, const Diagram& diagram);
    Host::Task<> InitThumbnailAsync(Velin::DataDiagram::Row diagram, Host::CancellationToken token);

    /// Sets `text` to the table's row with this id. Does nothing for the id 0.
    static void UpdateLocalizedText(const TextData& textData, Host::TextRef& text, int id);

    /// Reads the diagram's switches. With `showAllIcon` it counts as obtained anyway.
    void Setup(const Diagram& diagram, const CorrelationDiagram::ChapterClearState& chapterClearState,
               bool showAllIcon);

    /// Show the name in the current language, and the image that the diagram's switches select.
    void SetupText();
    void ShowThumbnail();

    // ---- Showing and touching ----

    void Show();
    void Hide();

    /// Whether it is shown and obtained.
    bool IsShown() const { return m_isShown; }

    bool IsInteractable() const { return m_isInteractable; }
    void SetIsInteractable(bool isInteractable) { m_isInteractable = isInteractable; }

    /// Publishes the diagram's id when a hand touches the icon while it is shown and interactable. This sets
    /// `IsInteractable` to false.
    Host::Observable<std::string> OnTouch() const { return m_touchSubject; }

    /// With a mouse, the palm waits before the touch zone, and a click pushes it in.
    Interaction::Reach ReachOf(const Host::Interactable& interactable) const override;

    // ---- Movements, with their durations in seconds. A cancelled one jumps to the end of its present step ----

    /// Dips under the finger, springs back, and glides to the centre.
    Host::Task<> MoveToCenterAsync(float duration, Host::CancellationToken token);
    Host::Task<> HideWhenSwitchToDiagramAsync(float duration, Host::CancellationToken token);

    /// Return the icon to its original place and size: gradually, and at once.
    Host::Task<> MoveToOriginalPosition(float duration, Host::CancellationToken token);
    void PutBack();

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnDestroyed() override { m_touchSubject.Complete(); }

private:
    void OnHoverEntered(const Host::Ref<Host::Interactor>& interactor);
    void SetFrameShown(bool isShown);

    std::string m_diagramId;
    Host::Ref<Host::Interactable> m_interactable;  // the touch zone, with one collider
    Host::Ref<CorrelationDiagram::PopupHandController> m_popupHandController;
    Host::Ref<ThumbnailUpdater> m_icon1ThumbnailUpdater;
    Host::Ref<Host::SpriteVisual> m_icon1SpriteRenderer;
    Host::Ref<ThumbnailUpdater> m_icon2ThumbnailUpdater;
    Host::Ref<Host::SpriteVisual> m_icon2SpriteRenderer;
    Host::Ref<Host::TextVisual> m_text1Label;
    Host::Ref<Host::TextVisual> m_text2Label;
    Host::Ref<Host::SpriteVisual> m_questionSpriteRenderer;
    std::vector<Host::Ref<Host::Visual>> m_renderers;  // its frame, and whatever else shows with the image
    float m_maxSink = 0.01f;                           // metres by which it gives way under the finger

    bool m_isInteractable = false;
    bool m_isShown = false;
    bool m_isObtained = false;
    bool m_isExtraIconUsed = false;
    bool m_isChapterCleared = false;
    Host::TextRef m_text1LocalizeString;
    Host::TextRef m_text2LocalizeString;
    glm::vec3 m_originalPosition{0};
    glm::vec3 m_originalSize{1};
    Host::Ref<Host::Transform> m_interactorTransform;  // the palm that touched it last
    Host::Subject<std::string> m_touchSubject;
};

}  // namespace Fennic::Solvane::UI::LogicMap
