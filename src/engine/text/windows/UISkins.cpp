/*
 * Applies colours, opacity and visibility to groups of visuals. A new skin colour is stored at
 * once but reaches the visuals through a debounced stream, so several changes in one frame cost
 * one pass. `SetColor` paints straight away, and its result lasts until the next skin change.
 * `UIBlendableSkin` writes to the materials of its single visual instead, and keeps no colour
 * itself.
 */
#include "engine/text/windows/UISkins.h"

#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteMask.h"

namespace Fennic::Velin {
namespace {

/// Calls `use` for each entry of the lists that still exists.
void ForEach(const auto& use, const auto&... lists) {
    const auto useIfPresent = [&](const auto& entry) {
        if (entry) {
            use(*entry);
        }
    };
    (std::ranges::for_each(lists, useIfPresent), ...);
}

/// Replaces the "_Color" of the visual's own materials with what `change` makes of it.
void ChangeColors(Host::Visual& visual, const auto& change) {
    for (const auto& material : visual.OwnMaterials()) {
        if (material && material->Has("_Color")) {
            material->SetColor("_Color", change(material->GetColor("_Color")));
        }
    }
}

}  // namespace

// ---- UISkinColorSetter ----

void UISkinColorSetter::OnCreated() {
    // The initial event applies the configured colour even if `SetSkinColor` is never called.
    m_subjectSkinColorChanged.StartWith({})
        .DebounceFrame()
        .Subscribe([this] { SetColor(_reactiveSkinColor); })
        .AddTo(this);
}

void UISkinColorSetter::SetSkinColor(const Host::Color& color) {
    // Stores the new colour and compares it with the old one, so an equal colour publishes
    // nothing.
    if (std::exchange(_reactiveSkinColor, color) != color) {
        m_subjectSkinColorChanged.Publish();
    }
}

void UISkinColorSetter::SetColor(const Host::Color& color) {
    ForEach([&](auto& visual) { visual.SetColor(color); }, _changeableColorSprites, _images, _texts);
}

void UISkinColorSetter::SetVisible(bool flag) {
    ForEach([&](Host::Visual& visual) { visual.SetEnabled(flag); }, _changeableColorSprites, _stableColorSprites,
            _spritesMasks, _images, _texts);
}

// ---- UIBlendableSkin ----

void UIBlendableSkin::OnCreated() {
    _renderer->OwnMaterials();
}

void UIBlendableSkin::SetVisible(bool flag) {
    _renderer->SetEnabled(flag);
}

void UIBlendableSkin::SetAlpha(float alpha) {
    ChangeColors(*_renderer, [&](const Host::Color& old) { return old.WithAlpha(alpha); });
}

void UIBlendableSkin::SetColorNoAlpha(const Host::Color& color) {
    // For example, opaque red on a material with opacity 0.4 gives red with opacity 0.4.
    ChangeColors(*_renderer, [&](const Host::Color& old) { return color.WithAlpha(old.a); });
}

}  // namespace Fennic::Velin
