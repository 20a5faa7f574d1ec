// The whole story against a disk that takes nothing, and a player who never stops.
#include "Megabytes.h"
#include "engine/core/hub/ParamStartGame.h"
#include "game/story/StoryRig.h"

#include <csignal>

#include <sys/resource.h>

namespace Fennic::Solvane {
namespace {

namespace fs = std::filesystem;
using Velin::VelinManager;

/// The missing line closes the papers.
constexpr std::string_view UpToTheVerdict = R"(
    play: chapters/street/playthrough.txt
    play: chapters/lighthouse/playthrough.txt
    play: chapters/dream/playthrough.txt
    play: chapters/yard/playthrough.txt
    {}
    play: chapters/hearing/playthrough.txt
    node: 1300
)";

/// The contents of all files below a folder, by their paths within it.
std::map<std::string, std::string> FilesOf(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) {
            files[entry.path().lexically_relative(folder)] = Host::ReadText(entry.path());
        }
    }
    return files;
}

/// No file of the process can grow for as long as this exists.
class FullDisk {
public:
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &m_limit);
        std::signal(SIGXFSZ, SIG_IGN);
        const rlimit nothing{0, m_limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_limit); }

private:
    rlimit m_limit{};
};

TEST(Story, GoesOnWithAFullDiskAndLosesNoOldSave) {
    StoryRig rig(Chapters[4]);
    const auto before = FilesOf(rig.saves);
    std::string failure;
    {
        const FullDisk full;
        Host::Log::SetEnabled(false);  // each save says that it has failed
        try {
            rig.PlayFrom(0);
            rig.Play("node: 1202");
        } catch (const PlaythroughException& line) {
            failure = line.what();
        }
        Host::Log::SetEnabled(true);
    }
    EXPECT_EQ(failure, "");
    EXPECT_EQ(FilesOf(rig.saves), before);
    rig.Play(fmt::format("restart:\n{}\nnode: 1201", ContinueTheGame));
}

// Each round begins with the saved game of the street, as "Continue" would load it.
TEST(Story, TakesNoMoreMemoryWhenItIsPlayedAgain) {
    StoryRig rig(Chapters[2]);
    const std::string atTheStreet = rig.saves + "-at-the-street";
    rig.Copy(rig.saves, atTheStreet);
    const auto playToTheTitle = [&] {
        rig.Play(fmt::format(UpToTheVerdict, ReadTheNightBook));
        VelinManager::Instance()->ForceTitle();
        rig.Play("title:\nwait: 5");
        return Megabytes();
    };
    const double afterTheFirst = playToTheTitle();
    for (int round = 2; round <= NumberFromEnvironment("STORY_ROUNDS", 2); ++round) {
        rig.Copy(atTheStreet, rig.saves);
        VelinManager::Instance()->StartVelinGame({.Type = Velin::ParamStartGame::GameLoadType::LoadFile, .Index = 0});
        EXPECT_LT(playToTheTitle(), afterTheFirst * 1.05) << "after round " << round;
    }
}

}  // namespace

}  // namespace Fennic::Solvane
