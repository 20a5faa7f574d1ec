#include "host/panel/LineBreaks.h"

namespace Host {
namespace {

constexpr std::u32string_view NeverFirst =
    U"、。，．・：；？！‼⁇⁈⁉…‥—～〜）］｝〕〉》」』】〙〗〟’”»｡｣､･"
    U"ー々〻ゝゞヽヾぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶｧｨｩｪｫｬｭｮｯｰ"
    U",.!?:;)]}%°";
/// French has a gap before these.
constexpr std::u32string_view NeverFirstAfterGap = U"!?:;»%";

constexpr std::u32string_view NeverLast = U"（［｛〔〈《「『【〘〖〝‘“«｢([{¿¡";

/// Written without gaps between words.
bool IsRunning(char32_t character) {
    return (character >= 0x2E80 && character <= 0x30FF) ||  // radicals, punctuation, kana
           (character >= 0x31F0 && character <= 0x9FFF) ||  // small kana, ideographs
           (character >= 0xF900 && character <= 0xFAFF) ||  // more ideographs
           (character >= 0xFF01 && character <= 0xFF9F) ||  // full-width letters, half-width kana
           (character >= 0x20000 && character <= 0x3FFFF);  // rare ideographs
}

/// Full-width or half-width. The middle dot between two words is none.
bool IsKatakana(char32_t character) {
    return (character >= 0x30A1 && character <= 0x30FA) || character == U'ー' ||
           (character >= 0x31F0 && character <= 0x31FF) || (character >= 0xFF66 && character <= 0xFF9F);
}

}  // namespace

bool IsGap(char32_t character) {
    return character <= U' ' || character == U'\u3000' || character == U'\u200B';
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (IsGap(after)) {
        return false;  // gaps stay at the end of their line
    }
    if (IsGap(before)) {
        return !NeverFirstAfterGap.contains(after);
    }
    return (IsRunning(before) || IsRunning(after)) && !NeverFirst.contains(after) && !NeverLast.contains(before) &&
           !(IsKatakana(before) && IsKatakana(after));
}

bool IsLoneCharacter(std::u32string_view line) {
    const auto isMark = [](char32_t character) { return IsGap(character) || NeverFirst.contains(character); };
    return !line.empty() && IsRunning(line.front()) && std::ranges::all_of(line.substr(1), isMark);
}

}  // namespace Host
