/*
 * Puts a fade colour on a panel image or on a visual's material, and switches the drawing off when
 * the colour's alpha is 0. The canvas takes no colour: it deactivates its object once the manager
 * reports that it is initialised.
 */
#include "engine/rendering/Faders.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/rendering/GraphicsDefine.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"

namespace Fennic::Velin {

// ---- Image ----

Host::Color FaderImage::FadeColor() const {
    return _image->GetColor();
}

void FaderImage::SetFadeColor(const Host::Color& color) {
    _image->SetColor(color);
    _image->SetEnabled(color.a > 0);
}

// ---- Canvas ----

void FaderCanvas::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinPreloaded(); }).AddTo(this);
}

void FaderCanvas::OnVelinPreloaded() {
    Self()->SetActive(false);
}

// ---- Material ----

void FaderMaterial::OnCreated() {
    m_fadeRenderer = Self()->Get<Host::Visual>();
    m_fadeMaterial = m_fadeRenderer->OwnMaterial();
    m_fadeRenderer->SetSortLayer(m_SortingLayerName);
    m_fadeRenderer->SetSortOrder(m_SortingOrder);
    Show();
}

void FaderMaterial::SetColor(const Host::Color& color) {
    Color = color;
    // Before `OnCreated` there is no renderer yet. The colour is then only stored, and `OnCreated`
    // applies it through `Show`.
    if (m_fadeRenderer) {
        Show();
    }
}

void FaderMaterial::Show() {
    m_fadeRenderer->SetEnabled(Color.a > 0);
    m_fadeMaterial->SetColor(GraphicsDefine::MAIN_COLOR, Color);
}

}  // namespace Fennic::Velin
