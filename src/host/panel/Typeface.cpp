#include "host/panel/Typeface.h"

#include "host/base/Errors.h"
#include "host/panel/TextCharacter.h"

#include <fmt/format.h>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <filesystem>
#include <map>

namespace Host {
namespace {

constexpr std::string_view FontFolder = "/usr/share/fonts/opentype/noto";

template <auto Function>
struct Call {
    template <class T>
    void operator()(T* thing) const {
        Function(thing);
    }
};

std::string FileOf(const Typeface::Choice& choice) {
    return fmt::format("{}/Noto{}CJK-{}.ttc", FontFolder, EnumText(choice.style), choice.isBold ? "Bold" : "Regular");
}

FT_Library FreeType() {
    static const std::unique_ptr<FT_LibraryRec_, Call<FT_Done_FreeType>> library([] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) {
            throw InvalidOperationException("The library that draws characters does not start.");
        }
        return made;
    }());
    return library.get();
}

}  // namespace

HanForms HanFormsOf(std::string_view localeCode) {
    constexpr std::pair<std::string_view, HanForms> Beginnings[] = {
        {"ko", HanForms::Korean},
        {"zh-TW", HanForms::TraditionalChinese},
        {"zh-Hant", HanForms::TraditionalChinese},
        {"zh-HK", HanForms::HongKong},
        {"zh", HanForms::SimplifiedChinese},
    };
    const auto found = std::ranges::find_if(
        Beginnings, [&](const auto& beginning) { return localeCode.starts_with(beginning.first); });
    return found == std::end(Beginnings) ? HanForms::Japanese : found->second;
}

/// FreeType draws, HarfBuzz measures.
struct Typeface::Library {
    std::unique_ptr<FT_FaceRec_, Call<FT_Done_Face>> drawing;
    std::unique_ptr<hb_font_t, Call<hb_font_destroy>> measuring;
    float unitsPerEm = 1;
};

Typeface::Typeface(const Choice& choice) : m_library(std::make_unique<Library>()) {
    const std::string file = FileOf(choice);
    const auto index = static_cast<unsigned>(choice.forms);
    FT_Face face = nullptr;
    if (FT_New_Face(FreeType(), file.c_str(), static_cast<FT_Long>(index), &face) != 0) {
        throw MissingFileException(
            fmt::format("The font {} cannot be read. It comes with the package fonts-noto-cjk.", file));
    }
    m_library->drawing.reset(face);
    FT_Set_Pixel_Sizes(face, 0, PixelsPerEm);

    const std::unique_ptr<hb_blob_t, Call<hb_blob_destroy>> bytes(hb_blob_create_from_file(file.c_str()));
    const std::unique_ptr<hb_face_t, Call<hb_face_destroy>> measured(hb_face_create(bytes.get(), index));
    m_library->measuring.reset(hb_font_create(measured.get()));
    m_library->unitsPerEm = static_cast<float>(hb_face_get_upem(measured.get()));
}

Typeface::~Typeface() = default;

Typeface& Typeface::Of(const Choice& choice) {
    FreeType();  // what is made first goes last: the library outlives all that it has opened
    static std::map<Choice, std::unique_ptr<Typeface>> opened;
    auto& typeface = opened[choice];
    if (!typeface) {
        typeface = std::make_unique<Typeface>(choice);
    }
    return *typeface;
}

std::vector<Typeface::Glyph> Typeface::Shape(std::u32string& text) const {
    const std::unique_ptr<hb_buffer_t, Call<hb_buffer_destroy>> buffer(hb_buffer_create());
    const auto length = static_cast<int>(text.size());
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const std::uint32_t*>(text.data()), length, 0, length);
    hb_buffer_set_cluster_level(buffer.get(), HB_BUFFER_CLUSTER_LEVEL_CHARACTERS);
    hb_buffer_guess_segment_properties(buffer.get());
    hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);

    // Each character is coloured on its own, so none may melt into its neighbour.
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(m_library->measuring.get(), buffer.get(), &apart, 1);

    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
    std::vector<Glyph> glyphs(text.size());
    bool isComplete = true;
    for (unsigned i = 0; i < count; ++i) {
        const std::size_t character = infos[i].cluster;
        const auto& at = positions[i];
        if (infos[i].codepoint == 0 && text[character] != MissingCharacter) {
            text[character] = MissingCharacter;
            isComplete = false;
        }
        if (glyphs[character].number == 0) {
            glyphs[character] = {infos[i].codepoint, static_cast<float>(at.x_advance) / m_library->unitsPerEm,
                                 glm::vec2(at.x_offset, at.y_offset) / m_library->unitsPerEm};
        }
    }
    return isComplete ? glyphs : Shape(text);
}

Typeface::Drawing Typeface::Draw(std::uint32_t glyph) const {
    const FT_Face face = m_library->drawing.get();
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0) {
        throw InvalidOperationException(fmt::format("The font {} cannot draw glyph {}.", face->family_name, glyph));
    }
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Drawing drawing{
        glm::ivec2(bitmap.width, bitmap.rows), glm::ivec2(face->glyph->bitmap_left, face->glyph->bitmap_top), {}};
    for (unsigned row = 0; row < bitmap.rows; ++row) {
        const unsigned char* const begin = bitmap.buffer + static_cast<std::ptrdiff_t>(row) * bitmap.pitch;
        drawing.coverage.insert(drawing.coverage.end(), begin, begin + bitmap.width);
    }
    return drawing;
}

}  // namespace Host
