/*
 * Turns values into MessagePack bytes and back, beneath the templates of the header. The writer's
 * methods append to one byte buffer, so the order of calls is the format. Reading takes two steps:
 * Parse lets PackTreeBuilder build a tree of PackValue from the bytes, then As converts that tree,
 * ending in the Get methods here. A kind or range that does not fit throws SerializationException,
 * which PackReader::Read replaces by one that names the type.
 */
#include "host/base/Pack.h"

#include "host/base/Errors.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>
#include <msgpack.hpp>

#include <array>
#include <bit>

namespace Host {
namespace {

constexpr DateTime Epoch = [] {
    constexpr std::int64_t SecondsFromYearOne = 62'135'596'800;
    return DateTime{.ticks = SecondsFromYearOne * Duration::TicksPerSecond};
}();
// Exact as long as TicksPerSecond divides a billion without remainder.
constexpr std::int64_t NanosecondsPerTick = 1'000'000'000 / Duration::TicksPerSecond;

/// Seconds and nanoseconds since 1970, which the library writes in the shortest of the three forms.
timespec ToTimestamp(const DateTime& time) {
    const std::int64_t ticks = time.ticks - Epoch.ticks;
    // The part below a second must not be negative, even before 1970: one tick earlier gives -1
    // second plus TicksPerSecond - 1 ticks.
    const std::int64_t rest =
        ((ticks % Duration::TicksPerSecond) + Duration::TicksPerSecond) % Duration::TicksPerSecond;
    return {.tv_sec = (ticks - rest) / Duration::TicksPerSecond, .tv_nsec = rest * NanosecondsPerTick};
}

/// Nothing when no calendar knows that time.
std::optional<DateTime> FromTimestamp(const timespec& timestamp) {
    constexpr std::int64_t SecondsInYears = 315'537'897'600;  // from the year 1 to the end of 9999
    const std::int64_t earliest = -Epoch.ticks / Duration::TicksPerSecond;
    // Checked before the multiplication below, which could overflow with seconds from damaged
    // bytes. What is finer than a tick is then cut off.
    if (timestamp.tv_sec < earliest || timestamp.tv_sec >= earliest + SecondsInYears ||
        timestamp.tv_nsec >= 1'000'000'000) {
        return {};
    }
    return DateTime{.ticks = Epoch.ticks + timestamp.tv_sec * Duration::TicksPerSecond +
                             timestamp.tv_nsec / NanosecondsPerTick};
}

/// Lets the library's packer append to our bytes.
struct Sink {
    Bytes& bytes;
    void write(const char* data, std::size_t size) { bytes.insert(bytes.end(), data, data + size); }
};

// The packer refers to `sink`, which must therefore outlive it.
auto Packer(Sink& sink) {
    return msgpack::packer<Sink>(sink);
}

}  // namespace

// ---- Writing ----

void PackWriter::Nil() {
    Sink sink{m_bytes};
    Packer(sink).pack_nil();
}

// Numbers from 0 up come back through visit_positive_integer, those below through
// visit_negative_integer.
void PackWriter::Whole(std::int64_t value) {
    Sink sink{m_bytes};
    Packer(sink).pack_int64(value);
}

// Writes just the header. Exactly `count` values must follow, or the reader takes later fields for
// items.
void PackWriter::Array(std::size_t count) {
    Sink sink{m_bytes};
    Packer(sink).pack_array(static_cast<std::uint32_t>(count));
}

// Each pair is two values, the key before its item, so twice `count` values must follow.
void PackWriter::Map(std::size_t count) {
    Sink sink{m_bytes};
    Packer(sink).pack_map(static_cast<std::uint32_t>(count));
}

void PackWriter::Value(bool value) {
    Sink sink{m_bytes};
    value ? Packer(sink).pack_true() : Packer(sink).pack_false();
}

// By hand, because the library turns floats without decimals into whole numbers.
void PackWriter::Value(float value) {
    // The code for a 32-bit float, then its bytes from the highest down: 1.0f is 0x3f800000 and
    // becomes ca 3f 80 00 00.
    const auto bits = std::bit_cast<std::uint32_t>(value);
    m_bytes.push_back(0xca);
    for (int shift = 24; shift >= 0; shift -= 8) {
        m_bytes.push_back(static_cast<std::uint8_t>(bits >> shift));
    }
}

void PackWriter::Value(const std::string& value) {
    Sink sink{m_bytes};
    Packer(sink).pack(value);
}

void PackWriter::Value(Duration value) {
    Whole(value.ticks);
}

void PackWriter::Value(const DateTime& value) {
    // Get relies on this shape: exactly two items, the timestamp before the offset.
    Array(2);
    Sink sink{m_bytes};
    Packer(sink).pack(ToTimestamp(value));
    Whole(value.offsetMinutes);
}

void PackWriter::Value(const glm::vec3& value) {
    // As an array, this gets a header with the length 3 before its floats.
    Write(std::array{value.x, value.y, value.z});
}

void PackWriter::Value(const glm::quat& value) {
    Write(std::array{value.x, value.y, value.z, value.w});
}

// ---- Reading ----

/// Builds the tree as the library walks over the bytes. Nothing grows before its bytes were seen.
class PackTreeBuilder : public msgpack::null_visitor {
public:
    // The builder starts with a pointer to this member, so it must not be copied or moved while
    // parsing.
    PackValue root;
    std::string_view fault;

