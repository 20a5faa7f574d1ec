// The picture of a fact, on an item's model or in the slot of a subject's popup. While the two are combined, the slot
// shows the item's picture and the item is hidden, so that it seems to have dropped into the popup:
//
//     slot->Override(*item);
//     slot->Show();
//     item->Hide();
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Sprite;
class Texture;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// Shows a picture as the "_BaseMap" of one of a visual's materials, tinted by its "_BaseColor".
class FactItemIcon final : public Host::Component {
    HOST_TYPE(FactItemIcon, Host::Component, HOST_FIELD(m_renderer), HOST_FIELD(m_iconIndex))

public:
    Host::Ref<Host::Texture> GetTexture() const;
    void SetTexture(Host::Ref<Host::Texture> texture);
    void SetColor(const Host::Color& color);

    void Show();
    void Hide();

private:
    Host::Ref<Host::Visual> m_renderer;
    int m_iconIndex = 0;  // the material's slot; the visual gets a copy of its own
};

class FactItemInfo final : public Host::Component {
    HOST_TYPE(FactItemInfo, Host::Component, HOST_FIELD(m_factItemIcon), HOST_FIELD(m_meshSortingOrder),
              HOST_FIELD(m_meshList))

public:
    /// Show and hide the picture and all listed meshes.
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    const std::vector<Host::Ref<Host::Visual>>& MeshList() const { return m_meshList; }

    /// The picture that it shows now.
    Host::Ref<Host::Texture> Texture() const { return m_factItemIcon->GetTexture(); }

    /// Sets its own picture, which may be empty.
    void SetSprite(const Host::Ref<Host::Sprite>& sprite);

    /// Shows the picture of `other`. `Restore` returns to the own picture, and hides it again if it was hidden before.
    void Override(const FactItemInfo& other);
    void Restore();

    bool IsShown = false;     // what `Show` or `Hide` did last
    bool IsCombined = false;  // it takes part in a combination

protected:
    void OnCreated() override;

private:
    void SetShown(bool isShown);

    Host::Ref<FactItemIcon> m_factItemIcon;
    int m_meshSortingOrder = 0;  // is given to all listed meshes
    std::vector<Host::Ref<Host::Visual>> m_meshList;

    bool m_originalShown = false;
    Host::Ref<Host::Texture> m_originalTexture;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
