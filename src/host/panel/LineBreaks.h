// Where a line of text may end.
#pragma once

namespace Host {

/// What ends a line without being seen there.
bool IsGap(char32_t character);

/// Between two neighbours: after gaps, and between Chinese or Japanese characters, but never so that a closing mark or
/// a small kana begins a line, or an opening mark ends one. Korean breaks at gaps only.
bool MayBreakBetween(char32_t before, char32_t after);

}  // namespace Host
