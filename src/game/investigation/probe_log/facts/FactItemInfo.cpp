/*
 * Puts a picture into a material of an icon's visual, and shows or hides it together with a list
 * of meshes. An info remembers its own texture, so that it can borrow another's for a while and
 * return to it. Borrowing also notes whether the info was shown, so `Override` has to come before
 * `Show`.
 */
#include "game/investigation/probe_log/facts/FactItemInfo.h"

#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

// ---- The picture ----

Host::Ref<Host::Texture> FactItemIcon::GetTexture() const {
    return m_renderer->OwnMaterial(m_iconIndex)->GetTexture("_BaseMap");
}

void FactItemIcon::SetTexture(Host::Ref<Host::Texture> texture) {
    m_renderer->OwnMaterial(m_iconIndex)->SetTexture("_BaseMap", std::move(texture));
}

void FactItemIcon::SetColor(const Host::Color& color) {
    m_renderer->OwnMaterial(m_iconIndex)->SetColor("_BaseColor", color);
}

void FactItemIcon::Show() {
    m_renderer->SetEnabled(true);
}

void FactItemIcon::Hide() {
    m_renderer->SetEnabled(false);
}

// ---- The item or slot ----

void FactItemInfo::OnCreated() {
    m_originalTexture = Texture();
    for (const auto& mesh : m_meshList) {
        mesh->SetSortOrder(m_meshSortingOrder);
    }
}

void FactItemInfo::SetShown(bool isShown) {
    for (const auto& mesh : m_meshList) {
        mesh->SetEnabled(isShown);
    }
    isShown ? m_factItemIcon->Show() : m_factItemIcon->Hide();
    IsShown = isShown;
}

// An empty sprite clears the picture. The new texture is also the one that a later `Restore`
// returns to.
void FactItemInfo::SetSprite(const Host::Ref<Host::Sprite>& sprite) {
    m_originalTexture = sprite ? sprite->GetTexture() : nullptr;
    m_factItemIcon->SetTexture(m_originalTexture);
}

void FactItemInfo::Override(const FactItemInfo& other) {
    m_factItemIcon->SetTexture(other.Texture());
    m_originalShown = IsShown;
}

void FactItemInfo::Restore() {
    m_factItemIcon->SetTexture(m_originalTexture);
    // This only hides and never shows: an info that was shown before `Override` is left as it is.
    if (!m_originalShown) {
        Hide();
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