    bool visit_nil() { return Take(std::monostate()); }
    bool visit_boolean(bool value) { return Take(value); }
    // Kept apart from negative numbers, since the upper half of the unsigned range does not fit a
    // signed one. Whoever reads a number must look for both kinds.
    bool visit_positive_integer(std::uint64_t value) { return Take(value); }
    bool visit_negative_integer(std::int64_t value) { return Take(value); }
    bool visit_float32(float value) { return Take(double{value}); }
    bool visit_float64(double value) { return Take(value); }
    bool visit_str(const char* text, std::uint32_t size) { return Take(std::string(text, size)); }
    // Returning true lets parsing go on, so a field that nobody reads does no harm. Asking for its
    // value throws in Of.
    bool visit_bin(const char*, std::uint32_t) { return Take(PackValue::Unreadable()); }
    bool visit_ext(const char* data, std::uint32_t size) {
        const auto time = ReadTimestamp(data, size);
        return time ? Take(*time) : Take(PackValue::Unreadable());
    }

    bool start_array(std::uint32_t) { return Open(PackValue::List()); }
    bool start_array_item() {
        // Growing the list may move the earlier items, which is harmless: they are finished, and
        // `m_open` points just to the lists and maps around the current place, which do not grow
        // meanwhile.
        m_place = &std::get<PackValue::List>(m_open.back()->m_value).emplace_back();
        return true;
    }
    bool end_array() { return Close(); }

    bool start_map(std::uint32_t) { return Open(PackValue::PairList()); }
    bool start_map_key() {
        m_place = &std::get<PackValue::PairList>(m_open.back()->m_value).emplace_back().first;
        return true;
    }
    bool start_map_value() {
        // Belongs to the pair that start_map_key has just added.
        m_place = &std::get<PackValue::PairList>(m_open.back()->m_value).back().second;
        return true;
    }
    bool end_map() { return Close(); }

    void parse_error(std::size_t, std::size_t) { fault = "They hold a code that does not exist."; }
    void insufficient_bytes(std::size_t, std::size_t) { fault = "They end too early."; }

private:
    // Also limits the recursion when the tree is converted or destroyed.
    static constexpr std::size_t DeepestNesting = 256;

    template <class T>
    bool Take(T value) {
        m_place->m_value = std::move(value);
        return true;
    }

    template <class List>
    bool Open(List list) {
        // The 257th level is refused. Returning false ends the parsing, and Parse reports `fault`.
        if (m_open.size() == DeepestNesting) {
            fault = "They are nested too deeply.";
            return false;
        }
        // Remembers the place of the list itself, because `m_place` moves on to its items.
        m_open.push_back(m_place);
        return Take(std::move(list));
    }

    bool Close() {
        m_open.pop_back();
        return true;
    }

