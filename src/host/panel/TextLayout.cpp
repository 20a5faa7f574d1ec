/*
 * Turns a text with marks into placed characters and inks. The text is read into letters, which
 * are shaped in runs of equal boldness to get their glyphs and advances. The letters are then cut
 * into lines, and a second pass may lengthen lines that hold a lone character. The frame is worked
 * out before letters are placed, because the pen starts from its top and moves down. Lines are
 * index ranges into the list of letters, so that list must keep its order once lines exist.
 */
#include "host/panel/TextLayout.h"

#include "host/panel/LineBreaks.h"
#include "host/panel/TextMarkup.h"

namespace Host {

/// A character with its glyph. Lengths are in the text's units.
struct TextLayout::Letter {
    MarkedCharacter marked;
    Typeface::Glyph glyph;
    const Typeface* typeface = nullptr;
    float size = 0;
    float advance = 0;
};

namespace {

using Letter = TextLayout::Letter;

/// How far a character reaches above and below the line that it stands on, in em.
constexpr float Ascent = 0.88f;
// Together with `Ascent` this makes 1, so a character's box is exactly as high as its size.
constexpr float Descent = 0.12f;

constexpr float TabWidth = 2;

// The letters from `first` up to, but not including, `end`. The lines of a text follow each other
// without holes.
struct Line {
    std::size_t first = 0;
    std::size_t end = 0;
    float width = 0;  // without the gap at its end
    float size = 0;   // of its largest letter
};

/// Measures neighbours together, as some stand closer to others.
void ShapeRun(std::span<Letter> letters, const Typeface& typeface) {
    std::u32string run;
    for (const Letter& letter : letters) {
        // Control characters are shaped as spaces. The run keeps one entry for each letter, which
        // the shared index below relies on.
        run.push_back(std::max(letter.marked.character, U' '));
    }
    const auto glyphs = typeface.Shape(run);
    for (std::size_t i = 0; i < letters.size(); ++i) {
        Letter& letter = letters[i];
        letter.typeface = &typeface;
        letter.glyph = glyphs[i];
        // Control characters keep their own code, as line breaking still looks for the line end.
        // Apart from the tab, their advance stays 0.
        if (letter.marked.character >= U' ') {
            letter.marked.character = run[i];
            letter.advance = glyphs[i].advance * letter.size;
        } else if (letter.marked.character == U'\t') {
            letter.advance = TabWidth * letter.size;
        }
    }
}

std::vector<Letter> Shape(std::string_view text, const TextLayout::Style& style) {
    std::vector<Letter> letters;
    for (const MarkedCharacter& marked : ReadMarkup(text)) {
        letters.push_back({marked, {}, nullptr, marked.size * style.fontSize, 0});
    }
    for (auto first = letters.begin(); first != letters.end();) {
        // Only a change of weight starts a new run, since it needs another typeface. Sizes may
        // differ within a run, because advances are scaled letter by letter.
        const bool isBold = first->marked.isBold;
        const auto end = std::find_if(first, letters.end(), [&](const Letter& l) { return l.marked.isBold != isBold; });
        auto choice = style.typeface;
        // A mark can add boldness but not remove it from a style that is bold already.
        choice.isBold |= isBold;
        ShapeRun({first, end}, Typeface::Of(choice));
        first = end;
    }
    return letters;
}

Line MakeLine(const std::vector<Letter>& letters, std::size_t first, std::size_t end, float emptySize) {
    Line line{first, end, 0, 0};
    float width = 0;
    for (std::size_t i = first; i < end; ++i) {
        width += letters[i].advance;
        line.size = std::max(line.size, letters[i].size);
        // Gaps count towards the width only once something follows them, so trailing spaces do not
        // shift centred or right-aligned lines.
        if (!IsGap(letters[i].marked.character)) {
            line.width = width;
        }
    }
    // A line without letters, such as the one after a final line end, still needs a height.
    line.size = line.size > 0 ? line.size : emptySize;
    return line;
}

/// Gives a line with a lone character the end of the one before, as long as that one stays the longer.
void FillLoneLines(const std::vector<Letter>& letters, std::vector<Line>& lines, float emptySize) {
    const auto at = [&](std::size_t i) { return letters[i].marked.character; };
    for (std::size_t i = 1; i < lines.size(); ++i) {
        Line& before = lines[i - 1];
        Line& lone = lines[i];
        std::u32string shown;
        for (std::size_t k = lone.first; k < lone.end; ++k) {
            shown += at(k);
        }
        // After a line end in the text, the lone character was put there on purpose and stays
        // alone.
        if (at(before.end - 1) == U'\n' || !IsLoneCharacter(shown)) {
            continue;
        }
        std::size_t start = before.end - 1;
        // Looks for the last allowed break. If there is none, the line before would be left empty
        // with width 0, and the comparison below turns the change down.
        while (start > before.first && !MayBreakBetween(at(start - 1), at(start))) {
            --start;
        }
        const Line shorter = MakeLine(letters, before.first, start, emptySize);
        const Line filled = MakeLine(letters, start, lone.end, emptySize);
        // With characters of width 1, lines of 5 and 1 become 4 and 2, while lines of 2 and 1
        // stay, as they would become 1 and 2.
        if (shorter.width >= filled.width) {
            before = shorter;
            lone = filled;
        }
    }
}

/// Each line takes as much as fits. A word that is longer than a line is broken where it has to be.
std::vector<Line> BreakLines(const std::vector<Letter>& letters, const TextLayout::Style& style) {
    std::vector<Line> lines;
    // Advances are summed in floats. The small allowance keeps a text that fits exactly from
    // breaking through rounding.
    const float width = style.width > 0 ? style.width * 1.0001f : std::numeric_limits<float>::max();
    std::size_t first = 0;
    std::size_t lastBreak = 0;
    float filled = 0;
    const auto endLine = [&](std::size_t end) {
        lines.push_back(MakeLine(letters, first, end, style.fontSize));
        first = end;
    };
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const char32_t character = letters[i].marked.character;
        if (i > first && MayBreakBetween(letters[i - 1].marked.character, character)) {
            // A break at or before `first` belongs to an earlier line, which is why the use below
            // compares the two.
            lastBreak = i;
        }
        filled += letters[i].advance;
        // Gaps may hang over the end of a line. The loop repeats because the letters carried over
        // can be too wide again; it ends at the latest when `i` is alone in its line.
        while (filled > width && i > first && !IsGap(character)) {
            endLine(lastBreak > first ? lastBreak : i);
            filled = 0;
            // Measures again what moved to the new line. With a width of 10, letters of width 1
            // and a break at 5, letter 10 overflows; the new line then holds letters 5 to 10 and
            // starts with 6.
            for (std::size_t kept = first; kept <= i; ++kept) {
                filled += letters[kept].advance;
            }
        }
        if (character == U'\n') {
            endLine(i + 1);
            filled = 0;
        }
    }
    if (!letters.empty()) {
        // Closes the last line. After a final line end it is empty, but still adds to the height.
        endLine(letters.size());
    }
    FillLoneLines(letters, lines, style.fontSize);
    return lines;
}

/// How far something of this length begins before its anchor, for the three kinds of alignment.
template <class Alignment>
float Overhang(Alignment alignment, float length) {
    // Relies on the order of the enumerators: for a length of 6, the three kinds give 0, 3 and 6.
    return length * static_cast<float>(alignment) / 2;
}

glm::vec4 FrameOf(const std::vector<Line>& lines, const TextLayout::Style& style) {
    float width = 0;
    float height = 0;
    for (const Line& line : lines) {
        width = std::max(width, line.width);
        height += line.size * style.lineHeight;
    }
    const float left = style.anchor.x - Overhang(style.alignment, width);
    const float top = style.anchor.y + Overhang(style.verticalAlignment, height);
    return {left, top - height, left + width, top};
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const Style& style) {
    const std::vector<Letter> letters = Shape(text, style);
    const std::vector<Line> lines = BreakLines(letters, style);
    frame = FrameOf(lines, style);
    float top = frame.w;
    for (const Line& line : lines) {
        const float height = line.size * style.lineHeight;
        // The spare height is split evenly above and below. For a size of 10 and a line height of
        // 1.4, the line is 14 high and the pen stands 2 + 8.8 = 10.8 below its top.
        glm::vec2 pen(style.anchor.x - Overhang(style.alignment, line.width),
                      top - (height - line.size) / 2 - line.size * Ascent);
        for (std::size_t i = line.first; i < line.end; ++i) {
            Add(letters[i], pen);
            pen.x += letters[i].advance;
        }
        top -= height;
    }
}

void TextLayout::Add(const Letter& letter, const glm::vec2& pen) {
    const Ink& drawn = GlyphSheets::Shared().Find(*letter.typeface, letter.glyph.number);
    const glm::vec2 origin = pen + letter.glyph.offset * letter.size;
    // Letters without ink are added too, so that `inks` and `characters` share their indices.
    inks.push_back({drawn.texture, glm::vec4(origin, origin) + drawn.frame * letter.size, drawn.texCoords});

    TextCharacter character;
    character.character = letter.marked.character;
    character.place = letter.marked.place;
    character.isVisible = drawn.texture >= 0;
    // The box follows the pen and not the glyph's offset, so neighbouring boxes meet without gaps.
    character.box = {pen.x, pen.y - letter.size * Descent, pen.x + letter.advance, pen.y + letter.size * Ascent};
    characters.push_back(character);
}

}  // namespace Host
