/*
 * Checks how values are put into format texts and how dates count. Format is tried with number,
 * date and enum patterns and with texts it must refuse. The date test relies on ticks being those
 * of the local clock, with the offset kept beside them, and on a settable current time.
 */
#include "host/base/Text.h"

#include "host/base/Errors.h"
#include "host/objects/types/Enum.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

HOST_ENUM(Mood, Calm, Angry)

TEST(Format, FillsPlaces) {
    const DateTime date = DateTime::Of({.year = 2024, .month = 5, .day = 1, .hour = 13, .minute = 30});
    // The sign does not count towards the digits of D3, a negative number in hex keeps the width
    // of its own type, and an enum value without a name is written as its number.
    const std::pair<std::string, std::string> cases[] = {
        {Format("Door{0:D3}", 7), "Door007"},
        {Format("{0:D3}", -7), "-007"},
        {Format("{0:F2}", 0.5f), "0.50"},
        {Format("V_{0:F2}", 12), "V_12.00"},
        {Format("{0:F0}", 71.8), "72"},
        {Format("{0:1}%", 25.0), "25.0%"},
        {Format("{0:00.0}", 3.14159), "03.1"},
        {Format("{0:X8}", 255), "000000FF"},
        {Format("{0:X}", std::int16_t{-1}), "FFFF"},
        {Format("{0} {0}", true), "True True"},
        {Format("{1}, {0}, {2}", "a", std::string("b"), 0.1f), "b, a, 0.1"},
        {Format("{0} {1}", Mood::Angry, static_cast<Mood>(7)), "Angry 7"},
        {Format("log_{0:yyyy_MM_dd_HHmm}.txt", date), "log_2024_05_01_1330.txt"},
        {Format("{{{0}}}", 1), "{1}"},
        {Format("", 1), ""},
    };
    for (const auto& [actual, expected] : cases) {
        EXPECT_EQ(actual, expected);
    }
}

TEST(Format, RefusesWhatItCannotFill) {
    // There is one argument, so index 1 is already too high. 4294967296 is 2^32, which would wrap
    // round to 0 in 32 bits and be taken for a valid index.
    for (const char* text : {"{1}", "{-1}", "{", "a}", "{}", "{0:Q}", "{0:D}{", "{0:F100000}", "{4294967296}"}) {
        EXPECT_THROW(Format(text, 1), FormatException) << text;
    }
    EXPECT_THROW(Format("{0:D2}", 0.5), FormatException);
}

TEST(DateTime, CountsAcrossClocksAndCalendars) {
    const DateTime tokyo = DateTime::Of({.year = 2024, .month = 1, .day = 2, .hour = 3, .minute = 4, .second = 5}, 540);
    const DateTime utc = DateTime::Of({.year = 2024, .month = 1, .day = 1, .hour = 18, .minute = 4, .second = 5});
    // Subtracting compares moments, not clock faces: 03:04:05 at +540 minutes is 18:04:05 UTC on
    // the day before.
    EXPECT_EQ((tokyo - utc).ticks, 0);
    EXPECT_EQ(tokyo.ticks, 638397614450000000);

    DateTime::SetNow(tokyo);
    EXPECT_EQ(DateTime::Now(), tokyo);
    EXPECT_EQ(DateTime::UtcNow(), utc);

    const auto parts = DateTime::Of({.year = 2024, .month = 3, .day = 1}).ToParts();
    // January and February of a leap year have 31 + 29 days, so this is day 61; it is a Friday.
    EXPECT_EQ(parts.dayOfYear, 61);
    EXPECT_EQ(parts.dayOfWeek, 5);
    EXPECT_EQ(DateTime().ToText(), "0001-01-01 00:00:00");

    // Replaces the time set above, which later tests would otherwise see.
    DateTime::SetNow({});
    const Duration gap = DateTime::Now() - DateTime::UtcNow();
    EXPECT_LT(std::abs(gap.Seconds()), 1);
}

}  // namespace
}  // namespace Host
