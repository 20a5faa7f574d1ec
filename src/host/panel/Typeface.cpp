/*
 * Finds a font file for a style, weight and region, and opens it twice: with HarfBuzz to place
 * glyphs and with FreeType to draw them. Callers get a shared Typeface from Of, which opens each
 * choice once. Shape turns characters into glyph numbers with measures relative to the font size,
 * and Draw turns such a number into a bitmap.
 */
#include "host/panel/Typeface.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/panel/TextCharacter.h"

#include <fmt/format.h>
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <array>
#include <map>

namespace Host {
namespace {

// Makes a C function usable as the deleter of a unique_ptr, which calls it only for pointers that
// are not null.
template <auto Function>
struct Call {
    template <class T>
    void operator()(T* thing) const {
        Function(thing);
    }
};

struct FontFace {
    std::string file;
    int index = 0;  // in the file, which may hold several
};

/// Asks the system where the font is. Without it the nearest one is taken, which at least has the Latin letters.
FontFace FindFont(const Typeface::Choice& choice) {
    constexpr std::array Regions{"JP", "KR", "SC", "TC", "HK"};  // in the order of `HanForms`
    constexpr std::string_view Package = "Debian's package is fonts-noto-cjk.";
    // For example "Noto Sans CJK KR" for the sans style with Korean forms.
    const std::string family =
        fmt::format("Noto {} CJK {}", EnumText(choice.style), Regions.at(static_cast<std::size_t>(choice.forms)));
    static const std::unique_ptr<FcConfig, Call<FcConfigDestroy>> fonts(FcInitLoadConfigAndFonts());
    const std::unique_ptr<FcPattern, Call<FcPatternDestroy>> wanted(
        FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), FC_WEIGHT, FcTypeInteger,
                       choice.isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR, FC_OUTLINE, FcTypeBool, FcTrue, nullptr));
    // Both substitutions have to be done before FcFontMatch, which expects a completed pattern.
    FcConfigSubstitute(fonts.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result = FcResultNoMatch;
    const std::unique_ptr<FcPattern, Call<FcPatternDestroy>> found(FcFontMatch(fonts.get(), wanted.get(), &result));
    FcChar8* file = nullptr;
    FcChar8* name = nullptr;
    FontFace face;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch ||
        FcPatternGetString(found.get(), FC_FAMILY, 0, &name) != FcResultMatch ||
        FcPatternGetInteger(found.get(), FC_INDEX, 0, &face.index) != FcResultMatch) {
        throw MissingFileException(fmt::format("No font is installed; {}", Package));
    }
    // The strings belong to the found pattern, so the path is copied before that is destroyed on
    // return.
    face.file = reinterpret_cast<const char*>(file);
    // Fontconfig answers with the closest font instead of failing, so only the family name tells
    // whether it is the wanted one.
    if (const std::string_view instead = reinterpret_cast<const char*>(name); instead != family) {
        Log::Warning(fmt::format("The font \"{}\" is not installed, so texts are shown in \"{}\"; {}", family, instead,
                                 Package));
    }
    return face;
}

FT_Library FreeType() {
    // If the start throws, the static stays uninitialised and the next call tries again.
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
    // The first match wins, so the longer beginnings must stand before "zh": "zh-TW" gives the
    // traditional forms, "zh-CN" falls through to the simplified ones. Other locales, such as
    // "en", get the Japanese forms.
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
    const auto [file, index] = FindFont(choice);
    FT_Face face = nullptr;
    if (FT_New_Face(FreeType(), file.c_str(), index, &face) != 0) {
        throw FormatException(fmt::format("The font {} cannot be read.", file));
    }
    m_library->drawing.reset(face);
    // A width of 0 means the same as the height. This size concerns only FreeType; HarfBuzz keeps
    // measuring in font units.
    FT_Set_Pixel_Sizes(face, 0, PixelsPerEm);

    const std::unique_ptr<hb_blob_t, Call<hb_blob_destroy>> bytes(hb_blob_create_from_file(file.c_str()));
    const std::unique_ptr<hb_face_t, Call<hb_face_destroy>> measured(
        hb_face_create(bytes.get(), static_cast<unsigned>(index)));
    // HarfBuzz counts references: the font keeps its face and the face its bytes, so the local
    // pointers may go.
    m_library->measuring.reset(hb_font_create(measured.get()));
    m_library->unitsPerEm = static_cast<float>(hb_face_get_upem(measured.get()));
}

// Defined here because destroying the unique_ptr needs the complete Library.
Typeface::~Typeface() = default;

Typeface& Typeface::Of(const Choice& choice) {
    FreeType();  // what is made first goes last: the library outlives all that it has opened
    static std::map<Choice, std::unique_ptr<Typeface>> opened;
    auto& typeface = opened[choice];
    // Also true after a constructor that threw, since the empty entry stays in the map; the next
    // call then opens the font again.
    if (!typeface) {
        typeface = std::make_unique<Typeface>(choice);
    }
    return *typeface;
}

std::vector<Typeface::Glyph> Typeface::Shape(std::u32string& text) const {
    const std::unique_ptr<hb_buffer_t, Call<hb_buffer_destroy>> buffer(hb_buffer_create());
    const auto length = static_cast<int>(text.size());
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const std::uint32_t*>(text.data()), length, 0, length);
    // Keeps the cluster of each glyph equal to the index of its character, which the loop below
    // uses to find the character.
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
        // After shaping, codepoint holds a glyph number, and 0 means that the font lacks the
        // character. Each repeated pass has replaced at least one more character, so the recursion
        // ends, even if the font lacks MissingCharacter too.
        if (infos[i].codepoint == 0 && text[character] != MissingCharacter) {
            text[character] = MissingCharacter;
            isComplete = false;
        }
        // The result has one glyph for each character, so further glyphs of the same character are
        // dropped. An advance of 500 in a font with 1000 units per em becomes 0.5.
        if (glyphs[character].number == 0) {
            glyphs[character] = {infos[i].codepoint, static_cast<float>(at.x_advance) / m_library->unitsPerEm,
                                 glm::vec2(at.x_offset, at.y_offset) / m_library->unitsPerEm};
        }
    }
    // After a replacement the measures no longer fit the text, so they are discarded and all of it
    // is shaped again.
    return isComplete ? glyphs : Shape(text);
}

Typeface::Drawing Typeface::Draw(std::uint32_t glyph) const {
    const FT_Face face = m_library->drawing.get();
    // Without hinting the outlines keep their proportions and fit the unhinted advances from
    // Shape.
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0) {
        throw InvalidOperationException(fmt::format("The font {} cannot draw glyph {}.", face->family_name, glyph));
    }
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Drawing drawing{
        glm::ivec2(bitmap.width, bitmap.rows), glm::ivec2(face->glyph->bitmap_left, face->glyph->bitmap_top), {}};
    for (unsigned row = 0; row < bitmap.rows; ++row) {
        // The pitch is the distance between rows in bytes and can exceed the width. With a width
        // of 5 and a pitch of 8, row 2 is read from byte 16 and lands at 10 in the coverage, which
        // has no gaps. The copy is needed because the next FT_Load_Glyph overwrites the bitmap.
        const unsigned char* const begin = bitmap.buffer + static_cast<std::ptrdiff_t>(row) * bitmap.pitch;
        drawing.coverage.insert(drawing.coverage.end(), begin, begin + bitmap.width);
    }
    return drawing;
}

}  // namespace Host
