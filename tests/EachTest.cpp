// Part of every test program: each test finds the process as the first one did, and shows its log only when it fails.
#include "BeforeEachTest.h"
#include "host/base/DateTime.h"
#include "host/frame/Stopwatch.h"
#include "host/headset/Headset.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/materials/ShaderValues.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include <stdio_ext.h>
#include <unistd.h>

/// The sanitizers have this function.
extern "C" [[gnu::weak]] void __sanitizer_set_death_callback(void (*callback)());

namespace {

using Variables = std::map<std::string, std::string>;

Variables Environment() {
    Variables variables;
    for (char** line = environ; *line; ++line) {
        const std::string_view text = *line;
        const auto end = text.find('=');
        variables.emplace(text.substr(0, end), text.substr(end + 1));
    }
    return variables;
}

void RestoreEnvironment() {
    static const Variables original = Environment();
    for (const auto& [name, value] : Environment()) {
        if (!original.contains(name)) {
            unsetenv(name.c_str());
        }
    }
    for (const auto& [name, value] : original) {
        setenv(name.c_str(), value.c_str(), 1);
    }
}

/// These outlive worlds.
const bool isAsNew = BeforeEachTest([] {
    RestoreEnvironment();
    Host::DateTime::SetNow(std::nullopt);
    Host::Stopwatch::SetNow(std::nullopt);
    Host::ShaderGlobals().Clear();
    Host::Atmosphere::Current() = {};
    Host::Headset::Picture() = {};
});

char heldBackLog[1 << 20];  // a longer log is shown

void ShowHeldBackLog() {
    [[maybe_unused]] const ssize_t written = write(STDERR_FILENO, heldBackLog, __fpending(stderr));
}

/// Many tests cause errors on purpose, so only a test that fails or crashes shows its log. One that runs alone shows it
/// at once, also if it hangs.
class HeldBackLog : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest& program) override {
        if (program.test_to_run_count() > 1) {
            std::setvbuf(stderr, heldBackLog, _IOFBF, sizeof heldBackLog);
            std::signal(SIGABRT, [](int) { ShowHeldBackLog(); });
            if (__sanitizer_set_death_callback) {
                __sanitizer_set_death_callback(ShowHeldBackLog);
            }
        }
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (!test.result()->Failed()) {
            __fpurge(stderr);
        }
        std::fflush(stderr);
    }
};

const bool holdsBackLog = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new HeldBackLog);
    return true;
}();

}  // namespace
