// The panel that shows the title and summary of the hovered chapter, beside its node. A theme song has only a title.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {
class StateAnimator;
class TextBinder;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterNode;

class IDezuzadSummaryVisualizer {
public:
    virtual ~IDezuzadSummaryVisualizer() = default;

    virtual void Visualize(const DezuzadChapterNode& chapterNode) = 0;
    virtual void Hide() = 0;
};

class DezuzadSummaryVisualizer final : public Host::Component, public IDezuzadSummaryVisualizer {
    HOST_TYPE(DezuzadSummaryVisualizer, Host::Component, HOST_FIELD(m_offsetPosition),
              HOST_FIELD(m_defaultTitleLocalPosition), HOST_FIELD(m_themeSongTitleLocalPosition),
              HOST_FIELD(m_panelObject), HOST_FIELD(m_animator), HOST_FIELD(m_frameInStateName),
              HOST_FIELD(m_frameOutStateName), HOST_FIELD(m_titleText), HOST_FIELD(m_summaryText),
              HOST_FIELD(m_titleLocalizedStringEvent), HOST_FIELD(m_summaryLocalizedStringEvent))

public:
    void Visualize(const DezuzadChapterNode& chapterNode) override;
    void Hide() override;

protected:
    void OnCreated() override { Hide(); }

private:
    glm::vec3 m_offsetPosition{0};  // from the node to the panel, in world space
    glm::vec3 m_defaultTitleLocalPosition{0, 0.019f, 0};
    glm::vec3 m_themeSongTitleLocalPosition{0};
    Host::Ref<Host::SceneObject> m_panelObject;
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_frameInStateName;
    std::string m_frameOutStateName;
    Host::Ref<Host::TextVisual> m_titleText;
    Host::Ref<Host::TextVisual> m_summaryText;
    Host::Ref<Host::TextBinder> m_titleLocalizedStringEvent;
    Host::Ref<Host::TextBinder> m_summaryLocalizedStringEvent;
};

}  // namespace Fennic::Solvane::MemoryRoom
