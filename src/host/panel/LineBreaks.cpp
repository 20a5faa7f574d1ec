#include "host/panel/LineBreaks.h"

#include <string_view>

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
    return (IsRunning(before) || IsRunning(after)) && !NeverFirst.contains(after) && !NeverLast.contains(before);
}

}  // namespace Host
