// The rules that ask for achievements, and the services that keep them.
#include "engine/state/StorylineController.h"
#include "game/menus/MenuGame.h"
#include "game/menus/achievements/AchievementEvent.h"
#include "game/menus/achievements/AchievementManager.h"
#include "game/menus/achievements/AchievementResolvers.h"
#include "game/menus/achievements/AchievementUnlockers.h"
#include "host/frame/Waits.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/objects/SceneObject.h"

#include <fstream>

namespace Fennic::Solvane::Achievement {
namespace {

using Velin::VelinManager;

// Follows achievements from the rules that ask for them to the services that keep them. Elements
// here are bare numbers, the unlocks go through the current AchievementManager, and Attempts
// records what was asked, whether or not it succeeded. The rule tests add table rows and watch
// those attempts, and one of them swaps in a service with late answers. The headset tests steer
// the simulated replies, and the store tests read the file or restart the game to see what was
// kept. A MenuGame has to exist before the helpers are used, as they reach for the manager's
// instance.
struct Numbered final : IAchievementElement {
    explicit Numbered(int number) : id(number) {}
    int Id() const override { return id; }

    int id;
};

// Each call makes a new object, so two elements with the same number are equal by id alone.
Element Number(int id) {
    return std::make_shared<Numbered>(id);
}

// The outcome is dropped and no frame is run here, so a test has to play on before it looks at the
// effects.
void Unlock(int id) {
    AchievementManager::Instance()->UnlockAsync(Number(id)).Forget();
}

/// Collects the ids of all attempts to unlock.
class Attempts {
public:
    // The list is emptied as it is handed over, so each step sees just what was asked since the
    // last one.
    std::vector<int> Take() { return std::exchange(m_ids, {}); }

private:
    std::vector<int> m_ids;
    // It is declared after the list, so the list exists before the first call and outlives the
    // subscription. The callback holds `this`, so the object must stay where it is.
    Host::Subscription m_listening = AchievementManager::Instance()->OnAchievementUnlockedAsObservable().Subscribe(
        [this](const UnlockAttempt& attempt) { m_ids.push_back(attempt.element->Id()); });
};

// Frames have to run for a reply to arrive, so the result is read once the task is done.
template <class T>
T Finish(MenuGame& game, const Host::Task<T>& task) {
    game.RunUntil([&] { return task.IsDone(); });
    return task.Result();
}

// ---- Rules ----

std::vector<Edit> MoreRules() {
    // New rows go in front of the table's own ones, which is why the added text ends with a comma.
    const auto rows = [](const std::string& file, const std::string& added) {
        return Edit{"achievements/" + file, R"("m_table": [)", R"("m_table": [)" + added};
    };
    // The unsupported row for 9 comes before the good one for 10, to show that it does not stop
    // the rows behind it. Achievement 20 waits for 21 and also for itself, and 21 waits for 10 and
    // 11. The set for 11 names switch 501 twice and has a row of another value type, yet switches
    // 501 and 502 must complete it.
    return {
        rows("switch_rules.json",
             R"({"AchievementID": 9, "ValueType": "Processor"}, {"AchievementID": 10, "Index": 500},)"),
        rows("bulk_rules.json",
             R"({"AchievementID": 20, "TargetAchievement": 21}, {"AchievementID": 20, "TargetAchievement": 20},
                                   {"AchievementID": 21, "TargetAchievement": 10}, {"AchievementID": 21, "TargetAchievement": 11},)"),
        rows("node_rules.json",
             R"({"AchievementID": 13, "SequenceIndex": 100, "EventMode": "EndWithValue", "TargetValue": 1},
                                   {"AchievementID": 14, "SequenceIndex": 100, "EventMode": "EndWithValue"},
                                   {"AchievementID": 15, "SequenceIndex": 100},)"),
        {"achievements/sets.json", "", R"({"m_table": [
            {"AchievementID": 11, "Index": 501}, {"AchievementID": 11, "Index": 502}, {"AchievementID": 11, "Index": 501},
            {"AchievementID": 11, "Index": 503, "ValueType": "StateFile"}]})"},
        {"achievements/counts.json", "", R"({"m_table": [{"AchievementID": 12, "Index": 500, "AchieveValue": 5}]})"},
        {"achievements/plain.json", "", R"({"m_table": [{}]})"},
        {"achievements/catalogue.json", "[", R"([
            {"address": "Plain", "file": "plain.json", "type": "AchievementTable"},
            {"address": "Names", "file": "plain.json", "type": "AchievementNameIDTable"},
            {"address": "Old", "file": "plain.json", "type": "AchievementTableOld"},
            {"address": "Sets", "file": "sets.json", "type": "AchievementTableSwitchCount"},
            {"address": "Counts", "file": "counts.json", "type": "AchievementTableVariable"},)"},
        {"achievements/rules.json", R"("Achievements/NodeRules")",
         R"(null, "Plain", "Names", "Old", "Sets", "Counts", "Achievements/NodeRules")"},
        {"achievements/rules.json", R"("$components": [)",
         R"("$components": [{"$type": "AchievementEvent", "m_achievementElement": "Achievements/PutItBack"},)"}};
}

