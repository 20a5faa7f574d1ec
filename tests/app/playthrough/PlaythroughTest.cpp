/*
 * Tests the scripts that play the game, and the program as a whole. The playthrough tests run
 * lines in a game within this process and compare the complaint of the exception that a failing
 * line throws. Some add words of their own to a second playthrough, in order to cause an error or
 * spoil the player's state. The program tests either step a Program frame by frame or start the
 * built executable through the shell, and then judge its exit code and output.
 */
#include "TestGame.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/rendering/VignetteContainer.h"
#include "host/base/Log.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace Fennic::Solvane {

// Declared here so that a test can fill a Words by itself and play a single word without a
// Playthrough.
void AddControlWords(Words& words);

namespace {

TEST(Playthrough, NamesTheLineAtWhichItFails) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    const std::pair<const char*, const char*> cases[] = {
        {"finds: Moon  # he does\n\n variable : 110100 = 5\r\nwalk: 1",
         R"(Line 3, "variable: 110100 = 5": All that there is: [110100 = 1])"},
        {"not finds: Moon", R"(Line 1, "not finds: Moon": It is still so.)"},
        {"not finds: Mooon", R"(Line 1, "not finds: Mooon": There is no such thing in the whole game.)"},
        {"not glows: Mooon", R"(Line 1, "not glows: Mooon": There is no such thing in the whole game.)"},
        {"not holds: RightHand Mooon", "There is no such thing in the whole game."},
        {"not view is: fogy", R"(Line 1, "not view is: fogy": There is no such look.)"},
        {"not switch: 987654", R"(Line 1, "not switch: 987654": There is no such thing in the whole game.)"},
        {"not hears: BGM_typo", R"(Line 1, "not hears: BGM_typo": There is no such thing in the whole game.)"},
        {"not sees line: Good mourning.",
         R"(Line 1, "not sees line: Good mourning.": There is no such thing in the whole game.)"},
        {"switch: 110301", R"(Line 1, "switch: 110301": All that there is: [110301 is off])"},
        {"switch: 987654", R"(Line 1, "switch: 987654": All that there is: [987654 is declared nowhere])"},
        {"point at: Moon\nholds: RightHand Moon", "All that there is: []\nHe has pointed at Moon, which is "},
        {"look at: Unicorn", "others. The most similar are: ["},
        {"push: Unicorn", "others. The most similar are: ["},
        {"not walk: 1", R"(Line 1, "not walk: 1": There is no such word.)"},
        {"walk: far", R"(Line 1, "walk: far": That is not what the word needs.)"},
        {"walk: 1 2", R"(Line 1, "walk: 1 2": That is not what the word needs.)"},
        {"walk: -1", R"(Line 1, "walk: -1": He only walks ahead. Turn him round first.)"},
        {"not variable: 1=1", R"(Line 1, "not variable: 1=1": A variable is written as in "1 = 2".)"},
        {"press: middle", R"(Line 1, "press: middle": The buttons are "left" and "right".)"},
        {"grip: left", R"(Line 1, "grip: left": That takes a headset: "start: headset".)"},
        {"body: seated", R"(Line 1, "body: seated": The line "start: headset" comes before the player's body.)"},
        {"end: 0", R"(Line 1, "end: 0": There is no such word.)"},
        {"wait: 0\nunless: 110301\nwait: 0", R"(Line 2, "unless: 110301": Its "end unless:" is missing.)"},
        {"wait: 0\nend unless:", R"(Line 2, "end unless: ": There is no "unless" before it.)"},
        {"wait: 0\nstart: headset", R"(Line 2, "start: headset": Such lines come before all others.)"},
        {"restart: empty saves", R"(Line 1, "restart: empty saves": A restart keeps the saves.)"},
        {"error:", R"(Line 1, "error: ": Without a text it would excuse any error.)"},
        {"error: Fire", R"(The error "Fire" did not come.)"},
        {"wait: 1\nwalk", R"(Line 2, "walk", has no colon.)"},
        {"start: scene Nowhere", "There is no scene Nowhere."},
        {"start: node 99999", "There is no node 99999."},
    };
    for (const auto& [script, complaint] : cases) {
        try {
            game.Play(script);
            // This does not end the test, so the remaining scripts are still tried.
            ADD_FAILURE() << script << " came true";
        } catch (const Host::Exception& failure) {
            EXPECT_TRUE(failure.Message().contains(complaint)) << failure.Message();
        }
    }
}

