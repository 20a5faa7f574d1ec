// Two ways to tint and hide the parts of a piece of interface: by their own colours, or by their materials.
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

/// Gives sprites, images and texts one colour, and switches them on and off together.
class UISkinColorSetter final : public Host::Component {
    HOST_TYPE(UISkinColorSetter, Host::Component, HOST_FIELD(_reactiveSkinColor), HOST_FIELD(_changeableColorSprites),
              HOST_FIELD(_stableColorSprites), HOST_FIELD(_spritesMasks), HOST_FIELD(_images), HOST_FIELD(_texts))

    template <class T>
    using List = std::vector<Host::Ref<T>>;

public:
    /// The skin's colour. It is applied in the frame after a change, once however often it was set.
    const Host::Color& SkinColor() const { return _reactiveSkinColor; }
    void SetSkinColor(const Host::Color& color);
    float SkinAlpha() const { return _reactiveSkinColor.a; }
    void SetSkinAlpha(float alpha) { SetSkinColor(_reactiveSkinColor.WithAlpha(alpha)); }

    /// Colours the changeable sprites, the images and the texts at once. `SkinColor` stays as it is.
    void SetColor(const Host::Color& color);

    /// Switches everything on or off, the stable sprites and the masks too.
    void SetVisible(bool flag);

    const List<Host::SpriteVisual>& ChangeableColorSprites() const { return _changeableColorSprites; }
    const List<Host::SpriteVisual>& StableColorSprites() const { return _stableColorSprites; }
    const List<Host::PanelImage>& Images() const { return _images; }
    const List<Host::TextVisual>& Texts() const { return _texts; }

private:
    void OnCreated() override;

    Host::Color _reactiveSkinColor{1, 1, 1};
    List<Host::SpriteVisual> _changeableColorSprites;
    List<Host::SpriteVisual> _stableColorSprites;  // these keep their own colour
    List<Host::SpriteMask> _spritesMasks;
    List<Host::PanelImage> _images;
    List<Host::TextVisual> _texts;

    Host::Subject<Host::Unit> m_subjectSkinColorChanged;
};

/// Gives one visual its own materials, and changes their "_Color". Materials without that property stay as they are.
class UIBlendableSkin final : public Host::Component {
    HOST_TYPE(UIBlendableSkin, Host::Component, HOST_FIELD(_renderer))

public:
    void SetVisible(bool flag);
    void SetAlpha(float alpha);

    /// Sets red, green and blue. Each material keeps its opacity.
    void SetColorNoAlpha(const Host::Color& color);

private:
    void OnCreated() override;

    Host::Ref<Host::Visual> _renderer;
};

}  // namespace Fennic::Velin
