/*
 * Keeps a pool for each popup template, fills the pools beforehand and hands popups out.
 * InitializeAsync takes the reserve, leaves it active for a frame, then parks it under the anchor
 * and returns it. It also gives the pools their prefabs, so it has to run before Create.
 */
#include "game/investigation/probe_log/popup/PopupFactory.h"

#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

/// The menu is closed while the reserve is made, and below it a popup would not come to life.
Host::Ref<Host::Transform> NearestActive(Host::Ref<Host::Transform> place) {
    // Ends with an empty reference if no ancestor is active.
    while (place && !place->Self()->IsActiveInHierarchy()) {
        place = place->Parent();
    }
    return place;
}

}  // namespace

Host::Task<> PopupFactory::InitializeAsync(Host::CancellationToken token) {
    // The order sets the pool index, and Create casts the type to that index: value 0 draws from
    // the L creator, value 3 from S. The enum, this list and the size of m_pools have to change
    // together.
    const std::array creators{m_popupCreatorL, m_popupCreatorM, m_popupCreatorMF, m_popupCreatorS};
    std::vector<Host::Ref<ObjSubjectPopup>> reserve;
    for (std::size_t type = 0; type < creators.size(); ++type) {
        m_pools[type].SetPrefab(creators[type].m_template);
        m_pools[type].SetDefaultParentTransform(NearestActive(Place()));
        for (int count = 0; count < creators[type].m_reserveCount; ++count) {
            reserve.push_back(Take(m_pools[type]));
            reserve.back()->Self()->SetActive(true);
        }
    }
    co_await Host::NextFrame(token);
    for (const auto& popup : reserve) {
        Park(*popup);
        popup->RequestPool();
    }
}

Host::Ref<ObjSubjectPopup> PopupFactory::Create(PopupTemplateType type) {
    const auto index = static_cast<std::size_t>(type);
    // A negative value becomes a huge index in the cast, so this test catches it too.
    if (index >= m_pools.size()) {
        return nullptr;
    }
    const auto popup = Take(m_pools[index]);
    Park(*popup);
    return popup;
}

Host::Ref<ObjSubjectPopup> PopupFactory::Take(Pool& pool) const {
    const auto popup = pool.Create();
    popup->Init(m_correlationDiagramDragger, m_popupDescriptions);
    return popup;
}

void PopupFactory::Park(ObjSubjectPopup& popup) const {
    popup.Self()->SetActive(false);
    popup.Place()->SetParent(m_diagramRootAnchor, false);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