// An announcement covers an error that contains its text, here "bulb", and is used up by it: the
// same complaint fails when it comes a second time.
TEST(Playthrough, FailsOnAnErrorThatItHasNotAnnounced) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    // This second playthrough watches the same log as the one inside the game, but only it knows
    // the word "complain".
    Playthrough playthrough(game, [](Words& words) {
        words.AddDeed("complain", [](Arguments text) { return Host::Log::Error(text), Host::NextFrame(); });
    });
    playthrough.Play("error: bulb\ncomplain: The lamp has no bulb.");
    EXPECT_THROW(playthrough.Play("complain: The lamp has no bulb."), PlaythroughException);
    // The game's own playthrough checks the log when the game is destroyed. Without one
    // announcement for each of the two errors, that check would fail the test.
    game.Play("error: bulb\nerror: bulb");  // it has heard both as well
}

// Each case gets a game of its own, because the state that it spoils would disturb the next one.
// The script itself asks for nothing that could fail: the complaint has to come from what the
// playthrough watches during the wait of 20 seconds.
TEST(Playthrough, FailsIfThePlayerFallsOrSeesNothing) {
    const TestContent saves{};
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"He falls", [] { Velin::VelinManager::Objects()->Player()->CharaMove()->ForceMove({0, 100, 0}, true); }},
        {"He sees a single colour", [] { Velin::VelinManager::Screen()->SetFadeColorSystemNormal({0, 0, 0}); }},
        {"He stands still and sees dark edges",
         [] { Velin::VelinManager::VignetteContainer()->LocomotionVignette()->intensity.Override(0.5f); }},
    };
    for (const auto& [complaint, spoil] : cases) {
        TestGame game(saves.Folder());
        Playthrough playthrough(
            game, [&](Words& words) { words.AddDeed("spoil", [&](Arguments) { return spoil(), Host::NextFrame(); }); });
        try {
            playthrough.Play("spoil:\nwait: 20");
            ADD_FAILURE() << "Not noticed: " << complaint;
        } catch (const PlaythroughException& failure) {
            EXPECT_TRUE(failure.Message().contains(complaint)) << failure.Message();
        }
    }
}

// The start lines come first because a script accepts them only before all others, and hands need
// the headset.
TEST(Playthrough, HandsReachNoFurtherThanArms) {
    const TestContent saves{};
    EXPECT_THROW(TestGame(saves.Folder()).Play("start: node 1101\nstart: headset\nreach: left Cradle"),
                 PlaythroughException);
}

// The ball is at x = -1 when the wait begins and already at x = 1 when the next frame runs. Only
// the way between the two leads past the ring, which is never moved, so the wait is done only if
// it looks at that way too.
TEST(Playthrough, LiesAtAlsoSeesWhatPassesInTheFirstFrameOfTheWait) {
    TestWorld world;
    const auto ball = Host::SceneObject::Create("Ball");
    Host::SceneObject::Create("Ring");
    Words words;
    AddControlWords(words);
    world.Run(3);
    ball->Place()->SetPosition({-1, 0, 0});
    const Host::Task<> wait = words.PlayAsync({1, "lies at", "Ball Ring"});
    ball->Place()->SetPosition({1, 0, 0});
    world.Run();
    EXPECT_TRUE(wait.IsDone());
}

// A course is the clock's time after 600 frames and the next random number. The number tells more
// than the time: it agrees only if the random numbers drawn before it have left the generator in
// the same state.
TEST(Program, TakesTheSameCourseOnTheSameSlowMachine) {
    const auto courseOf = [](std::uint32_t seed) {
        const TestContent saves{};
        Program program({.application = {.userFolder = saves.Folder(), .contentFolder = ShippedContent()},
                         .isExact = true,
                         .slowMachine = seed});
        program.Open({.node = TestGame::Evening});
        for (int frame = 0; frame < 600; ++frame) {
            program.RunFrame();
        }
        // The pair is made before the program is destroyed, so both values still belong to its
        // run.
        return std::pair(Host::Clock::UnscaledTime(), Host::Random::Int(0, 1000000));
    };
    const auto course = courseOf(1);
    // The slowed frames must have taken longer than exact ones, or the seed would have had no
    // effect.
    EXPECT_GT(course.first, 600 * Program::ExactFrame);
    EXPECT_EQ(courseOf(1), course);
    EXPECT_NE(courseOf(2), course);
}

