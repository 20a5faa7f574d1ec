/*
 * Keeps the program's facts, its run flag, focus, pause and frame settings in a single state
 * object, which the free functions read and write. `Start` replaces that object as a whole, so
 * settings made before it are lost. Ending is cooperative: `Quit` and `Fail` only clear the run
 * flag, and their caller goes on. `OpenLink` stands apart from this state: it starts a browser
 * process and waits for it across frames.
 */
#include "host/services/Application.h"

#include "host/base/Log.h"
#include "host/frame/Stopwatch.h"
#include "host/frame/Waits.h"
#include "host/streams/Stream.h"

#include <pwd.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <cstring>
#include <thread>

namespace Host::Application {
namespace {

struct State {
    ApplicationFacts facts;
    bool isRunning = true;
    std::string failure{};
    ReactiveValue<bool> hasFocus{true};
    ReactiveValue<bool> isPaused{false};
    int targetFrameRate = -1;
    int usualFrameRate = 72;
    int verticalSync = 1;
    std::unique_ptr<SplashScreen> splash = std::make_unique<SplashScreen>();
};

// The object is a local static, constructed on the first call, so it also exists for code that
// runs before `main`.
State& Current() {
    static State state;
    return state;
}

/// The first of the variables that is set and not empty.
std::string Environment(std::initializer_list<const char*> variables) {
    for (const char* const variable : variables) {
        const char* const value = std::getenv(variable);
        // An empty variable counts as unset: with LC_ALL="" and LANG="ja_JP.UTF-8", the search
        // goes on to LANG.
        if (value && *value) {
            return value;
        }
    }
    return {};
}

/// Where the player's programs keep their files. A service or a bare shell may start the game without HOME.
std::string DataFolder() {
    // Only an absolute path is accepted. A relative one such as "data" is passed over, and the
    // folder is derived from the home folder instead.
    if (const std::string data = Environment({"XDG_DATA_HOME"}); data.starts_with('/')) {
        return data;
    }
    std::string home = Environment({"HOME"});
    // The user database is asked only if HOME gave nothing.
    if (const passwd* const user = home.empty() ? getpwuid(getuid()) : nullptr) {
        home = user->pw_dir;
    }
    return home + "/.local/share";
}

/// "ja_JP.UTF-8" as "ja-JP"; English for a system without a language.
std::string LanguageCode(const std::string& environment) {
    // Cuts off the encoding and the variant: "sr_RS@latin" becomes "sr_RS", and "C.UTF-8" becomes
    // "C", which then counts as no language. Without either sign the whole text stays.
    std::string code = environment.substr(0, environment.find_first_of(".@"));
    std::ranges::replace(code, '_', '-');
    return code.empty() || code == "C" || code == "POSIX" ? "en" : code;
}

bool IsWebAddress(std::string address) {
    std::ranges::transform(address, address.begin(), [](unsigned char each) { return std::tolower(each); });
    return address.starts_with("http://") || address.starts_with("https://");
}

}  // namespace

ApplicationFacts FactsOfThisMachine() {
    return {.deviceLanguage = LanguageCode(Environment({"LC_ALL", "LC_MESSAGES", "LANG"})),
            .userFolder = DataFolder() + "/solvane"};
}

void Start(ApplicationFacts facts) {
    // Also replaces the splash screen, so a reference from `Splash` must not be kept across this
    // call, nor across `SetSplash`.
    Current() = State{.facts = std::move(facts)};
}

const ApplicationFacts& Facts() {
    return Current().facts;
}

bool IsOn(Platform platform) {
    return Facts().platform == platform;
}

std::string PlatformName() {
    return EnumText(Facts().platform);
}

const std::string& UserFolder() {
    return Facts().userFolder;
}

const std::string& ContentFolder() {
    return Facts().contentFolder;
}

const std::string& StreamingFolder() {
    return Facts().streamingFolder;
}

void Quit() {
    Current().isRunning = false;
}

void Fail(std::string reason) {
    Log::Error(reason, nullptr, Log::Place());
    Quit();
    // Later failures are logged too, but they do not replace the first. The reason is moved only
    // here, after the log has used it.
    if (Current().failure.empty()) {
        Current().failure = std::move(reason);
    }
}

const std::string& Failure() {
    return Current().failure;
}

bool IsRunning() {
    return Current().isRunning;
}

ReadOnlyValue<bool> HasFocus() {
    return Current().hasFocus;
}

void SetHasFocus(bool hasFocus) {
    // With `keepsFocus`, a loss of focus is stored as true.
    Current().hasFocus.Set(hasFocus || Facts().keepsFocus);
}

ReadOnlyValue<bool> IsPaused() {
    return Current().isPaused;
}

void SetIsPaused(bool isPaused) {
    Current().isPaused.Set(isPaused);
}

int TargetFrameRate() {
    return Current().targetFrameRate;
}

void SetTargetFrameRate(int framesPerSecond) {
    Current().targetFrameRate = framesPerSecond;
}

int UsualFrameRate() {
    return Current().usualFrameRate;
}

void SetUsualFrameRate(int framesPerSecond) {
    Current().usualFrameRate = framesPerSecond;
}

int VerticalSync() {
    return Current().verticalSync;
}

void SetVerticalSync(int refreshes) {
    Current().verticalSync = refreshes;
}

SplashScreen& Splash() {
    return *Current().splash;
}

void SetSplash(std::unique_ptr<SplashScreen> splash) {
    Current().splash = std::move(splash);
}

Task<bool> OpenLink(std::string address, CancellationToken token) {
    constexpr double MostMilliseconds = 10'000;  // to fail; a browser that still runs by then shows the page
    constexpr int Running = -1;
    if (!IsWebAddress(address)) {
        Log::Warning("Only web addresses can be opened, not '" + address + "'.");
        co_return false;
    }
    // Without a shell, the address stays one argument whatever is in it.
    std::string program = "xdg-open";
    // The spawn call takes pointers to writable characters, hence `data()` of strings that are not
    // const, and it finds the end of the list by the null.
    char* const arguments[] = {program.data(), address.data(), nullptr};
    pid_t browser = 0;
    // The error number is returned and not left in `errno`.
    if (const int error = ::posix_spawnp(&browser, program.c_str(), nullptr, nullptr, arguments, environ)) {
        Log::Warning(std::string("The browser could not be started: ") + std::strerror(error));
        co_return false;
    }
    // Shared with the thread, because the thread may outlive this coroutine: the wait below gives
    // up after ten seconds, or earlier if it is cancelled.
    const auto status = std::make_shared<std::atomic<int>>(Running);
    std::thread([browser, status] {  // or it would stay as a zombie
        int result = 0;
        ::waitpid(browser, &result, 0);
        *status = result;
    })
        .detach();
    const Stopwatch watch;
    // The lambda may refer to the locals, since they live in the coroutine's frame while it is
    // suspended.
    co_await WaitUntil([&] { return *status != Running || watch.Milliseconds() > MostMilliseconds; }, std::move(token));
    // A browser that still runs counts as success, and so does exit code 0. Exit code 3 arrives
    // from `waitpid` as 768, so the result is false.
    co_return *status == Running || *status == 0;
}

}  // namespace Host::Application
