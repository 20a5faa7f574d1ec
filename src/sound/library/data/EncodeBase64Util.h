// Texts as Base64.
#pragma once

#include <string>
#include <string_view>

namespace FNSound {

class EncodeBase64Util {
public:
    static std::string Encode(std::string_view inputText);

    /// Throws `FormatException` for a text that is none.
    static std::string Decode(std::string_view encodedText);
};

}  // namespace FNSound
