/*
 * Counts the characters of a text that were drawn as a replacement, and collects what the text
 * really has in their places.
 */
#include "foundation/data/TextComponentExtensions.h"

#include "host/panel/TextVisual.h"

namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions {
namespace {

/// The bytes of the character that begins at `place`.
std::string_view CharacterAt(std::string_view text, std::size_t place) {
    // In UTF-8, the bytes after the first one of a character have 10 as their top bits. For the
    // bytes C3 A9, the loop takes in A9 and returns both.
    const auto goesOn = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0u) == 0x80u; };
    std::size_t end = place + 1;
    while (end < text.size() && goesOn(text[end])) {
        ++end;
    }
    return text.substr(place, end - place);
}

}  // namespace

bool ValidateAsMissing(char32_t character) {
    constexpr char32_t FirstReal = 4;
    return character < FirstReal || character == Host::MissingCharacter;
}

int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text, std::string& missingCharacterSet) {
    missingCharacterSet.clear();
    int count = 0;
    for (const Host::TextCharacter& each : text->Characters()) {
        if (ValidateAsMissing(each.character)) {
            ++count;
            // The drawn character is just the replacement, so the wanted one is copied from the
            // text itself.
            missingCharacterSet += CharacterAt(text->Text(), each.place);
        }
    }
    return count;
}

int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text) {
    std::string unused;
    return GetMissingCharacterCount(text, unused);
}

}  // namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions
