// The wall clock, for dates in saves, names of files and time played. Gameplay uses the frame's `Clock` instead.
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

    /// The whole seconds, without the fraction.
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

/// A date and time of day, as a clock with a certain offset from UTC shows it.
struct DateTime {
    struct Parts {
        int year = 1;
        int month = 1;
        int day = 1;
        int hour = 0;
        int minute = 0;
        int second = 0;
        int dayOfYear = 1;  // counted from 1
        int dayOfWeek = 0;  // 0 is Sunday
    };

    /// Returns the local time, or the time that `SetNow` has fixed.
    static DateTime Now();
    static DateTime UtcNow();

    /// For tests: stops the clock at this time. Without a value it runs again.
    static void SetNow(std::optional<DateTime> now);

    /// Makes a date and time from its parts. `dayOfYear` and `dayOfWeek` are ignored.
    static DateTime Of(const Parts& parts, std::int16_t offsetMinutes = 0);
    Parts ToParts() const;

    /// Replaces yyyy, MM, dd, HH, mm and ss in `pattern`; everything else stays as it is.
    std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

    /// The time between two moments, even if their clocks have different offsets.
    friend Duration operator-(const DateTime& one, const DateTime& other) {
        return {one.UtcTicks() - other.UtcTicks()};
    }

    /// Whether both show the same time with the same offset.
    friend bool operator==(const DateTime&, const DateTime&) = default;

    std::int64_t ticks = 0;          // of the time shown, since the beginning of the year 1
    std::int16_t offsetMinutes = 0;  // how far the clock is ahead of UTC

private:
    std::int64_t UtcTicks() const { return ticks - offsetMinutes * 60 * Duration::TicksPerSecond; }
};

}  // namespace Host
