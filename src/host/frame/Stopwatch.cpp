/*
 * Reads milliseconds from a steady clock, which changes of the system time do not affect, unless a
 * set time replaces it.
 */
#include "host/frame/Stopwatch.h"

#include <chrono>

namespace Host {
namespace {

std::optional<double> s_now;

}  // namespace

void Stopwatch::SetNow(std::optional<double> milliseconds) {
    s_now = milliseconds;
}

double Stopwatch::Now() {
    using Milliseconds = std::chrono::duration<double, std::milli>;
    return s_now ? *s_now : Milliseconds(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace Host
