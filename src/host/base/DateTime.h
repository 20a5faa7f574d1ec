// The wall clock, for dates in saves, names of files and time played. Everything that plays uses the frame's clocks.
//
//     const Host::Duration played = Host::DateTime::Now() - m_begin;
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Host {

/// A length of time in ticks of 100 nanoseconds.
struct Duration {
    static constexpr std::int64_t TicksPerSecond = 10'000'000;

    static constexpr Duration OfSeconds(std::int64_t seconds) { return {seconds * TicksPerSecond}; }
    constexpr double Seconds() const { return static_cast<double>(ticks) / TicksPerSecond; }

    /// The whole seconds in it.
    constexpr std::int64_t WholeSeconds() const { return ticks / TicksPerSecond; }

    constexpr Duration& operator+=(Duration other) {
        ticks += other.ticks;
        return *this;
    }
    friend constexpr Duration operator+(Duration one, Duration other) { return one += other; }
    friend constexpr Duration operator-(Duration one, Duration other) { return {one.ticks - other.ticks}; }
    friend constexpr auto operator<=>(Duration, Duration) = default;

    std::int64_t ticks = 0;
};

/// What a clock and a calendar show somewhere.
struct DateTime {
    struct Parts {
        int year = 1;
        int month = 1;
        int day = 1;
        int hour = 0;
        int minute = 0;
        int second = 0;
        int dayOfYear = 1;  // from 1
        int dayOfWeek = 0;  // from Sunday, 0
    };

    /// The local time, or what `SetNow` has fixed.
    static DateTime Now();
    static DateTime UtcNow();

    /// For tests: the clock stands still there. Nothing lets it go on.
    static void SetNow(std::optional<DateTime> now);

    /// The two days of `parts` are not looked at.
    static DateTime Of(const Parts& parts, std::int16_t offsetMinutes = 0);
    Parts ToParts() const;

    /// "yyyy-MM-dd HH:mm:ss" and the like; everything else stands as it is.
    std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

    /// The time between two moments, wherever their clocks hang.
    friend Duration operator-(const DateTime& one, const DateTime& other) {
        return {one.UtcTicks() - other.UtcTicks()};
    }

    /// The same reading of a clock with the same offset.
    friend bool operator==(const DateTime&, const DateTime&) = default;

    std::int64_t ticks = 0;          // of the clock's reading, since the beginning of the year 1
    std::int16_t offsetMinutes = 0;  // of the clock from UTC

private:
    std::int64_t UtcTicks() const { return ticks - offsetMinutes * 60 * Duration::TicksPerSecond; }
};

}  // namespace Host