    static std::optional<DateTime> ReadTimestamp(const char* data, std::uint32_t size) {
        // Borrows the bytes without copying them and lets the library decode its timestamp forms.
        // A time outside the calendar gives nothing, just as another extension does.
        msgpack::object extension;
        extension.type = msgpack::type::EXT;
        extension.via.ext.ptr = data;
        extension.via.ext.size = size - 1;  // `data` begins with the kind of extension
        timespec timestamp{};
        try {
            extension.convert(timestamp);
        } catch (const msgpack::type_error&) {
            return {};  // some other extension
        }
        return FromTimestamp(timestamp);
    }

    PackValue* m_place = &root;      // where the next value goes
    std::vector<PackValue*> m_open;  // lists and maps whose end has not come yet
};

PackValue PackReader::Parse(std::span<const std::uint8_t> bytes) {
    PackTreeBuilder builder;
    std::size_t offset = 0;
    // Also true when bytes are left over after the first value.
    const bool isWhole = msgpack::parse(reinterpret_cast<const char*>(bytes.data()), bytes.size(), offset, builder);
    if (!isWhole) {
        throw SerializationException(fmt::format("The bytes are damaged. {}", builder.fault));
    }
    return std::move(builder.root);
}

// Call this from a catch block: the exception being handled is passed on as the cause.
void PackReader::ThrowUnreadable(const std::type_info& type) {
    const std::string name = ShortTypeText(type);
    throw SerializationException(fmt::format("The bytes do not hold a readable {}.", name), name,
                                 std::current_exception());
}

template <class Kind>
const Kind& PackValue::Of() const {
    if (const Kind* const value = std::get_if<Kind>(&m_value)) {
        return *value;
    }
    throw SerializationException("A value is of another kind than expected.");
}
// The header's templates use these two from other source files, which would not link without them.
template const PackValue::List& PackValue::Of() const;
template const PackValue::PairList& PackValue::Of() const;

std::int64_t PackValue::WholeBetween(std::int64_t lowest, std::uint64_t highest) const {
    // A positive number that is too high falls through to the throw: 200 fits std::uint8_t but not
    // std::int8_t. With a lowest of 0, every negative number is refused.
    if (const auto* const positive = std::get_if<std::uint64_t>(&m_value)) {
        if (*positive <= highest) {
            return static_cast<std::int64_t>(*positive);
        }
    } else if (const std::int64_t negative = Of<std::int64_t>(); negative >= lowest) {
        return negative;
    }
    throw SerializationException("A number does not fit into its field.");
}

void PackValue::Get(bool& value) const {
    value = Of<bool>();
}

void PackValue::Get(float& value) const {
    // Whole numbers are accepted too, so a stored 3 reads as 3.0.
    if (const auto* const positive = std::get_if<std::uint64_t>(&m_value)) {
        value = static_cast<float>(*positive);
    } else if (const auto* const negative = std::get_if<std::int64_t>(&m_value)) {
        value = static_cast<float>(*negative);
    } else {
        value = static_cast<float>(Of<double>());
    }
}

void PackValue::Get(std::string& value) const {
    value = IsNil() ? std::string() : Of<std::string>();
}

void PackValue::Get(Duration& value) const {
    value = {As<std::int64_t>()};
}

void PackValue::Get(DateTime& value) const {
    const List& items = Of<List>();
    if (items.size() != 2) {
        throw SerializationException("A date has another length than 2.");
    }
    // The first item was already decoded by visit_ext. If its time was out of range, it is
    // Unreadable and Of throws.
    value = {.ticks = items[0].Of<DateTime>().ticks, .offsetMinutes = items[1].As<std::int16_t>()};
}

namespace {

/// What is missing reads as 0, what is too much is skipped.
template <class Vector>
void Fill(Vector& vector, std::span<const PackValue> items) {
    for (int i = 0; i < Vector::length(); ++i) {
        // Two items give a vec3 whose z is 0. An item that is not a number still throws.
        vector[i] = static_cast<std::size_t>(i) < items.size() ? items[i].As<float>() : 0.0f;
    }
}

}  // namespace

void PackValue::Get(glm::vec3& value) const {
    // Unlike collections and text, nil is not taken as empty here but throws.
    Fill(value, Of<List>());
}

void PackValue::Get(glm::quat& value) const {
    Fill(value, Of<List>());
}

}  // namespace Host
