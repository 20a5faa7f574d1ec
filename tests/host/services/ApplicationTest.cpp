/*
 * Checks how the program starts, looks up settings, opens links, reports focus and failure, and
 * asks the machine for its facts. The fixture starts the application on a fresh pair of folders,
 * and the tests then drive its static state, so what one call leaves behind is what the next one
 * meets. Settings files are written after that start, which means the lookups must see files that
 * appear later. The last two tests need no fixture: one builds and ends a world, the other works
 * through environment variables alone.
 */
#include "host/services/Application.h"

#include "TestWorld.h"
#include "host/services/Setting.h"
#include "host/streams/Stream.h"

#include <gtest/gtest.h>

#include <pwd.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

namespace Host {
namespace {

namespace fs = std::filesystem;

class ApplicationTest : public testing::Test {
protected:
    ApplicationTest() {
        fs::create_directories(m_folder / "user");
        fs::create_directories(m_folder / "content");
        Application::Start({.userFolder = m_folder / "user", .contentFolder = m_folder / "content"});
    }
    ~ApplicationTest() override { fs::remove_all(m_folder); }

    void Write(const fs::path& name, std::string_view text) const { std::ofstream(m_folder / name) << text; }

    // The process id keeps test processes that run side by side from deleting each other's
    // folders.
    fs::path m_folder = fs::path(testing::TempDir()) / fmt::format("application-{}", ::getpid());
};

TEST_F(ApplicationTest, SettingsComeFromTheNearestPlace) {
    Write("content/settings.json", R"({"a.b": "shipped", "number": 3})");
    EXPECT_EQ(Setting("a.b"), "shipped");
    // The file holds the number 3, not a string, and a value of another type counts as absent.
    EXPECT_EQ(Setting("number"), std::nullopt);
    Write("user/settings.json", R"({"a.b": "own"})");
    EXPECT_EQ(Setting("a.b"), "own");
    ::setenv("SOLVANE_A_B", "environment", 1);
    // The variable name is the key in capitals with the dot turned into an underscore. It outranks
    // both files.
    EXPECT_EQ(Setting("a.b"), "environment");
}

TEST_F(ApplicationTest, ADamagedSettingsFileDoesNotGiveItsValuesAway) {
    // The text breaks off inside the string. The log has to name the file, yet must not quote the
    // content, since settings can hold secrets.
    Write("user/settings.json", R"({"key": "secret)");
    testing::internal::CaptureStderr();
    EXPECT_EQ(Setting("key"), std::nullopt);
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("settings.json"), log.npos);
    EXPECT_EQ(log.find("secret"), log.npos);
}

TEST_F(ApplicationTest, OpensOnlyWebPagesAndWithoutAShell) {
    Write("xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.part\"\nmv \"$0.part\" \"$0.log\"\n");
    fs::permissions(m_folder / "xdg-open", fs::perms::owner_all);
    ::setenv("PATH", (m_folder.string() + ":" + std::getenv("PATH")).c_str(), 1);

    const fs::path log = m_folder / "xdg-open.log";
    for (const char* const address : {"", "file:///etc/passwd", "-v", "javascript:http://x"}) {
        EXPECT_FALSE(Application::OpenLink(address).Result());
    }
    // A shell would split this at the ampersand and semicolon and run the command in brackets. A
    // single bar at the end of the log shows that it arrived as one argument.
    const std::string page = "https://example.org/?a=1&b=$(date) ; ls";
    Application::OpenLink(page).Forget();
    for (int i = 0; i < 500 && !fs::exists(log); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    std::string opened;
    std::getline(std::ifstream(log), opened);
    EXPECT_EQ(opened, page + "|");
}

TEST_F(ApplicationTest, TellsOfFocusAndEnd) {
    std::string heard;
    // Subscribing reports the present value at once, hence the first "in". The second false
    // changes nothing and is not reported.
    const auto listening =
        Application::HasFocus().Subscribe([&](bool hasFocus) { heard += hasFocus ? "in " : "out "; });
    Application::SetHasFocus(false);
    Application::SetHasFocus(false);
    Application::SetHasFocus(true);
    EXPECT_EQ(heard, "in out in ");
    Application::Quit();
    EXPECT_FALSE(Application::IsRunning());
}

TEST_F(ApplicationTest, KeepsItsFocusWhenToldToAndItsFailureInAnyCase) {
    Application::Start({.keepsFocus = true});
    Application::SetHasFocus(false);
    EXPECT_TRUE(Application::HasFocus().Value());

    // The first failure is the one kept; neither a later one nor quitting replaces it.
    Application::Fail("The lamp is broken.");
    Application::Fail("It is dark.");
    Application::Quit();
    EXPECT_EQ(Application::Failure(), "The lamp is broken.");
}

class Heir : public Component {
    HOST_TYPE(Heir, Component)
public:
    // Starts as true, so the test passes only if OnDestroyed really ran and found the program
    // ended.
    static inline bool sawTheProgramRun = true;

protected:
    void OnDestroyed() override { sawTheProgramRun = Application::IsRunning(); }
};

// The inner block ends the world before the check.
TEST(Application, NoLongerRunsWhileItsWorldEnds) {
    {
        TestWorld world;
        world.Know<Heir>();
        SceneObject::Create("Heir")->Add<Heir>();
    }
    EXPECT_FALSE(Heir::sawTheProgramRun);
}

TEST(Application, AsksTheSystem) {
    const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
        {"zh_TW.UTF-8", "/data", "zh-TW", "/data/solvane"},
        {"de", "", "de", "/home/ann/.local/share/solvane"},
        {"C.UTF-8", "", "en", "/home/ann/.local/share/solvane"},
        {"", "beside/the/program", "en", "/home/ann/.local/share/solvane"},
    };
    ::setenv("HOME", "/home/ann", 1);
    ::unsetenv("LC_MESSAGES");
    ::unsetenv("LANG");
    // LC_ALL decides alone, as the other two variables are unset. The encoding is dropped and the
    // underscore becomes a hyphen, while "C" and an empty value give English. A relative data
    // folder is ignored like an empty one, and the home folder steps in.
    for (const auto& [language, data, code, folder] : cases) {
        ::setenv("LC_ALL", language, 1);
        ::setenv("XDG_DATA_HOME", data, 1);
        const ApplicationFacts facts = Application::FactsOfThisMachine();
        EXPECT_EQ(facts.deviceLanguage, code);
        EXPECT_EQ(facts.userFolder, folder);
    }
    ::unsetenv("HOME");
    // Without HOME the folder comes from the user database. XDG_DATA_HOME still holds the relative
    // path of the last case, which does not count.
    EXPECT_EQ(Application::FactsOfThisMachine().userFolder,
              getpwuid(getuid())->pw_dir + std::string("/.local/share/solvane"));
}

}  // namespace
}  // namespace Host
