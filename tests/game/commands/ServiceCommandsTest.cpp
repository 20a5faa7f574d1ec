// The commands that hand a request to a service of the game, against services that only note it.
#include "engine/commands/CommandRig.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/entities/BaseEntityProp.h"
#include "game/commands/GameCommandTypes.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/investigation/trial/ICommandFactTable.h"
#include "game/investigation/trial/TrialTopicArgs.h"
#include "game/memory_room/chart/BaseDezuzadDirector.h"
#include "game/menus/achievements/AchievementManager.h"
#include "game/menus/pause/ThemeSongPauseSystem.h"
#include "host/streams/Messages.h"
#include "platform/SpecialStateController.h"

namespace Fennic::Velin {
namespace {

using namespace Solvane;
using namespace Archive::Domain::Service;
using Token = Host::CancellationToken;

// Shared by the services that answer through ServeAsync, which reads it after its delay, so a
// change during that second still decides how a running request ends. It outlives a test: the
// first test leaves it true.
bool isBroken = false;

/// Notes the request, takes a second, and then fails if the services are broken.
Host::Task<> ServeAsync(std::string request, Token token = {}) {
    // Noted before the delay, so a request that later fails or is cancelled still shows in the
    // trace.
    trace += request;
    co_await Host::Delay(1, token);
    if (isBroken) {
        throw Host::Exception("broken");
    }
}

// Both update methods write their name, index and new value, so the trace tells the two apart and
// shows the defaults that a command without fields passes on, as in "paper 1000 CanOpen".
class NotedArchive final : public BaseArchiveDtoManager {
    HOST_TYPE(NotedArchive, BaseArchiveDtoManager)
    Host::Task<Archive::ArchiveDtos> ConvertAsync(Archive::ArchiveTables) override { co_return {}; }
    Host::Observable<Archive::ArchiveDtoPtr> OnArchiveDtoUpdatedAsObservable() const override { return {}; }
    Host::Task<> UpdateArchiveStateAsync(int index, Archive::ArchiveState state, Token token) override {
        return ServeAsync(fmt::format("paper {} {}", index, Host::EnumText(state)), token);
    }
    Host::Task<> UpdateReleaseConditionStateAsync(int index, bool isReleased, Token token) override {
        return ServeAsync(fmt::format("condition {} {}", index, isReleased), token);
    }
};

class NotedTutorial final : public BaseArchiveTutorialPlayer {
    HOST_TYPE(NotedTutorial, BaseArchiveTutorialPlayer)
    Host::Task<> PlayTutorialAsync(Token token) override { return ServeAsync("tutorial", token); }
};

class NotedChart final : public MemoryRoom::BaseDezuzadDirector {
    HOST_TYPE(NotedChart, BaseDezuzadDirector)
    bool IsDirecting() const override { return false; }
    Host::Task<> PlayStepOverSecondDayAsync(Token token) override { return ServeAsync("next day", token); }
};

// Notes its calls directly instead of through ServeAsync. It therefore takes no time and cannot
// fail, which is why both of its rows in the table have `waits` false.
class NotedThemeSong final : public ThemeSong::BaseThemeSongPauseSystem {
    HOST_TYPE(NotedThemeSong, BaseThemeSongPauseSystem)
    void EnablePause() override { trace += "pause"; }
    void DisablePause() override { trace += "resume"; }
};

struct NotedUnlocker final : Achievement::IAchievementUnlocker {
    Host::Task<bool> UnlockAsync(Achievement::Element element) override {
        co_await ServeAsync("unlock");
        // Appended after the second has passed, so the trace reads "unlock" at first and "unlock
        // 7" later. If the services are broken, the exception skips this line.
        trace += fmt::format(" {}", element->Id());
        co_return true;
    }
    Host::Task<bool> SetProgressAsync(Achievement::Element, int) override { co_return false; }
    Host::Task<Achievement::UnlockedFlags> TryCheckAllUnlockedAsync(Achievement::Elements) override { co_return {}; }
};

// A prop that can also be asked to change its mode. It notes the argument that it holds at the
// moment of the call, so the trace shows whether a command set that argument beforehand.
class NotedBoard final : public EntityProp, public ICommandFactTable {
    HOST_TYPE(NotedBoard, EntityProp)
    Host::Task<> ChangeModeAsync(FactTableMode mode, Token token) override {
        return ServeAsync(fmt::format("{} {}; ", Host::EnumText(mode), ArgumentString()), token);
    }
};

// Starts without any service, so that a test can see what the commands do alone and then call
// AddServices.
struct ServiceRig : CommandRig {
    ServiceRig()
        : CommandRig({.types = [](Host::TypeRegistry& types) {
              RegisterGameCommandTypes(types);
              // The scene JSON names these types in "$type", so they have to be registered before
              // AddServices or a test makes an object with them.
              types.Add<NotedArchive, NotedTutorial, NotedChart, NotedThemeSong, NotedBoard>();
          }}) {
        isBroken = false;
    }

