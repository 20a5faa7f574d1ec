// Shows a text, in the world or on a panel.
//
//     const auto label = Host::SceneObject::Create("Label")->Add<Host::TextVisual>();
//     label->SetFontSize(0.05f);
//     label->SetText("A <b>bold</b> word and a <size=50%>small</size> one");
//
// <b> and <size=...%> are its only marks, everything else is text. It is read by looking along its forward axis. Its
// lines begin, are centred or end at the object's place; on a panel, inside the object's `PanelRect`.
//
// Whatever is asked about its characters and its size answers for the text as it is at that moment, with every device
// and without.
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

    /// Colours all characters anew, also with the colour that it has already.
    void SetColor(const Color& color) override;

    /// Empty for the usual letters; see Font.h.
    const Ref<Font>& GetFont() const { return m_font; }
    void SetFont(Ref<Font> font) { m_font = std::move(font); }

    /// The size of one Chinese character, in local units.
    float FontSize() const { return m_fontSize; }
    void SetFontSize(float size) { m_fontSize = size; }

    /// From line to line, in font sizes.
    float LineHeight() const { return m_lineHeight; }
    void SetLineHeight(float height) { m_lineHeight = height; }

    bool IsBold() const { return m_isBold; }
    void SetIsBold(bool isBold) { m_isBold = isBold; }

    TextAlignment Alignment() const { return m_alignment; }
    void SetAlignment(TextAlignment alignment) { m_alignment = alignment; }
    VerticalAlignment GetVerticalAlignment() const { return m_verticalAlignment; }
    void SetVerticalAlignment(VerticalAlignment alignment) { m_verticalAlignment = alignment; }

    /// At which lines break; 0 for none.
    float Width() const { return m_width; }
    void SetWidth(float width) { m_width = width; }

    /// Off, it is drawn also where the camera seems not to see it.
    void SetIsCulled(bool isCulled) { m_isCulled = isCulled; }
    bool IsCulled() const override { return m_isCulled; }

    /// A text that is not drawn still lays itself out. Beside the component's own switch.
    bool IsDrawn() const { return m_isDrawn; }
    void SetIsDrawn(bool isDrawn) { m_isDrawn = isDrawn; }

    // ---- Laid out ----

    /// One for each character that is left when the marks are taken away, spaces and ends of lines included. Valid
    /// until something about the text changes.
    const std::vector<TextCharacter>& Characters() const { return Layout().characters; }

    /// Lasts until the text changes or gets another colour. The corners are those of `TextCharacter::colors`.
    void SetCharacterColors(int index, const std::array<std::uint32_t, 4>& colors);

    /// Draws a character away from its place, and in another size. Lasts until the characters are placed anew.
    void MoveCharacter(int index, const glm::vec2& offset, float scale);

    /// Of the longest line.
    float RenderedWidth() const;

    /// Around all lines, in the object's own space.
    Bounds LocalBounds() const { return ShapeBounds(); }

    /// Without a `PanelRect`, what its characters fill.
    glm::vec4 Frame() const override;

    /// Each time the characters have been placed anew.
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

    /// Brings everything below up to date.
    const TextLayout& Layout() const;

    /// Of a character in all lists; an error when there is none.
    std::size_t CheckedIndex(int index) const;
    TextLayout::Style WantedStyle() const;
    void BuildShape() const;
    void PaintAll() const;
    void SendColors() const;

    std::string m_text;
    Ref<Font> m_font;
    float m_fontSize = 0.1f;
    float m_lineHeight = 1.2f;
    bool m_isBold = false;
    TextAlignment m_alignment = TextAlignment::Left;
    VerticalAlignment m_verticalAlignment = VerticalAlignment::Top;
    float m_width = 0;
    bool m_isDrawn = true;
    bool m_isCulled = false;

    // What was made from the fields, and from which values.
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
