/*
 * Counts time in ticks from the start of the year 1 and converts between that count and calendar
 * parts by way of `std::chrono`. The ticks are those of the time shown, with the offset already
 * added, so `ToParts` and `ToText` need no time zone. `UtcNow` is derived from `Now`, so both heed
 * the time that `SetNow` has fixed.
 */
#include "host/base/DateTime.h"

#include <fmt/format.h>

#include <array>
#include <chrono>
#include <ctime>
#include <utility>

namespace Host {
namespace {

using std::chrono::days;
using std::chrono::sys_days;
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, Duration::TicksPerSecond>>;
using Reading = std::chrono::time_point<std::chrono::system_clock, Ticks>;

constexpr sys_days FirstDay = std::chrono::year(1) / 1 / 1;

std::optional<DateTime> s_fixedNow;

std::int64_t TicksOf(Reading reading) {
    return (reading - FirstDay).count();
}

Reading ReadingOf(std::int64_t ticks) {
    return Reading(FirstDay) + Ticks(ticks);
}

}  // namespace

DateTime DateTime::Now() {
    if (s_fixedNow) {
        return *s_fixedNow;
    }
    const auto now = std::chrono::system_clock::now();
    const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    std::tm local{};
    ::localtime_r(&seconds, &local);
    // The offset goes into the ticks and is also kept beside them. At 12:00 UTC with a `tm_gmtoff`
    // of 7200 the result shows 14:00 with `offsetMinutes` 120, from which `UtcTicks` gets 12:00
    // again.
    return {.ticks = TicksOf(std::chrono::time_point_cast<Ticks>(now + std::chrono::seconds(local.tm_gmtoff))),
            .offsetMinutes = static_cast<std::int16_t>(local.tm_gmtoff / 60)};
}

DateTime DateTime::UtcNow() {
    return {.ticks = Now().UtcTicks()};
}

void DateTime::SetNow(std::optional<DateTime> now) {
    s_fixedNow = now;
}

// A day past the end of its month runs on into the next: 30 February 2023 becomes 2 March.
// Likewise hour 24 is midnight of the next day. The month must be from 1 to 12.
DateTime DateTime::Of(const Parts& parts, std::int16_t offsetMinutes) {
    const sys_days day = std::chrono::year(parts.year) / parts.month / parts.day;
    const auto time =
        std::chrono::hours(parts.hour) + std::chrono::minutes(parts.minute) + std::chrono::seconds(parts.second);
    return {.ticks = TicksOf(Reading(day) + time), .offsetMinutes = offsetMinutes};
}

DateTime::Parts DateTime::ToParts() const {
    const Reading reading = ReadingOf(ticks);
    // Rounds down and not towards zero, so that `reading - day` is not negative even before 1970.
    const auto day = std::chrono::floor<days>(reading);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss time(std::chrono::floor<std::chrono::seconds>(reading - day));
    // `dayOfYear` is the distance from 1 January plus 1: 59 + 1 = 60 for 1 March 2023.
    return {.year = static_cast<int>(date.year()),
            .month = static_cast<int>(static_cast<unsigned>(date.month())),
            .day = static_cast<int>(static_cast<unsigned>(date.day())),
            .hour = static_cast<int>(time.hours().count()),
            .minute = static_cast<int>(time.minutes().count()),
            .second = static_cast<int>(time.seconds().count()),
            .dayOfYear = static_cast<int>((day - sys_days(date.year() / 1 / 1)).count()) + 1,
            .dayOfWeek = static_cast<int>(std::chrono::weekday(day).c_encoding())};
}

std::string DateTime::ToText(std::string_view pattern) const {
    const Parts parts = ToParts();
    const std::array<std::pair<std::string_view, int>, 6> fields{{{"yyyy", parts.year},
                                                                  {"MM", parts.month},
                                                                  {"dd", parts.day},
                                                                  {"HH", parts.hour},
                                                                  {"mm", parts.minute},
                                                                  {"ss", parts.second}}};
    std::string text;
    // Fields are replaced inside words too: `add` becomes `a` and the day. A single `M` stays.
    while (!pattern.empty()) {
        const auto* const field =
            std::ranges::find_if(fields, [&](const auto& each) { return pattern.starts_with(each.first); });
        if (field == fields.end()) {
            text += pattern.front();
            pattern.remove_prefix(1);
        } else {
            // The length of the field is the least width: month 3 becomes `03`, year 987 becomes
            // `0987`.
            text += fmt::format("{:0{}}", field->second, field->first.size());
            pattern.remove_prefix(field->first.size());
        }
    }
    return text;
}

}  // namespace Host