    void AddServices() {
        Make(R"("$components": [{"$type": "NotedArchive"}, {"$type": "NotedTutorial"}, {"$type": "NotedChart"},
                                {"$type": "NotedThemeSong"}])");
        // Held by the rig, so the manager lives at least as long as the test that plays commands
        // against it.
        achievements = std::make_shared<Achievement::AchievementManager>(std::make_shared<NotedUnlocker>());
    }

    static bool IsSpoilerMode() { return Platform::VRPlatformManager::SpecialState()->IsSpoilerMode(); }

    std::shared_ptr<Achievement::AchievementManager> achievements;
};

// Defined before the table that copies it: globals of one source file are initialised in the order
// of their definitions.
const std::string Unlock =
    Command("CommandAchievementUnlock", R"("m_serializeVersion": 1, "TargetAchievementIndex": 7)");

// Each row has a command, the trace its service must leave, the service's name in the warning, and
// whether the command stays unfinished until the service is done. `waits` also tells whether a
// failure of the service reaches whoever plays the command.
const struct {
    std::string command, request, service;
    bool waits;
} Requests[] = {
    {Command("CommandArchiveReleaseConditionSetRead"), "condition 1100 true", "archive", true},
    {Command("CommandArchiveStateForceChange"), "paper 1000 CanOpen", "archive", true},
    {Command("CommandArchiveTutorial"), "tutorial", "archive tutorial", true},
    {Command("CommandDezuzadDirector"), "next day", "chart director", true},
    {Command("CommandThemeSongPauseSystem", R"("IsReserve": true)"), "pause", "pause system for the theme song", false},
    {Command("CommandThemeSongPauseSystem"), "resume", "pause system for the theme song", false},
    {Unlock, "unlock 7", "achievement manager", false}};

TEST(ServiceCommands, WarnWithoutTheirServiceAndOtherwiseForwardTheirRequest) {
    ServiceRig rig;
    for (const auto& row : Requests) {
        // Cleared for each row because two rows name the same service, and the warning of the
        // first would satisfy the second.
        rig.log.clear();
        EXPECT_EQ(rig.FailureOf(rig.Play({row.command})), "");
        EXPECT_TRUE(rig.HasLogged("there is no " + row.service + ".")) << row.command;
    }
    rig.AddServices();
    for (const auto& [command, request, service, waits] : Requests) {
        SCOPED_TRACE(command);
        trace.clear();
        // The row before left the services broken.
        isBroken = false;
        auto playing = rig.Play({command});
        // Half of the service's second. A command that waits must still be running here, and one
        // that does not must be done, hence the comparison for inequality.
        rig.Wait(0.5);
        EXPECT_NE(playing.IsDone(), waits);
        // At 1.5 seconds the request has ended, which the unlock needs for its " 7" to be in the
        // trace.
        rig.Wait(1);
        EXPECT_EQ(trace, request);

        isBroken = true;
        // Plays the same command against a failing service. The error must come out of a command
        // that waits, while the unlock has finished by then and keeps the failure to itself.
        playing = rig.Play({command});
        rig.Wait(1.5);
        EXPECT_EQ(rig.FailureOf(playing).empty(), !waits);
    }
}

TEST(ServiceCommands, ThoseOfTheDiveTheDreamAndTheLogEndAtOnceWithoutTheirFeature) {
    ServiceRig rig;
    const auto playing = rig.Play({Command("CommandMemoryDiveStart"), Command("CommandMemoryDiveEffect"),
                                   Command("CommandMemoryDiveEffectSuppress"), Command("CommandChangeExtendedDream"),
                                   Command("CommandProbeLogControl")});
    // Five commands in a row, so none of them may hold up the sequence for long.
    rig.Wait(0.2);
    EXPECT_TRUE(playing.IsDone());
    EXPECT_EQ(rig.FailureOf(playing), "");
}

TEST(ServiceCommands, AHardSkipLeavesOnlyTheAchievementAndSpoilerMode) {
    ServiceRig rig;
    rig.AddServices();
    CommandRig::Commands all{Command("CommandSpoilerMode"), Command("CommandForceLoadAfterThemeSong"),
                             Command("CommandChangeTrialParameter", R"("RetryRateChangeAmount": 5)")};
    // Adds every request of the table behind the three commands, so all services are present and
    // would leave a trace if they were asked.
    std::ranges::transform(Requests, std::back_inserter(all), [](const auto& row) { return row.command; });
    trace.clear();
    // Set before playing, so that the skip applies from the first command on.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    rig.Finish(rig.Play(all));
    // The unlock does not hold up the sequence, so its id arrives up to a second after Finish.
    rig.Wait(1.5);
    EXPECT_EQ(trace, "unlock 7");
    EXPECT_TRUE(rig.IsSpoilerMode());
    // The list contains a change by 5, yet this variable must still read 0.
    EXPECT_EQ(VelinManager::States()->GetFileVariable(20000), 0);
}

TEST(SpoilerCommand, SharesOneReservation) {
    ServiceRig rig;
    const auto on = Command("CommandSpoilerMode");
    // Switching on twice must not count as two reservations: a single switching off below ends the
    // mode.
    rig.Finish(rig.Play({on, on}));
    // With "IsOverride" false, switching off while the mode is reserved fails and leaves the mode
    // on. The same command without that field succeeds.
    EXPECT_THROW(rig.Finish(rig.Play({Command("CommandSpoilerMode", R"("IsOverride": false, "TargetFlag": false)")})),
                 Host::Exception);
    EXPECT_TRUE(rig.IsSpoilerMode());
    rig.Finish(rig.Play({Command("CommandSpoilerMode", R"("TargetFlag": false)")}));
    EXPECT_FALSE(rig.IsSpoilerMode());
}

TEST(FactTableCommand, ServesBoardsInTurnAndGivesOnlyALoadItsArgument) {
    ServiceRig rig;
    const auto board = [&] { return rig.Make(R"("$components": [{"$type": "NotedBoard"}])"); };
    const auto plain = rig.Prop();
    // The first command addresses all three objects, the second just the first of them. The object
    // in the middle is no board and has to be passed over without a failure.
    trace.clear();
    const auto playing = rig.Play({On("CommandFactTable", {0, 1, 2}, R"("Mode": "Load", "ArgumentString": "first")"),
                                   On("CommandFactTable", {0}, R"("Mode": "Step", "ArgumentString": "second")")},
                                  {board(), plain, board()});
    // The first board still works on its request, so a second entry here would mean that the
    // boards are served at the same time.
    rig.Wait(0.5);
    EXPECT_EQ(trace, "Load first; ");
    rig.Finish(playing);
    // The step shows "first", not "second": its own argument was not handed over, and the board
    // keeps the one from the load.
    EXPECT_EQ(trace, "Load first; Load first; Step first; ");
    EXPECT_EQ(plain->Get<BaseEntityProp>()->ArgumentString(), "");
}

TEST(TopicCommand, SendsOnlyWhatItsModeTakes) {
    ServiceRig rig;
    // Declared before the subscription that writes to it, and therefore destroyed after it.
    std::string sent;
    const auto listening = Host::GlobalMessages<TrialTopicArgs>().Subscribe([&](const TrialTopicArgs& message) {
        sent += fmt::format("{} {} {}; ", std::to_underlying(message.ActionMode), message.HudIndex,
                            message.LocalizedStringIdId);
    });
    CommandRig::Commands commands;
    // Modes 0 to 4 send one message each, and 5 must fail without sending any.
    for (int mode = 0; mode <= 5; ++mode) {
        commands.push_back(Command("CommandTrialTopicSetter",
                                   fmt::format(R"("Mode": {}, "HudIndex": 2, "LocalizeStringId": "key")", mode)));
    }
    EXPECT_NE(rig.FailureOf(rig.Play(commands)), "") << "the last mode has no name";
    // Modes 0 and 1 pass the index 2 on, and just mode 1 passes the key. The others send 0 and an
    // empty key although their commands contain both fields.
    EXPECT_EQ(sent, "0 2 ; 1 2 key; 2 0 ; 3 0 ; 4 0 ; ");
}

}  // namespace

}  // namespace Fennic::Velin
