// Parses the markup of texts. Everything else is shown as it is, also other tags.
//
//     <b>bold</b>, <size=50%>small</size>
//     <key=w>                                  what the player's keyboard shows on the key that others call W
//     <headset>the stick</headset><mouse>the left button</mouse>      only what he has in his hands
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace Host {

struct MarkedCharacter {
    char32_t character = 0;
    std::size_t place = 0;  // index of its first byte in the text
    bool isBold = false;
    float size = 1;  // relative to the font size of the text
};

/// Returns the characters of a UTF-8 text without its markup. Invalid bytes become U+FFFD.
std::vector<MarkedCharacter> ReadMarkup(std::string_view text);

/// Whether a part of the text is shown only for what the player has in his hands.
bool HasPartForDevice(std::string_view text);

}  // namespace Host
