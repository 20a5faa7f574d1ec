// Part of every test program: each test finds the process as the first one did, and shows its log only when it fails.
#include "BeforeEachTest.h"
#include "host/base/DateTime.h"
#include "host/frame/Stopwatch.h"
#include "host/headset/Headset.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/materials/ShaderValues.h"

#include <cstdio>
#include <cstdlib>

#include <stdio_ext.h>
#include <unistd.h>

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

/// Many tests cause errors on purpose. A test that runs alone shows its log at once, also if it crashes or hangs.
class HeldBackLog : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest& program) override {
        static char buffer[1 << 20];  // a longer log is shown
        if (program.test_to_run_count() > 1) {
            std::setvbuf(stderr, buffer, _IOFBF, sizeof buffer);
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