// The steps build on each other and must keep their order, since later ones rely on what earlier
// ones unlocked.
TEST(AchievementRules, FireOnTheirEvents) {
    MenuGame game(MoreRules(), "start: node 100\nerror: Unsupported setter type\nscene: LightPath\nwait: 2");
    const auto& states = VelinManager::States();
    const auto event = Host::SceneObject::FindFirst<AchievementEvent>();
    // In the fourth step, switch 502 completes the set for 11. With 10 from the first step, that
    // completes 21, and 21 in turn completes 20, so {11, 20, 21} is asked. In the last step the
    // node ends with 0: 14 names no value and fires, while 13 wants 1 and stays quiet.
    const struct {
        const char* what;
        std::function<void()> happens;
        std::vector<int> asked;
    } steps[] = {
        {"a switch, behind a bad row", [&] { states->SetGlobalSwitch(500, true); }, {10}},
        {"off", [&] { states->SetGlobalSwitch(500, false); }, {}},
        {"half of a set", [&] { states->SetGlobalSwitch(501, true); }, {}},
        {"the set, and two that wait in a row", [&] { states->SetGlobalSwitch(502, true); }, {11, 20, 21}},
        {"too little", [&] { states->SetGlobalVariable(500, 4); }, {}},
        {"enough", [&] { states->SetGlobalVariable(500, 5); }, {12}},
        {"an event of a scene", [&] { event->Run(); }, {2}},
        {"only once", [&] { event->Run(); }, {}},
        {"a node ends with 0", [] { VelinManager::Storyline()->EndCurrentStoryline(0); }, {1, 14}},
    };
    // Listening starts once the scene is running, so whatever was asked during the start is not
    // counted.
    Attempts attempts;
    for (const auto& [what, happens, asked] : steps) {
        happens();
        game.Play("wait: 0.2");
        std::vector<int> heard = attempts.Take();
        // Expected ids are written in ascending order, as the order of the attempts within a step
        // is not tested.
        std::ranges::sort(heard);
        EXPECT_EQ(heard, asked) << what;
    }
    game.Play("not achievement: 15");  // a game's first node never counts as started
}

/// Unlocks at once, but answers a check some frames late, with what was true when it was asked.
class SlowUnlocker final : public IAchievementUnlocker {
public:
    // The insertion reports true for a new id and false for one that is already there.
    Host::Task<bool> UnlockAsync(Element element) override { co_return unlocked.insert(element->Id()).second; }
    Host::Task<bool> SetProgressAsync(Element, int) override { co_return false; }
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) override {
        std::vector<bool> flags;
        for (const Element& element : elements) {
            flags.push_back(unlocked.contains(element->Id()));
        }
        // The flags are already filled at this point, so an unlock during these five frames is
        // missing from the answer.
        co_await Host::Frames(5);
        co_return flags;
    }

    std::set<int> unlocked;
};

// The unlock of 31 starts a check that sees 32 still locked. 32 is unlocked before that answer
// arrives, so the resolver has to check again, or 30 would stay locked for good.
TEST(AchievementRules, LoseNoTargetThatComesDuringACheck) {
    MenuGame game;
    const auto service = std::make_shared<SlowUnlocker>();
    // A second manager is refused while the first one lives, so the game's own is disposed before
    // the new one is made.
    EXPECT_THROW(AchievementManager{service}, AchievementManagerException);
    AchievementManager::Instance()->Dispose();
    const auto manager = std::make_shared<AchievementManager>(service);

    const auto both = std::make_shared<Game::AchievementBulkUnlockedCheckResolver>(30);
    both->AddTargetAchievement(31);
    both->AddTargetAchievement(32);
    // The resolver subscribes before the two unlocks, as it has to hear them.
    both->CreateSubscribe();
    Unlock(31);
    Unlock(32);
    game.Play("wait: 0.5");
    EXPECT_EQ(service->unlocked, (std::set{30, 31, 32}));
}

// ---- The headset's service ----