/// Runs the program itself, and returns its exit code and what it has written.
std::pair<int, std::string> RunProgram(const std::string& options) {
    const TestContent user{};
    const std::string output = user.Folder() + "/output";
    // A TestContent without files creates no folder. This write does, and the shell needs it for
    // the redirection below.
    user.Write("output", "");
    // The given options come last and may name another user folder. Errors go to the same file as
    // the output, since 2>&1 follows the redirection.
    const int status = std::system(fmt::format("'{}/../bin/solvane' --headless --user '{}' {} >'{}' 2>&1",
                                               ShippedContent(), user.Folder(), options, output)
                                       .c_str());
    // The status from std::system holds the exit code in its upper bits: code 1 arrives as 256.
    // The output is read before `user` goes and deletes it.
    return {WEXITSTATUS(status), Host::ReadText(output)};
}

TEST(Program, EndsWithOneSentenceWhenItCannotStart) {
    for (const auto& [options, named] :
         {std::pair{"--scene Nope", "Nope"}, {"--content /nonexistent", "/nonexistent"}}) {
        const auto [code, output] = RunProgram(options);
        EXPECT_EQ(code, 1) << options;
        // Leaves out a first line of information. If that line has no end, find returns npos, npos
        // + 1 is 0, and the whole output is kept.
        const std::string said = output.starts_with("info:") ? output.substr(output.find('\n') + 1) : output;
        // Exactly one line break means one line that is properly ended.
        EXPECT_TRUE(said.contains(named) && std::ranges::count(said, '\n') == 1) << output;
        EXPECT_FALSE(said.contains("Exception") || said.contains(".cpp")) << output;
    }
}

/// The driver is made to know only an older shader language. It must not use its cache, which knows these shaders from
/// other runs: some versions crash over that.
TEST(Program, EndsWithTheReasonWhenTheDriverRefusesItsShaders) {
    // The program inherits these variables from the test. They do not reach later tests, because
    // the environment is restored before each one.
    setenv("MESA_GL_VERSION_OVERRIDE", "4.5", 1);
    setenv("MESA_GLSL_VERSION_OVERRIDE", "330", 1);
    setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
    const TestContent pictures{};
    const auto [code, output] = RunProgram(fmt::format("--frames 1 --picture '{}/black.png'", pictures.Folder()));
    EXPECT_EQ(code, 1);
    EXPECT_TRUE(output.contains("the graphics driver refuses its program")) << output;
}

TEST(Program, PlaysOnlyOnceInAFolder) {
    const TestContent user{};
    // Creates the folder along with the file, as the open below creates neither.
    user.Write("running", "");
    // The lock belongs to this open file and plays the part of another running game until the file
    // is closed. O_CLOEXEC keeps the started program from inheriting it.
    const int lock = open((user.Folder() + "/running").c_str(), O_RDWR | O_CLOEXEC);
    ASSERT_EQ(flock(lock, LOCK_EX), 0);
    const std::string sameFolder = fmt::format("--user '{}'", user.Folder());
    EXPECT_EQ(RunProgram(sameFolder), std::pair(1, std::string("The game is already running.\n")));
    EXPECT_EQ(RunProgram(sameFolder + " --scene Title --frames 1").first, 0);
    close(lock);
}

// /dev/null is no folder, so nothing can be created below it. The program must still play its 600
// frames and end normally.
TEST(Program, PlaysWithoutAPlaceForItsSaves) {
    EXPECT_EQ(RunProgram("--scene Title --frames 600 --user /dev/null/saves").first, 0);
}

}  // namespace
}  // namespace Fennic::Solvane
