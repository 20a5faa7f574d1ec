// Two components that tint and hide parts of the UI: one sets their colours, the other the colours of their materials.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Host {
class PanelImage;
class SpriteMask;
class SpriteVisual;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::Velin {

/// Sets the same colour on several sprites, images and texts, and shows or hides them together.
class UISkinColorSetter final : public Host::Component {
    HOST_TYPE(UISkinColorSetter, Host::Component, HOST_FIELD(_reactiveSkinColor), HOST_FIELD(_changeableColorSprites),
              HOST_FIELD(_stableColorSprites), HOST_FIELD(_spritesMasks), HOST_FIELD(_images), HOST_FIELD(_texts))

    template <class T>
    using List = std::vector<Host::Ref<T>>;

public:
    /// The colour of the skin. Changes are applied in the next frame.
    const Host::Color& SkinColor() const { return _reactiveSkinColor; }
    void SetSkinColor(const Host::Color& color);
    float SkinAlpha() const { return _reactiveSkinColor.a; }
    void SetSkinAlpha(float alpha) { SetSkinColor(_reactiveSkinColor.WithAlpha(alpha)); }

    /// Sets the colour of the changeable sprites, the images and the texts at once, without changing `SkinColor`.
    void SetColor(const Host::Color& color);

    /// Shows or hides everything, including the stable sprites and the masks.
    void SetVisible(bool flag);

    const List<Host::SpriteVisual>& ChangeableColorSprites() const { return _changeableColorSprites; }
    const List<Host::SpriteVisual>& StableColorSprites() const { return _stableColorSprites; }
    const List<Host::PanelImage>& Images() const { return _images; }
    const List<Host::TextVisual>& Texts() const { return _texts; }

private:
    void OnCreated() override;

    Host::Color _reactiveSkinColor{1, 1, 1};
    List<Host::SpriteVisual> _changeableColorSprites;
    List<Host::SpriteVisual> _stableColorSprites;  // sprites that keep their own colour
    List<Host::SpriteMask> _spritesMasks;
    List<Host::PanelImage> _images;
    List<Host::TextVisual> _texts;

    Host::Subject<Host::Unit> m_subjectSkinColorChanged;
};

/// Creates separate materials for one visual, and changes their property "_Color". Materials without that property do
/// not change.
class UIBlendableSkin final : public Host::Component {
    HOST_TYPE(UIBlendableSkin, Host::Component, HOST_FIELD(_renderer))

public:
    void SetVisible(bool flag);
    void SetAlpha(float alpha);

    /// Sets red, green and blue. The opacity of each material does not change.
    void SetColorNoAlpha(const Host::Color& color);

private:
    void OnCreated() override;

    Host::Ref<Host::Visual> _renderer;
};

}  // namespace Fennic::Velin
