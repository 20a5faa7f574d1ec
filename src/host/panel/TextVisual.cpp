/*
 * Turns text and style fields into textured quads, lazily. Setters for text and style only store
 * values; Layout compares them with those of the last layout and, if they differ, rebuilds the
 * characters, the geometry and the colours. Everything that reads or changes characters goes
 * through Layout first, also UpdateShape, which supplies the geometry for drawing. The character
 * at index i owns the vertices from 4 * i to 4 * i + 3, and the functions that recolour or move it
 * rely on that.
 */
#include "host/panel/TextVisual.h"

#include "host/base/Errors.h"
#include "host/input/Keys.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"
#include "host/picture/materials/StockMaterial.h"
#include "host/services/Localisation.h"

namespace Host {
namespace {

/// In the order of `TextCharacter::colors`.
std::array<glm::vec2, 4> CornersOf(const glm::vec4& frame) {
    // Lower left, upper left, upper right, lower right, as y points up. Positions, texture
    // coordinates and colours must share this order.
    return {{{frame.x, frame.y}, {frame.x, frame.w}, {frame.z, frame.w}, {frame.z, frame.y}}};
}

std::uint32_t Under(const Color& veil, std::uint32_t color) {
    return veil == Color(1, 1, 1) ? color : ToBytes(FromBytes(color) * veil);
}

}  // namespace

void TextVisual::OnEnabled() {
    PanelElement::OnEnabled();
    Scenery::Running().arranged.push_back(this);
}

void TextVisual::OnDisabled() {
    PanelElement::OnDisabled();
    std::erase(Scenery::Running().arranged, static_cast<Arranged*>(this));
}

void TextVisual::SetColor(const Color& color) {
    PanelElement::SetColor(color);
    // Runs even if the colour is the same, because it also has to replace the colours of single
    // characters.
    PaintAll();
}

std::size_t TextVisual::CheckedIndex(int index) const {
    const std::size_t count = Layout().characters.size();
    if (index < 0 || index >= static_cast<int>(count)) {
        throw IndexOutOfRangeException(fmt::format("A text of {} characters has none at {}.", count, index));
    }
    return static_cast<std::size_t>(index);
}

void TextVisual::SetCharacterColors(int index, const std::array<std::uint32_t, 4>& colors) {
    // Must come first: it brings the layout up to date, and a later rebuild would discard the
    // colours written here.
    const std::size_t character = CheckedIndex(index);
    // The layout keeps the colours without the veil, so that SendColors can apply another veil to
    // them later.
    m_layout.characters[character].colors = colors;
    std::ranges::transform(colors, m_geometry.colors.Edit().begin() + static_cast<std::ptrdiff_t>(character * 4),
                           [this](std::uint32_t color) { return Under(m_veil, color); });
}

void TextVisual::MoveCharacter(int index, const glm::vec2& offset, float scale) {
    const std::size_t character = CheckedIndex(index);
    const glm::vec4& box = m_layout.characters[character].box;
    // Scales around the centre of the box, and starts from the laid out frame, so repeated calls
    // do not add up. With a centre at x = 2, a corner at 3, an offset of 1 and a scale of 0.5, the
    // corner goes to 2 + 1 + 0.5 = 3.5.
    const glm::vec2 centre = (glm::vec2(box) + glm::vec2(box.z, box.w)) * 0.5f;
    const auto corners = CornersOf(m_layout.inks[character].frame);
    auto& positions = m_geometry.positions.Edit();
    for (std::size_t corner = 0; corner < corners.size(); ++corner) {
        positions[character * 4 + corner] = glm::vec3(centre + offset + (corners[corner] - centre) * scale, 0);
    }
}

float TextVisual::RenderedWidth() const {
    const glm::vec4& frame = Layout().frame;
    return frame.z - frame.x;
}

glm::vec4 TextVisual::Frame() const {
    return Self()->Get<PanelRect>() ? PanelElement::Frame() : Layout().frame;
}

Bounds TextVisual::ShapeBounds() const {
    const glm::vec4& frame = Layout().frame;
    return {{frame.x, frame.y, 0}, {frame.z, frame.w, 0}};
}

// ---- From the fields to characters ----

TextLayout::Style TextVisual::WantedStyle() const {
    // The locale of the font goes before the selected language. It decides which regional forms
    // Han characters get.
    const std::string& locale = m_font && !m_font->LocaleCode().empty() ? m_font->LocaleCode()  //
                                                                        : Localisation::Selected().code;
    TextLayout::Style style;
    style.typeface = {m_font ? m_font->Style() : FontStyle::Sans, HanFormsOf(locale), m_isBold};
    style.fontSize = m_fontSize;
    style.lineHeight = m_lineHeight;
    style.width = m_width;
    style.alignment = m_alignment;
    style.verticalAlignment = m_verticalAlignment;
    if (const auto rect = Self()->Get<PanelRect>()) {
        const glm::vec4 frame = rect->Frame();
        const glm::vec2 upperLeft(frame.x, frame.w);
        const glm::vec2 lowerRight(frame.z, frame.y);
        // Turns the alignments into shares of the way from the upper left to the lower right. In a
        // frame from (0, 0) to (4, 2), the values 1 and 0 give the shares 0.5 and 0, and so the
        // anchor (2, 2).
        const glm::vec2 shares(static_cast<float>(m_alignment) / 2, static_cast<float>(m_verticalAlignment) / 2);
        style.anchor = glm::mix(upperLeft, lowerRight, shares);
    }
    // Being part of the style, a new version of the key labels causes a new layout although the
    // text is the same.
    style.keyLabels = Keys::LabelVersion();
    return style;
}

const TextLayout& TextVisual::Layout() const {
    const TextLayout::Style style = WantedStyle();
    if (m_laidOutStyle != style || m_laidOutText != m_text) {
        // Stored before publishing, so a subscriber that asks for the characters gets the finished
        // layout instead of starting another one.
        m_laidOutStyle = style;
        m_laidOutText = m_text;
        m_layout = TextLayout(m_text, style);
        BuildShape();
        PaintAll();
        m_onLaidOut.Publish();
    } else if (m_paintedColor != GetColor()) {
        PaintAll();
    }
    return m_layout;
}

// ---- From characters to a shape: four vertices for each, and one part for each texture ----

const Geometry* TextVisual::UpdateShape(const glm::vec3&) {
    // Comes before the early return, so that a text that is not drawn still gets its layout and
    // publishes it.
    Layout();
    if (!m_isDrawn || m_geometry.parts.empty() || !IsShown()) {
        return nullptr;
    }
    // A new veil changes only the vertex colours, so the layout and the positions stay.
    if (const Color veil = Veil(); m_veil != veil) {
        m_veil = veil;
        SendColors();
    }
    for (ShaderValues& values : m_partValues) {
        Clip(values);
    }
    return &m_geometry;
}

void TextVisual::BuildShape() const {
    m_geometry.Clear();
    auto& positions = m_geometry.positions.Edit();
    auto& texCoords = m_geometry.texCoords.Edit();
    std::map<int, std::vector<std::uint32_t>> triangles;  // by texture
    for (const auto& [texture, frame, coords] : m_layout.inks) {
        const auto first = static_cast<std::uint32_t>(positions.size());
        for (const glm::vec2& corner : CornersOf(frame)) {
            positions.emplace_back(corner, 0);
        }
        std::ranges::copy(CornersOf(coords), std::back_inserter(texCoords));
        // A character without a texture still gets its four vertices, as otherwise the indices of
        // all later characters would shift. It only gets no triangles.
        if (texture >= 0) {
            for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) {
                triangles[texture].push_back(first + corner);
            }
        }
    }
    m_partValues.clear();
    auto& all = m_geometry.triangles.Edit();
    // Joins the triangles of each texture into one range. For characters with the textures 0, 1
    // and 0, the parts are 12 indices from 0 and 6 indices from 12. The shader values are added in
    // the same order, so OwnValues can look them up by part.
    for (const auto& [texture, corners] : triangles) {
        m_geometry.parts.push_back(
            {static_cast<std::uint32_t>(all.size()), static_cast<std::uint32_t>(corners.size())});
        all.insert(all.end(), corners.begin(), corners.end());
        m_partValues.emplace_back().SetTexture("_MainTex", GlyphSheets::Shared().TextureAt(texture));
    }
}

const ShaderValues* TextVisual::OwnValues(int part) const {
    // A negative part becomes a huge index here, and so also yields null.
    const auto index = static_cast<std::size_t>(part);
    return index < m_partValues.size() ? &m_partValues[index] : nullptr;
}

void TextVisual::PaintAll() const {
    m_paintedColor = GetColor();
    const std::uint32_t color = ToBytes(m_paintedColor);
    for (TextCharacter& character : m_layout.characters) {
        character.colors = {color, color, color, color};
    }
    SendColors();
}

void TextVisual::SendColors() const {
    auto& sent = m_geometry.colors.Edit();
    sent.clear();
    for (const TextCharacter& character : m_layout.characters) {
        for (const std::uint32_t color : character.colors) {
            sent.push_back(Under(m_veil, color));
        }
    }
}

Ref<Material> TextVisual::StockMaterial() const {
    return StockMaterialOf("Text");
}

}  // namespace Host
