// Encodes texts as Base64, and decodes them.
#pragma once

#include <string>
#include <string_view>

namespace FNSound {

class EncodeBase64Util {
public:
    static std::string Encode(std::string_view inputText);

    /// Throws `FormatException` if the text is not valid Base64.
    static std::string Decode(std::string_view encodedText);
};

}  // namespace FNSound
