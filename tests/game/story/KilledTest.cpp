// The program is killed at any moment and started again. The player goes on with the game that was saved last, and can
// finish his chapter, also with a mouse after he began it in a headset.
#include "game/story/StoryRig.h"

#include <csignal>

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

/// Leads from any saved game of a node to the next one.
const std::map<int, std::string_view> WaysOn{
    {101, "play: chapters/prologue/playthrough.txt"}, {1101, "play: chapters/evening/onward.txt"},
    {1102, "play: chapters/street/onward.txt"},       {1103, "play: chapters/lighthouse/onward.txt"},
    {1201, "play: chapters/dream/onward.txt"},        {1202, "play: chapters/yard/onward.txt"},
    {1203, "play: chapters/hearing/playthrough.txt"}, {1300, "wait: 60"}};

std::string StateOfTheGame() {
    const auto& states = VelinManager::States();
    return fmt::format("node {}, switches {}, variables {}", states->CurrentSequenceIndex(), states->DumpFileSwitches(),
                       states->DumpFileVariables());
}

/// The hearing begins with the papers while the player has not read the night book.
bool IsNightBookOpen() {
    const auto& states = VelinManager::States();
    return states->CurrentSequenceIndex() == 1203 && states->GetFileVariable(120290) == 3 &&
           !states->GetFileSwitch(120318);
}

/// Notes beside the saves what each of them holds.
class DoomedRig : public StoryRig {
public:
    DoomedRig(const Chapter& chapter, bool hasHeadset, const std::string& saves)
        : StoryRig(chapter, hasHeadset, saves) {
        VelinManager::States()->AutoSaveAsync().Forget();
        NoteSave();
    }

    [[noreturn]] void PlayUntilKilled(int seed) {
        constexpr int LongestLife = 600;  // frames after the line
        std::mt19937 random(seed);
        const std::size_t line = random() % LineCount();
        PlayUpTo(line);
        m_framesToLive = random() % LongestLife;
        PlayFrom(line);
        for (;;) {
            RunFrame();
        }
    }

    void RunFrame() override {
        if (m_framesToLive-- == 0) {
            std::raise(SIGKILL);
        }
        StoryRig::RunFrame();
        NoteSave();
    }

private:
    void NoteSave() {
        if (VelinManager::IsExistAndInitialized() && VelinManager::States()->FileLastSaved() != m_lastSaved) {
            m_lastSaved = VelinManager::States()->FileLastSaved();
            std::ofstream(saves + ".txt") << StateOfTheGame();
        }
    }

    int m_framesToLive = -1;
    Host::DateTime m_lastSaved;
};

// A process with workers must not be split. So its name lets this test run before the others of its program, and it
// kills all its games at first.
TEST(StoryDeathTest, GoesOnWithTheLastSaveAfterItWasKilled) {
    const OwnSaves own;
    const auto savesOf = [&](int seed) { return fmt::format("{}/{}", own.saves, seed); };
    const auto seeds = Seeds(3);
    for (const int seed : seeds) {
        std::filesystem::create_directories(savesOf(seed));
        const Chapter& chapter = Chapters[seed % std::size(Chapters)];
        ASSERT_EXIT(DoomedRig(chapter, seed % 2 == 0, savesOf(seed)).PlayUntilKilled(seed),
                    testing::KilledBySignal(SIGKILL), "");
    }
    for (const int seed : seeds) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        StoryRig rig(savesOf(seed));
        ASSERT_NO_THROW(rig.Play(ContinueTheGame));
        std::string state;
        const auto reading = VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe(
            [&](const auto&) { state = StateOfTheGame(); });
        while (state.empty()) {
            rig.RunFrame();
        }
        EXPECT_EQ(state, Host::ReadText(savesOf(seed) + ".txt"));
        const int node = VelinManager::Storyline()->CurrentSequenceIndex();
        if (IsNightBookOpen()) {
            ASSERT_NO_THROW(rig.Play(ReadTheNightBook));
        }
        EXPECT_NO_THROW(rig.Play(WaysOn.at(node)));
        EXPECT_NE(VelinManager::Storyline()->CurrentSequenceIndex(), node);
    }
}

}  // namespace

}  // namespace Fennic::Solvane
