/*
 * Sends messages to the log screen and checks its lines, the file it writes and the reports that
 * errors lead to. While the screen is hidden messages wait in a queue, and once it is shown they
 * become lines; CreateLogList and CreateLogText read both. Messages reach the screen as frames
 * run, so a test has to log, run frames and then look. The fixture's helpers keep that order, and
 * a test that logs directly runs its own frames. The last tests call the functions on traces and
 * markup without a game.
 */
#include "TestServer.h"
#include "debug/DebugGame.h"
#include "debug/overlay/DebugUILogScreen.h"
#include "debug/overlay/DebugUIManager.h"
#include "debug/overlay/ErrorReport.h"
#include "debug/overlay/FenDebug.h"
#include "debug/overlay/LogTexts.h"
#include "host/base/DateTime.h"
#include "host/objects/Destruction.h"

namespace Fennic::Solvane {
namespace {

using namespace DebugUI;

struct LogScreen : testing::Test {
    // Drops what was logged while the game came up, so that the tests can compare whole lists.
    LogScreen() { screen->ClearQueue(); }

    // All the repeats are logged before the one frame, so they reach the screen as a single run.
    void Log(std::string_view text, int times = 1) {
        for (int i = 0; i < times; ++i) {
            Host::Log::Info(text);
        }
        game.RunFrame();
    }

    /// Logs an error that the game expects, and waits until the screen has taken it.
    void LogError(const std::string& text, bool isException = false) {
        isException ? Host::Log::Exception(std::make_exception_ptr(Host::Exception(text))) : Host::Log::Error(text);
        game.Play("error: " + text + "\nwait: 0.1");
    }

    std::vector<Host::Ref<DebugUILogComponent>> Lines() const {
        const auto lines = screen->Self()->GetAllBelow<DebugUILogComponent>();
        return {lines.begin(), lines.end()};
    }

    // The text is empty for a message that came once.
    Names Badges() const {
        Names badges;
        for (const auto& line : Lines()) {
            badges.push_back(line->Place()->Child("Badge")->Self()->Get<Host::TextVisual>()->Text());
        }
        return badges;
    }

