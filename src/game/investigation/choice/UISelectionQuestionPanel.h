// Shows a question with its thumbnail. A choice does not fill it: there the question stands in the text window.
#pragma once

#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::UI::Selection {

class UISelectionQuestionPanel final : public Host::Component {
    HOST_TYPE(UISelectionQuestionPanel, Host::Component, HOST_FIELD(m_text), HOST_FIELD(m_thumbnail))

public:
    void SetData(std::string text, Host::Ref<Host::Sprite> icon) {
        m_text->SetText(std::move(text));
        m_thumbnail->SetSprite(std::move(icon));
    }

private:
    Host::Ref<Host::TextVisual> m_text;
    Host::Ref<Host::PanelImage> m_thumbnail;
};

}  // namespace Fennic::Solvane::UI::Selection
