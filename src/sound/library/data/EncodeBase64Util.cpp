/*
 * Converts between bytes and digits of 6 bits each, with an integer as shift buffer. Encode works
 * in groups of three bytes, while Decode checks the whole text first and then takes it digit by
 * digit.
 */
#include "sound/library/data/EncodeBase64Util.h"

#include "host/base/Errors.h"

#include <cstdint>

namespace FNSound {
namespace {

constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

// Three bytes are four digits. What is missing in the last group is filled up with "=".

std::string EncodeBase64Util::Encode(std::string_view inputText) {
    std::string encoded;
    for (std::size_t i = 0; i < inputText.size(); i += 3) {
        const std::string_view group = inputText.substr(i, 3);
        std::uint32_t bits = 0;
        for (std::size_t byte = 0; byte < 3; ++byte) {
            // Without the cast, a byte above 127 could count as negative and overwrite the bits
            // before it.
            bits = bits << 8 | (byte < group.size() ? static_cast<unsigned char>(group[byte]) : 0);
        }
        for (std::size_t digit = 0; digit < 4; ++digit) {
            // A group of n bytes needs n + 1 digits: "A" (65) gives 16 and 16, then padding, so
            // "QQ==".
            encoded += digit <= group.size() ? Digits[bits >> (18 - 6 * digit) & 63] : '=';
        }
    }
    return encoded;
}

std::string EncodeBase64Util::Decode(std::string_view encodedText) {
    const std::string_view digits = encodedText.substr(0, encodedText.find('='));
    const std::size_t missing = encodedText.size() - digits.size();
    // An empty text passes and decodes to an empty one.
    if (encodedText.size() % 4 != 0 || missing > 2 || encodedText.substr(digits.size()) != std::string(missing, '=') ||
        digits.find_first_not_of(Digits) != std::string_view::npos) {
        throw Host::FormatException("The text is no Base64.");
    }
    std::string decoded;
    std::uint32_t bits = 0;
    int count = 0;
    for (const char digit : digits) {
        bits = bits << 6 | static_cast<std::uint32_t>(Digits.find(digit));
        count += 6;
        if (count >= 8) {
            count -= 8;
            // The mask removes bits already written. Bits left at the end are dropped: "QQ" has
            // 12, of which one byte uses 8.
            decoded += static_cast<char>(bits >> count & 255);
        }
    }
    return decoded;
}

}  // namespace FNSound
