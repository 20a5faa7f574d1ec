/*
 * Pins the MessagePack bytes that PackWriter produces and checks that PackReader turns them back
 * into values. Writing has one form for each value, the shortest, while reading also takes longer
 * forms, records with fewer or more fields, and unknown elements to skip. Damaged input has to end
 * in a SerializationException.
 */
#include "host/base/Pack.h"

#include "HexText.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

#include <map>
#include <unordered_set>

namespace Host {
namespace {

// A record with a default for each field and with pointers to its own kind, so that missing fields
// and nesting can be tested.
struct Options {
    int mode = 0;
    float strength = 0.75f;
    bool isFollowing = true;
    std::optional<std::unordered_set<int>> seen;
    std::map<int, std::shared_ptr<Options>> others;

    // Fields are stored by position without their names, so this order is part of the format.
    static constexpr auto PackedFields =
        std::tuple(&Options::mode, &Options::strength, &Options::isFollowing, &Options::seen, &Options::others);
};

/// Skips whatever it is given.
struct Nothing {
    static constexpr std::tuple<> PackedFields;
};

// Needs T to have ==. Options has none, so its test compares the bytes of a second writing
// instead.
template <class T>
void ExpectBothWays(const T& value, const std::string& hex) {
    const Bytes bytes = PackWriter::ToBytes(value);
    EXPECT_EQ(Hex(bytes), hex);
    EXPECT_TRUE(PackReader::Read<T>(bytes) == value) << hex;
}

TEST(Pack, WritesTheShortestFormAndReadsItBack) {
    // The numbers sit where the form changes: 127 still fits into its own type byte, while 128
    // needs a prefix. A Duration is written as its bare number.
    const std::pair<std::int64_t, const char*> numbers[] = {
        {0, "00"},
        {127, "7f"},
        {128, "cc 80"},
        {256, "cd 01 00"},
        {65536, "ce 00 01 00 00"},
        {4294967296, "cf 00 00 00 01 00 00 00 00"},
        {-32, "e0"},
        {-33, "d0 df"},
        {-129, "d1 ff 7f"},
        {-32769, "d2 ff ff 7f ff"},
        {-2147483649, "d3 ff ff ff ff 7f ff ff ff"},
    };
    for (const auto& [number, hex] : numbers) {
        ExpectBothWays(number, hex);
        ExpectBothWays(Duration{number}, hex);
    }
    ExpectBothWays(30.0f, "ca 41 f0 00 00");
    ExpectBothWays(false, "c2");
    // The length in a2 counts UTF-8 bytes, not letters.
    ExpectBothWays(std::string("é"), "a2 c3 a9");
    ExpectBothWays(std::optional<std::string>(), "c0");
    ExpectBothWays(glm::vec3(0), "93 ca 00 00 00 00 ca 00 00 00 00 ca 00 00 00 00");
    // glm's constructor takes w first, but the bytes hold x, y, z, w: 2, 0, 0, 1.
    ExpectBothWays(glm::quat(1, 2, 0, 0), "94 ca 40 00 00 00 ca 00 00 00 00 ca 00 00 00 00 ca 3f 80 00 00");
}

TEST(Pack, StoresClockReadings) {
    const DateTime tokyo = DateTime::Of({.year = 2024, .month = 1, .day = 2, .hour = 3, .minute = 4, .second = 5}, 540);
    // The seconds are those of the local clock, 03:04:05 taken as if it were UTC; the offset of
    // 540 minutes follows as 02 1c.
    ExpectBothWays(tokyo, "92 d6 ff 65 93 7d 25 cd 02 1c");
    // One tick is 100 nanoseconds. They sit above the 34 bits of the seconds, so 100 shows up as
    // 100 * 4 = 0x190.
    ExpectBothWays(DateTime{.ticks = tokyo.ticks + 1}, "92 d7 ff 00 00 01 90 65 93 7d 25 00");
    // Year 1 lies before 1970, and only the form with 12 bytes has room for negative seconds.
    ExpectBothWays(DateTime(), "92 c7 0c ff 00 00 00 00 ff ff ff f1 88 6e 09 00 00");
    ExpectBothWays(DateTime{.ticks = 1}, "92 c7 0c ff 00 00 00 64 ff ff ff f1 88 6e 09 00 00");
}

TEST(Pack, WritesTheFieldsOfARecordInOrder) {
    Options options;
    EXPECT_EQ(Hex(PackWriter::ToBytes(options)), "95 00 ca 3f 40 00 00 c3 c0 80");
    options.seen = {{300, 7, 9, 8}};
    options.others = {{2, nullptr}, {-1, std::make_shared<Options>()}};
    const Bytes bytes = PackWriter::ToBytes(options);
    // The set comes out sorted as 7, 8, 9, 300, so the bytes do not depend on its hash order. The
    // null pointer is written as nil, c0.
    EXPECT_EQ(Hex(bytes), "95 00 ca 3f 40 00 00 c3 94 07 08 09 cd 01 2c 82 ff 95 00 ca 3f 40 00 00 c3 c0 80 02 c0");
    EXPECT_EQ(Hex(PackWriter::ToBytes(PackReader::Read<Options>(bytes))), Hex(bytes));
}

TEST(Pack, ReadsRecordsOfOtherAges) {
    // A list of one element fills the first field and leaves the others at their defaults.
    const auto older = PackReader::Read<Options>(FromHex("91 05"));
    EXPECT_EQ(older.mode, 5);
    EXPECT_EQ(older.strength, 0.75f);
    // Seven elements for five fields: the nil in fifth place gives an empty map, and the last two,
    // a map and a byte string, are skipped whole.
    const auto newer = PackReader::Read<Options>(FromHex("97 05 01 c2 90 c0 81 01 91 c0 c4 01 00"));
    EXPECT_EQ(newer.seen, std::unordered_set<int>());
    EXPECT_TRUE(newer.others.empty());
    EXPECT_EQ(PackReader::Read<std::shared_ptr<Options>>(FromHex("c0")), nullptr);
}

TEST(Pack, ReadsWhatOtherWritersMayWrite) {
    // The number 5 in its longest form. The two bytes after it are not part of the value and are
    // left unread.
    EXPECT_EQ(PackReader::Read<int>(FromHex("d3 00 00 00 00 00 00 00 05 c1 c1")), 5);
    EXPECT_EQ(PackReader::Read<float>(FromHex("cb 3f f8 00 00 00 00 00 00")), 1.5f);
    EXPECT_EQ(PackReader::Read<float>(FromHex("fe")), -2);
    // Three elements fill x, y and z, and w stays 0.
    EXPECT_EQ(PackReader::Read<glm::quat>(FromHex("93 01 02 03")), glm::quat(0, 1, 2, 3));
    EXPECT_EQ(PackReader::Read<glm::vec3>(FromHex("94 01 02 03 c4 01 00")), glm::vec3(1, 2, 3));
}

TEST(Pack, RefusesDamagedBytes) {
    // Only the type of `wanted` counts; its value is never used.
    const auto refuses = [](const std::string& hex, auto wanted) {
        try {
            PackReader::Read<decltype(wanted)>(FromHex(hex));
            ADD_FAILURE() << hex << " was read";
        } catch (const SerializationException& failure) {
            EXPECT_FALSE(failure.Type().empty()) << hex;
        }
    };
    refuses("", 0);
    refuses("c1", 0);
    refuses("cd 01", 0);
    refuses("ce 80 00 00 00", 0);                                // 2^31 does not fit
    refuses("c3", 0);                                            // a bool is no number
    refuses("01", true);                                         // nor the other way round
    refuses("c0", glm::vec3());                                  // nil
    refuses("dd ff ff ff ff", glm::vec3());                      // four thousand million elements in five bytes
    refuses("df ff ff ff ff", glm::vec3());                      // and as many pairs
    refuses("91 d6 ff 65 93 7d 25", DateTime());                 // without an offset
    refuses("92 d7 ff ff ff ff ff 65 93 7d 25 00", DateTime());  // more nanoseconds than a second has
    refuses("92 c7 0c ff 00 00 00 00 7f ff ff ff ff ff ff ff 00", DateTime());  // no such year

    // The outermost list is taken as the record, and since Nothing has no fields its content is
    // skipped. 256 levels are accepted, one more is refused.
    Bytes nested(256, 0x91);  // lists of one list each, with nil in the last
    nested.push_back(0xc0);
    EXPECT_NO_THROW(PackReader::Read<Nothing>(nested));
    nested.insert(nested.begin(), 0x91);
    EXPECT_THROW(PackReader::Read<Nothing>(nested), SerializationException);
}

}  // namespace
}  // namespace Host
