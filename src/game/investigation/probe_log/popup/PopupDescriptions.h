// The panel that lists what the player knows of a subject. All popups share one, and the popup that opens brings it to
// its own local position; so it has the same parent as they have.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

#include <span>
#include <vector>

namespace Host {
class TextBinder;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

class DescriptionState;

class PopupDescriptions final : public Host::Component {
    HOST_TYPE(PopupDescriptions, Host::Component, HOST_FIELD(m_title), HOST_FIELD(m_texts), HOST_FIELD(m_frames),
              HOST_FIELD(m_rootTransform), HOST_FIELD(m_defaultText))

public:
    /// Fills the folded panel with the obtained descriptions, as many as it has lines for.
    void Init(const Host::TextRef& title, std::span<const DescriptionState> descriptions);

    /// An empty title changes nothing.
    void UpdateTitleText(const Host::TextRef& title);

    /// Both go on from the size that the panel has. `duration` is the seconds for the whole way. The texts show only
    /// while it is fully open.
    void Open(float duration) { OpenAsync(duration).Forget(); }
    void Close(float duration) { CloseAsync(duration).Forget(); }

private:
    Host::Task<> OpenAsync(float duration);
    Host::Task<> CloseAsync(float duration);
    Host::Task<> ScaleAsync(bool isGrowing, float duration);
    void ShowText() { SetTextShown(true); }
    void HideText() { SetTextShown(false); }
    void SetTextShown(bool isShown);

    Host::Ref<Host::TextBinder> m_title;
    std::vector<Host::Ref<Host::TextBinder>> m_texts;  // one for each line
    std::vector<Host::Ref<Host::Transform>> m_frames;  // backgrounds for 1, 2, ... lines; the last serves for more
    Host::Ref<Host::Transform> m_rootTransform;        // is scaled from 0 to 1; author it inactive
    Host::TextRef m_defaultText;                       // for a subject without an obtained description

    Host::RunSlot m_animation;
    std::size_t m_obtainedCount = 0;  // the lines in use
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
