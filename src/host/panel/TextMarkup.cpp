/*
 * Reads a text with marks into characters that carry their boldness, size and place. At a `<`, a
 * part for the other device is skipped first, then a key's label is put in, then the mark may
 * change the state in `Marks`; what is none of these is drawn as it stands. The state applies to
 * the characters that follow, so the text is read once from front to back. Bytes that do not form
 * valid UTF-8 become replacement characters.
 */
#include "host/panel/TextMarkup.h"

#include "host/headset/Headset.h"
#include "host/input/Keys.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <optional>

namespace Host {
namespace {

constexpr char32_t NoCharacter = U'\uFFFD';

struct Decoded {
    char32_t character = NoCharacter;
    // A failed decoding consumes one byte, so reading always moves on and can recover at the next
    // character.
    std::size_t length = 1;
};

/// The first character of a text that is not empty.
Decoded Decode(std::string_view text) {
    const auto first = static_cast<unsigned char>(text[0]);
    // In UTF-8, the leading one bits of the first byte give the length of the sequence: none for
    // ASCII, and a single one for a byte that can only continue a character.
    const auto length = static_cast<std::size_t>(std::countl_one(first));
    if (length == 0) {
        return {first, 1};
    }
    if (length == 1 || length > 4 || length > text.size()) {
        return {};
    }
    // Keeps the payload bits of the first byte. For E2 82 AC the length is 3 and the mask 0x0F, so
    // 2 is followed by 0x02 and 0x2C, which gives 0x20AC.
    char32_t character = first & (0x7Fu >> length);
    for (const char each : text.substr(1, length - 1)) {
        if ((static_cast<unsigned char>(each) & 0xC0u) != 0x80u) {
            return {};
        }
        character = character << 6 | (static_cast<unsigned char>(each) & 0x3Fu);
    }
    // The smallest character that needs each length. C0 80 decodes to 0, which is below 0x80, and
    // is refused as too long a spelling.
    constexpr char32_t Lowest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
    if (character < Lowest[length] || character > 0x10FFFF || isSurrogate) {
        return {};
    }
    return {character, length};
}

/// The number in "<size=50%>" as a factor.
std::optional<float> SizeOf(std::string_view mark) {
    constexpr std::string_view Begin = "<size=";
    constexpr std::string_view End = "%>";
    float percent = 0;
    if (!mark.starts_with(Begin) || !mark.ends_with(End)) {
        return {};
    }
    const char* const end = mark.data() + mark.size() - End.size();
    const auto [stop, error] = std::from_chars(mark.data() + Begin.size(), end, percent);
    // The number has to fill the whole space between the two ends, so "<size=50x%>" is no size,
    // and neither is 0 or less.
    return error == std::errc() && stop == end && percent > 0 ? std::optional(percent / 100) : std::nullopt;
}

/// What the player's keyboard shows on the key in "<key=w>". Empty for other marks.
std::string KeyLabelOf(std::string_view mark) {
    constexpr std::string_view Begin = "<key=";
    // The last character cut off is the closing bracket, with which a mark that is not empty ends.
    return mark.starts_with(Begin) ? Keys::Label(mark.substr(Begin.size(), mark.size() - Begin.size() - 1)) : "";
}

/// The length of a part at the beginning of the text that is meant for the other device; 0 if there is none.
std::size_t OtherDevicesPart(std::string_view text) {
    const bool hasHeadset = Headset::IsPresent();  // also while he has laid it down
    if (!text.starts_with(hasHeadset ? "<mouse>" : "<headset>")) {
        return 0;
    }
    const std::string_view end = hasHeadset ? "</mouse>" : "</headset>";
    const std::size_t found = text.find(end);
    // Without an end mark, the rest of the text belongs to the other device. With a headset,
    // "<mouse>a</mouse>b" skips 16 bytes and goes on at the b.
    return found == std::string_view::npos ? text.size() : found + end.size();
}

/// What the marks so far say about the next character.
class Marks {
public:
    /// False when it is no mark after all.
    bool Take(std::string_view mark) {
        if (mark == "<b>") {
            ++m_boldDepth;
        } else if (mark == "</b>") {
            // Counts depth, so an inner end mark does not end an outer bold part, and surplus end
            // marks do no harm.
            m_boldDepth = std::max(m_boldDepth - 1, 0);
        } else if (mark == "</size>") {
            // The first entry is the normal size and stays, as `Size` needs a last element.
            if (m_sizes.size() > 1) {
                m_sizes.pop_back();
            }
        } else if (const auto size = SizeOf(mark)) {
            // Sizes replace each other and do not multiply: 50% inside 50% is still 0.5.
            m_sizes.push_back(*size);
        } else {
            // Marks for a device change nothing here, but count as marks so that they are not
            // drawn.
            return std::ranges::find(DeviceMarks, mark) != std::end(DeviceMarks);
        }
        return true;
    }

    bool IsBold() const { return m_boldDepth > 0; }
    float Size() const { return m_sizes.back(); }

private:
    static constexpr std::string_view DeviceMarks[] = {"<headset>", "</headset>", "<mouse>", "</mouse>"};

    int m_boldDepth = 0;
    std::vector<float> m_sizes{1};
};

}  // namespace

std::vector<MarkedCharacter> ReadMarkup(std::string_view text) {
    std::vector<MarkedCharacter> characters;
    Marks marks;
    // Takes the marks' present state for the new character and returns the bytes used, by which
    // both callers advance.
    const auto add = [&](std::string_view from, std::size_t place) {
        const Decoded decoded = Decode(from);
        characters.push_back({decoded.character, place, marks.IsBold(), marks.Size()});
        return decoded.length;
    };
    for (std::size_t place = 0; place < text.size();) {
        if (text[place] == '<') {
            if (const std::size_t skipped = OtherDevicesPart(text.substr(place))) {
                place += skipped;
                continue;
            }
            // `find` returns the largest value when it fails, and adding 1 wraps that to 0. The
            // mark is then empty, and the `<` is drawn as text.
            const std::size_t length = text.substr(place).find('>') + 1;  // 0 when there is none
            const std::string_view mark = text.substr(place, length);
            const std::string label = KeyLabelOf(mark);
            for (std::size_t i = 0; i < label.size();) {
                // All characters of a label get the place of their mark, since they have no bytes
                // of their own in the text.
                i += add(std::string_view(label).substr(i), place);
            }
            if (!label.empty() || (length > 0 && marks.Take(mark))) {
                place += length;
                continue;
            }
        }
        place += add(text.substr(place), place);
    }
    return characters;
}

bool HasPartForDevice(std::string_view text) {
    return text.contains(Headset::IsPresent() ? "<headset>" : "<mouse>");
}

}  // namespace Host
