// The rules for breaking lines of text.
#pragma once

namespace Host {

/// Whether the character is white space, which does not show at the end of a line.
bool IsGap(char32_t character);

/// Whether a line may break between two neighbouring characters: after gaps, and between Chinese or Japanese
/// characters. A closing mark or small kana never begins a line, and an opening mark never ends one. Korean breaks at
/// gaps only.
bool MayBreakBetween(char32_t before, char32_t after);

}  // namespace Host
