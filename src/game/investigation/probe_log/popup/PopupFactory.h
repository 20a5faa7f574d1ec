// Hands out the popups of the diagram that is shown, from one pool for each template. With a reserve that is large
// enough, entering a diagram clones nothing.
#pragma once

#include "foundation/core/PoolObjectContainer.h"
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"
#include "game/investigation/probe_log/popup/PopupTemplateType.h"

#include <array>

namespace Fennic::Solvane::UI::CorrelationDiagram {

struct PopupCreator {
    HOST_TYPE(PopupCreator, void, HOST_FIELD(m_template), HOST_FIELD(m_reserveCount))

    Host::Ref<ObjSubjectPopup> m_template;
    int m_reserveCount = 0;  // how many popups are made beforehand
};

class PopupFactory final : public Host::Component {
    HOST_TYPE(PopupFactory, Host::Component, HOST_FIELD(m_popupCreatorL), HOST_FIELD(m_popupCreatorM),
              HOST_FIELD(m_popupCreatorMF), HOST_FIELD(m_popupCreatorS), HOST_FIELD(m_correlationDiagramDragger),
              HOST_FIELD(m_popupDescriptions), HOST_FIELD(m_diagramRootAnchor))

    using Pool = PoolObjectContainer<ObjSubjectPopup>;

public:
    /// Makes the reserve, lets it live for a frame so that its components start, and puts it into the pools.
    Host::Task<> InitializeAsync(Host::CancellationToken token);

    /// Returns a hidden popup below the anchor. Empty for a type without a name.
    Host::Ref<ObjSubjectPopup> Create(PopupTemplateType type);

private:
    Host::Ref<ObjSubjectPopup> Take(Pool& pool) const;
    void Park(ObjSubjectPopup& popup) const;

    PopupCreator m_popupCreatorL;
    PopupCreator m_popupCreatorM;
    PopupCreator m_popupCreatorMF;
    PopupCreator m_popupCreatorS;
    Host::Ref<CorrelationDiagramDragger> m_correlationDiagramDragger;
    Host::Ref<PopupDescriptions> m_popupDescriptions;
    Host::Ref<Host::Transform> m_diagramRootAnchor;  // the parent of all popups

    std::array<Pool, 4> m_pools;  // by `PopupTemplateType`
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
