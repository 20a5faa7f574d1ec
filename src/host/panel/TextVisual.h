// Shows a text, in the world or on a panel:
//
//     const auto label = Host::SceneObject::Create("Label")->Add<Host::TextVisual>();
//     label->SetFontSize(0.05f);
//     label->SetText("A <b>bold</b> word and a <size=50%>small</size> one");
//
// TextMarkup.h lists all marks. The text is read by looking along the object's forward axis, and is not drawn from
// behind. Lines are aligned to the object's position, or within its `PanelRect` if it has one.
//
// Functions that return characters or sizes update the layout first, so they always match the current text. They also
// work without a graphics device.
#pragma once

#include "host/panel/Font.h"
#include "host/panel/PanelElement.h"
#include "host/panel/TextLayout.h"
#include "host/picture/Scenery.h"
#include "host/services/ITextTarget.h"

#include <array>
#include <string>
#include <vector>

namespace Host {

class TextVisual : public PanelElement, public ITextTarget, private Arranged {
    HOST_TYPE(TextVisual, PanelElement, HOST_FIELD(m_text), HOST_FIELD(m_font), HOST_FIELD(m_fontSize),
              HOST_FIELD(m_lineHeight), HOST_FIELD(m_isBold), HOST_FIELD(m_alignment), HOST_FIELD(m_verticalAlignment),
              HOST_FIELD(m_width), HOST_OPERATION(SetText), HOST_OPERATION(SetFont), HOST_OPERATION(SetIsDrawn))

public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string text) override { m_text = std::move(text); }

    /// Sets the colour of all characters. This also resets those set by `SetCharacterColors`.
    void SetColor(const Color& color) override;

    /// The font. Empty for the default one, see Font.h.
    const Ref<Font>& GetFont() const { return m_font; }
    void SetFont(Ref<Font> font) { m_font = std::move(font); }

    /// The font size in local units: the height of one Chinese character.
    float FontSize() const { return m_fontSize; }
    void SetFontSize(float size) { m_fontSize = size; }

    bool IsBold() const { return m_isBold; }
    void SetIsBold(bool isBold) { m_isBold = isBold; }

    /// The width at which lines break, in local units. 0 for no limit.
    float Width() const { return m_width; }
    void SetWidth(float width) { m_width = width; }

    /// Whether the text is skipped when its bounds are outside the camera's view. Off by default.
    void SetIsCulled(bool isCulled) { m_isCulled = isCulled; }
    bool IsCulled() const override { return m_isCulled; }

    /// Whether the text is drawn. Unlike a disabled component, a text that is not drawn still updates its layout.
    void SetIsDrawn(bool isDrawn) { m_isDrawn = isDrawn; }

    // ---- The layout ----

    /// The characters without markup, but with spaces and line ends. Valid until the text or its style changes.
    const std::vector<TextCharacter>& Characters() const { return Layout().characters; }

    /// Sets the corner colours of one character, in the order of `TextCharacter::colors`. They last until the text
    /// changes or `SetColor` is called.
    void SetCharacterColors(int index, const std::array<std::uint32_t, 4>& colors);

    /// Draws a character at an offset from its place, in local units, and scaled. Lasts until the next layout.
    void MoveCharacter(int index, const glm::vec2& offset, float scale);

    /// The width of the longest line, in local units.
    float RenderedWidth() const;

    /// The bounds of all lines in the object's local space.
    Bounds LocalBounds() const { return ShapeBounds(); }

    /// The rectangle of the object's `PanelRect`, or that of the characters if there is none.
    glm::vec4 Frame() const override;

    /// Publishes after each new layout.
    Observable<Unit> LaidOutAsObservable() const { return m_onLaidOut; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override;
    int SlotOf(int) const override { return 0; }
    const ShaderValues* OwnValues(int part) const override;
    Ref<Material> StockMaterial() const override;

private:
    void Arrange() override { Layout(); }

    /// Returns the layout. If a field has changed, it is computed again first, with the geometry.
    const TextLayout& Layout() const;

    /// Returns `index` as an index into the lists of the layout. Throws if there is no such character.
    std::size_t CheckedIndex(int index) const;
    TextLayout::Style WantedStyle() const;
    void BuildShape() const;
    void PaintAll() const;
    void SendColors() const;

    std::string m_text;
    Ref<Font> m_font;
    float m_fontSize = 0.1f;
    float m_lineHeight = 1.2f;  // the distance from line to line, in font sizes
    bool m_isBold = false;
    TextAlignment m_alignment = TextAlignment::Left;
    VerticalAlignment m_verticalAlignment = VerticalAlignment::Top;
    float m_width = 0;
    bool m_isDrawn = true;
    bool m_isCulled = false;

    // The cached layout and geometry, with the values from which they were made.
    mutable std::string m_laidOutText;
    mutable TextLayout::Style m_laidOutStyle;
    mutable TextLayout m_layout;
    mutable Color m_paintedColor;
    Color m_veil{1, 1, 1};
    mutable Geometry m_geometry;
    mutable std::vector<ShaderValues> m_partValues;
    mutable Subject<Unit> m_onLaidOut;
};

}  // namespace Host