    // Must stand before screen, whose initialiser copies the panel through it.
    DebugGame game;
    const Host::Ref<DebugUILogScreen> screen = game.Copy("Debug/Log")->Get<DebugUILogScreen>();
};

TEST_F(LogScreen, MergesRunsOfOneMessageInTheQueueAndOnTheScreen) {
    Log("a", 2);
    screen->SetVisible(true);
    Log("a");
    Log("b");
    Log("a", 100);
    // From here on messages are taken without their stack, so the next "a" no longer equals the
    // one before it and starts a line of its own.
    screen->SetIgnoreStack(true);
    Log("a");
    EXPECT_EQ(screen->CreateLogList(), (Names{"a", "b", "a", "a"}));
    // Two from the queue and one from the screen make 3. A hundred shows as 99+, and the "b"
    // between keeps the two runs of "a" apart.
    EXPECT_EQ(Badges(), (Names{"3", "", "99+", ""}));
}

TEST_F(LogScreen, KeepsTheLastTenInOrderAndReusesTheirLines) {
    for (int number = 0; number < 15; ++number) {
        // Numbers 0 to 11 go to the queue and 12 to 14 straight to the screen, so the order has to
        // hold across the change.
        screen->SetVisible(number >= 12);
        Log(std::to_string(number));
    }
    EXPECT_EQ(screen->CreateLogList(), (Names{"5", "6", "7", "8", "9", "10", "11", "12", "13", "14"}));
    EXPECT_EQ(Lines().front()->HeaderText(), "5");
    EXPECT_EQ(Lines().back()->HeaderText(), "14");
    // Eleven children for ten kept messages: those that were dropped leave no lines behind.
    EXPECT_EQ(game.NamesBelow("Log/Lines").size(), 11);
}

TEST_F(LogScreen, HearsNothingAndStaysHiddenWhileItIsNotLogging) {
    screen->SetIsLoggingActive(false);
    // The two settings are separate, and this one must not bring back what the other has turned
    // off.
    screen->SetLoggingActive(true);
    Log("unheard");
    screen->SetVisible(true);
    EXPECT_FALSE(screen->IsVisible());
    EXPECT_EQ(screen->CreateLogText(), "");

    screen->SetIsLoggingActive(true);
    // No frame runs before the screen is destroyed, so this message is still pending then. Neither
    // it nor the one logged afterwards may touch the destroyed screen.
    Host::Log::Info("on its way");
    Host::DestroyNow(screen->Self());
    Log("after its end");
}

TEST_F(LogScreen, ShowsTheSourceOfExceptionsOnly) {
    screen->SetVisible(true);
    LogError("plain");
    LogError("thrown", true);
    EXPECT_EQ(Lines().at(0)->MiniText(), "");
    EXPECT_TRUE(Lines().at(1)->MiniText().contains("LogScreenTest.cpp"));
}

TEST_F(LogScreen, PostsARunOfOneErrorOnceAndNothingWithoutTheSetting) {
    // Closing the connection after each answer makes every report arrive as a request of its own.
    const std::string ok = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    TestServer::AvoidProxies();
    // Optional so that the server can be ended before the checks.
    std::optional<TestServer> server(std::in_place, std::vector{ok, ok});
    const auto letItArrive = [&] {
        // The requests travel in real time, which frames alone do not let pass; this gives them at
        // least 200 milliseconds.
        for (int frame = 0; frame < 100; ++frame) {
            game.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };
    // No address is set yet, so this must not use up the first of the two answers.
    LogError("before the setting");
    letItArrive();

    // The server keeps the second of all requests.
    ::setenv("SOLVANE_REPORTS_ADDRESS", server->Address().c_str(), 1);
    // Of these three messages one request may result: plain messages are not posted, and the
    // second "again" continues a run. The exception below is then the second request, the one the
    // server keeps. One post too many or too few would put something else there.
    Log("no error");
    LogError("again");
    LogError("again");
    letItArrive();
    LogError("the <b>lamp</b> is out", true);
    letItArrive();

    // Copied out first, as the string ends with the server.
    const std::string asked = server->asked;
    server.reset();
    EXPECT_TRUE(asked.starts_with("POST /a ") && asked.contains("Content-Type: application/json")) << asked;
    EXPECT_TRUE(asked.contains(
        R"json({"blocks":[{"type":"header","text":{"type":"plain_text","text":"Exception (Linux, 1.0.0)"}},)json"
        R"({"type":"section","text":{"type":"mrkdwn","text":"Exception: the *lamp* is out"}})"))
        << asked;
    // In the raw string \n is a backslash and an n, the way a line break is written inside JSON.
    EXPECT_TRUE(asked.contains("*Scene:* `ShowroomFloor`") && asked.contains(R"(*Stack Trace:*\n```\n)")) << asked;
}

TEST_F(LogScreen, RefusesAnAddressThatIsNotPrivateWithoutNamingIt) {
    ::setenv("SOLVANE_REPORTS_ADDRESS", "http://chat.invalid/secret", 1);
    LogError("lost");
    // The refusal is told in the log itself, which can be shown and saved, so it must leave the
    // address out.
    EXPECT_TRUE(screen->CreateLogText().contains("No report is posted"));
    EXPECT_FALSE(screen->CreateLogText().contains("secret"));

    // Either https to any host, or http to this machine by name or loopback address. An @ after
    // the path has begun does not change the host.
    for (const auto address :
         {"https://chat.invalid/a", "http://localhost", "http://127.0.0.1:80/a@b", "http://[::1]/"}) {
        EXPECT_TRUE(IsPrivateAddress(address)) << address;
    }
    // The first merely begins with localhost. In the second everything before the @ is user
    // information, and the host is chat.invalid. The last two have another scheme or none.
    for (const auto address : {"http://localhost.invalid/", "http://127.0.0.1:80@chat.invalid/", "file:///a", "http"}) {
        EXPECT_FALSE(IsPrivateAddress(address)) << address;
    }
}

TEST_F(LogScreen, WritesLinesAndQueueToAFileOrWarnsThatItCannot) {
    screen->SetVisible(true);
    FenDebug::LogWarning("Lift", 3, screen.Get());
    // A cancellation is no error and must leave no trace, which the file's expected beginning
    // confirms.
    FenDebug::LogExceptionUnlessCancel(std::make_exception_ptr(Host::CancelledException()), nullptr);
    game.RunFrame();
    // The warning is already a line; hiding the screen sends the next message to the queue, and
    // the file has to hold both in order.
    screen->SetVisible(false);
    FenDebug::LogNormal("queued", screen.Get());
    game.RunFrame();

    // The name of the file is made from the clock down to the minute, so the clock is set first.
    Host::DateTime::SetNow(Host::DateTime::Of({.year = 2024, .month = 5, .day = 1, .hour = 13, .minute = 30}));
    const std::string file = game.saves.Folder() + "/log_2024_05_01_1330.txt";
    DebugUIManager::Instance().DumpLogToFile();
    EXPECT_TRUE(Host::ReadText(file).starts_with("[Fen: Lift] 3\n\n\n[Fen] queued\n")) << Host::ReadText(file);

    std::filesystem::remove(file);
    // A folder under the file's name makes the writing fail. The frame after the second attempt
    // lets the warning reach the screen.
    std::filesystem::create_directory(file);
    screen->DumpLogToFile();
    game.RunFrame();
    EXPECT_TRUE(screen->CreateLogText().contains("The log could not be written"));
}

TEST_F(LogScreen, ShowsTheBeginningOfAMegabyteAndKeepsAllOfIt) {
    std::string text;
    while (text.size() < 1'000'000) {
        text += "あ";
    }
    screen->SetVisible(true);
    // Keeps the megabyte out of the test's own output.
    testing::internal::CaptureStderr();
    Log(text);
    testing::internal::GetCapturedStderr();
    // The character takes 3 bytes, so 159 bytes are 53 whole ones; a cut at 160 would split the
    // next.
    EXPECT_EQ(Lines().at(0)->HeaderText(), text.substr(0, 159) + "…");
    EXPECT_TRUE(screen->CreateLogText().starts_with(text));
}

TEST(LogTexts, SumUpTracesAndRewriteMarkup) {
    // A trace of one line stays as it is. In longer ones lines of the logger are dropped, and the
    // first line with an owner, a file and a number is summed up, which ends the text. In the
    // fourth case three lines are kept before A.B, so it is not reached. Bold that is empty or
    // spans a line break stays untouched, as do a lone < and <>.
    const struct {
        std::string (*rewrite)(std::string_view);
        std::string from, to;
    } cases[] = {
        {GetFirstStackTrace, "Lamp::Light (at game/Lamp.cpp:12)", "Lamp::Light (at game/Lamp.cpp:12)"},
        {GetFirstStackTrace, "Debug:Log (at a/B.cpp:1)\nLamp::Light() (at src/game/Lamp.cpp:12)\nmore",
         "  Src: <b>Lamp.cpp</b> / Func: <b>Light()</b> / Line: <b>12</b>"},
        {GetFirstStackTrace, "first\nA.B (at c/D:4)", "first\n  Src: <b>D</b> / Func: <b>B</b> / Line: <b>4</b>"},
        {GetFirstStackTrace, "1\nLogger.Log\nB (at c/D:4)\n4\nA.B (at c/D:5)", "1\nB (at c/D:4)\n4"},
        {WithChatBold, "a  <b>b</b>\n<b>c</b>d", "a  *b*  *c* d"},
        {WithChatBold, "<b>a\n</b> <b></b>", "<b>a\n</b> <b></b>"},
        {WithoutMarkup, "<size=80%>a</size> 1 < 2\n3 > 2 <>", "a 1 < 2\n3 > 2 <>"},
    };
    for (const auto& [rewrite, from, to] : cases) {
        EXPECT_EQ(rewrite(from), to);
    }
}

TEST(LogTexts, TakeAMegabyteOfMarksThatNeverClose) {
    // Pieces that open a mark and never close it. Searching to the end anew from each of up to
    // 500,000 openings would take far too long.
    for (const std::string_view piece : {"<b", "<b\n", "a.b (at /:"}) {
        // A trace of a single line is returned as it is, so the leading break makes sure that the
        // pieces are looked at.
        std::string text = "\n";
        while (text.size() < 1'000'000) {
            text += piece;
        }
        // Compared inside EXPECT_TRUE, because EXPECT_EQ would print both megabytes on a failure.
        EXPECT_TRUE(WithoutMarkup(text) == text);
        EXPECT_TRUE(WithChatBold(text) == text);
        EXPECT_FALSE(GetFirstStackTrace(text).contains("Src:"));
    }
}

}  // namespace
}  // namespace Fennic::Solvane