TEST(HeadsetUnlocker, ReadsBadRepliesAsNo) {
    using enum Host::SimulatedHeadset::Replies;
    setenv("SOLVANE_ACHIEVEMENTS_DEBUG", "false", true);
    MenuGame game({}, "start: headset\nstart: scene ShowroomFloor\nwait: 0.5");
    Host::SimulatedHeadset& headset = *Host::SimulatedHeadset::Current();
    AchievementManager& manager = *AchievementManager::Instance();
    // Number 8 unlocks at a count of 3. The service knows achievements by name, with the number
    // padded to six digits.
    headset.achievementGoals["achievement_000008"] = 3;
    for (const auto replies : {Missing, Error, WithoutData}) {
        headset.replies = replies;
        EXPECT_FALSE(Finish(game, manager.UnlockAsync(Number(6))));
        EXPECT_FALSE(Finish(game, manager.SubmitProgressAsync(Number(8), 3)));
        // A failed check gives no list at all, which keeps "unknown" apart from "locked".
        EXPECT_EQ(Finish(game, manager.TryCheckAllUnlockedAsync({Number(6)})), std::nullopt);
    }

    headset.replies = Empty;
    EXPECT_FALSE(Finish(game, manager.SubmitProgressAsync(Number(8), 3)));

    headset.replies = Good;
    EXPECT_TRUE(Finish(game, manager.UnlockAsync(Number(7))));
    EXPECT_FALSE(Finish(game, manager.UnlockAsync(Number(7))));
    EXPECT_TRUE(headset.achievements["achievement_000007"].isUnlocked);
    // The numbers are totals, not steps. -1 unlocks nothing, 2 is below the goal of 3, 1 is behind
    // the 2 already reached, the first 3 unlocks, and the second finds it unlocked. The count ends
    // at 3, where adding the positive numbers up would give 9.
    for (const auto& [target, unlocks] : {std::pair{-1, false}, {2, false}, {1, false}, {3, true}, {3, false}}) {
        EXPECT_EQ(Finish(game, manager.SubmitProgressAsync(Number(8), target)), unlocks) << target;
    }
    EXPECT_EQ(headset.achievements["achievement_000008"].count, 3u);
    EXPECT_EQ(Finish(game, manager.TryCheckAllUnlockedAsync({Number(7), Number(9)})), (std::vector{true, false}));
    // The sign comes before the six padded digits and does not use up one of them.
    EXPECT_EQ(MetaQuestAchievementNaming::CreateAPIName(-12), "achievement_-000012");
}

// Takes the headset's installer out of the project. Results are read without running a frame, so
// the answers have to be there at once.
TEST(Achievements, StayLockedWithoutAnyService) {
    setenv("SOLVANE_ACHIEVEMENTS_DEBUG", "false", true);
    MenuGame game({{"project.json", R"("Achievements/HeadsetInstaller",)", ""}});
    Attempts attempts;
    EXPECT_FALSE(AchievementManager::Instance()->UnlockAsync(Number(7)).Result());
    // The attempt is reported although nothing was unlocked.
    EXPECT_EQ(attempts.Take(), std::vector{7});
    // Here the answer is a list that says locked, unlike the missing list after a failed reply of
    // the headset.
    EXPECT_EQ(AchievementManager::Instance()->TryCheckAllUnlockedAsync({Number(7)}).Result(), std::vector{false});
}

// ---- The file store ----

std::string StorePath() {
    return Host::Application::UserFolder() + "/DebugData/Debug_Achievement_Data.json";
}

// The quiet time runs from the last unlock. After 4 s there is still no file, because 7 came 2 s
// ago. At 3.5 s after 7 both are written together, in the order of unlocking and not of their ids.
TEST(AchievementStore, WritesOnceAfterAQuietTimeAndAtTheEnd) {
    MenuGame game;
    Unlock(8);
    game.Play("wait: 2");
    Unlock(7);
    game.Play("wait: 2");
    EXPECT_FALSE(std::filesystem::exists(StorePath()));
    game.Play("wait: 1.5");
    EXPECT_EQ(
        Host::ReadText(StorePath()),
        R"({"RawArray":[{"Id":8,"Unlocked":true,"ProgressCount":0},{"Id":7,"Unlocked":true,"ProgressCount":0}]})");

    // The restart follows at once, with no quiet time, so 9 can have been saved just by the write
    // at the end of the game.
    Unlock(9);
    game.Play("restart: scene ShowroomFloor\nachievement: 9\nachievement: 8\nnot achievement: 6");
}

TEST(AchievementStore, TriesAFailedWriteAgainAtTheEnd) {
    MenuGame game;
    const auto folder = std::filesystem::path(StorePath()).parent_path();
    // A plain file under the folder's name keeps the folder from being made, so the write after
    // the quiet time fails with the expected error.
    std::ofstream(folder) << "in the way";
    Unlock(8);
    game.Play("error: The achievements cannot be saved.\nwait: 3.5");
    // With the obstacle gone, the write at the end can succeed. The restarted game must know 8, so
    // the failed write may not have dropped it.
    std::filesystem::remove(folder);
    game.Play("restart: scene ShowroomFloor\nachievement: 8");
}

TEST(AchievementStore, SetsADamagedFileAside) {
    MenuGame game;
    std::filesystem::create_directories(std::filesystem::path(StorePath()).parent_path());
    // The first text cannot be parsed. The second can, but its last row lacks a field and repeats
    // the id 7. Its first row is complete, yet 7 must stay locked, so a damaged file is not used
    // in part.
    for (const std::string damaged : {"{ no store", R"({"RawArray":[{"Id":7,"Unlocked":true},{"Id":7}]})"}) {
        // The file is replaced while the game runs, and the restart makes the game read it.
        std::ofstream(StorePath()) << damaged;
        game.Play("restart: scene ShowroomFloor\nwait: 0.1\nnot achievement: 7");
        Unlock(8);
        game.Play("restart: scene ShowroomFloor\nachievement: 8");
        // The damaged text is kept unchanged beside the new store. The second round expects its
        // own text there, so an older copy is replaced.
        EXPECT_EQ(Host::ReadText(StorePath() + ".unread"), damaged);
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Achievement
