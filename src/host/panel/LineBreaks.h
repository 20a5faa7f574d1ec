// The rules for breaking lines of text.
#pragma once

#include <string_view>

namespace Host {

/// Whether the character is white space, which does not show at the end of a line.
bool IsGap(char32_t character);

/// Whether a line may break between two neighbouring characters: after gaps, and between Chinese or Japanese
/// characters. A closing mark or small kana never begins a line, and an opening mark never ends one. Words in katakana
/// stay whole. Korean breaks at gaps only.
bool MayBreakBetween(char32_t before, char32_t after);

/// Whether a line holds a single Chinese or Japanese character, apart from closing marks. Such a line looks lost below
/// a full one.
bool IsLoneCharacter(std::u32string_view line);

}  // namespace Host
