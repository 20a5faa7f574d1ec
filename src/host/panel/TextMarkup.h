// The marks inside a text: <b>bold</b> and <size=50%>small</size>. Everything else is text, also what only looks like
// a mark.
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace Host {

struct MarkedCharacter {
    char32_t character = 0;
    std::size_t place = 0;  // of its first byte in the text
    bool isBold = false;
    float size = 1;  // times that of the text
};

/// `text` is UTF-8. Bytes that are none become U+FFFD.
std::vector<MarkedCharacter> ReadMarkup(std::string_view text);

}  // namespace Host
