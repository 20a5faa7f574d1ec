/*
 * Checks saving and loading of the whole game state through a running engine and real files, on
 * both kinds of disk. The fixture reads and writes the save folder behind the engine's back: tests
 * damage files, block names, and compare what is on disk with what VelinStateController reports.
 * Saves are tasks, and Finish runs the engine until they are done; several tests leave them
 * pending on purpose to see in which order saves, loads and resets take effect. A new file is
 * written under ".new" first, and an unreadable old one is kept under ".unread".
 */
#include "engine/EngineRig.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StateFile.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/StateFileNotFoundException.h"
#include "engine/state/StateLocationUpdater.h"
#include "engine/state/StateProcessor.h"
#include "engine/state/StateVelin.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Pack.h"
#include "platform/SlowDisk.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace Fennic::Velin {
namespace {

// The tests run once for each kind of disk, so no expectation may depend on how soon a write is
// finished.
class SavingTest : public Platform::TestWithBothDisks {
protected:
    /// A name that nothing can be written or renamed to, as on a full disk.
    void Block(const std::string& name) const { std::filesystem::create_directories(Path(name) / "full"); }

    std::filesystem::path Path(const std::string& name) const {
        return std::filesystem::path(m_engine.SaveFolder()) / name;
    }

    void Write(const std::string& name, const std::string& text) const {
        // The engine may not have made the folder yet, and opening a file does not create it.
        std::filesystem::create_directories(m_engine.SaveFolder());
        std::ofstream(Path(name)) << text;
    }

    // Gives an empty string for a file that does not exist.
    std::string Text(const std::string& name) const {
        std::ifstream file(Path(name));
        return {std::istreambuf_iterator(file), {}};
    }

    std::set<std::string> Files() const {
        std::set<std::string> names;
        // Going through a folder that does not exist would throw, and before the first save there
        // may be none.
        if (std::filesystem::exists(m_engine.SaveFolder())) {
            for (const auto& entry : std::filesystem::directory_iterator(m_engine.SaveFolder())) {
                names.insert(entry.path().filename().string());
            }
        }
        return names;
    }

    std::shared_ptr<StateFile> Slot(int index) const {
        // Reads the bytes from disk and not from the controller, so it shows what a later start
        // would find.
        const std::string text = Text(StateFileDefine::GetFileName(index));
        return Host::PackReader::Read<std::shared_ptr<StateFile>>(Host::Bytes(text.begin(), text.end()));
    }

    /// The sequence at which the slot's file stands; -1 without a file.
    int SavedIndex(int index) const {
        const bool isThere = Files().contains(StateFileDefine::GetFileName(index));
        // A file whose game stands at no sequence gives -1 too, the same as no file.
        return isThere ? Slot(index)->Storyline->CurrentLocation->SequenceIndex : -1;
    }

    // Asks the manager on each call, so nothing keeps a controller from before a Restart.
    static VelinStateController& States() { return *VelinManager::States(); }

    EngineRig m_engine;
};

INSTANTIATE_TEST_SUITE_P(Disk, SavingTest, Platform::BothDisks, Platform::DiskName);

TEST_P(SavingTest, BringsTheGameBack) {
    const auto begin = Host::DateTime::Of({.year = 2024, .month = 1, .day = 2});
    Host::DateTime::SetNow(begin);
    m_engine.Start();
    // Starting alone writes nothing.
    EXPECT_EQ(Files(), std::set<std::string>());
    EXPECT_FALSE(States().IsAutoSaveAvailable());
    States().SetFileSwitch(2, true);
    States().SetFileVariable(1, 3);
    States().SetGlobalVariable(9, 4);
    States().SetCurrentSequenceIndex(100);
    Host::DateTime::SetNow(Host::DateTime{begin.ticks + Host::Duration::OfSeconds(10).ticks});
    EXPECT_EQ(States().FileTimePlayed().WholeSeconds(), 10);
    m_engine.Finish(States().AutoSaveAsync());
    // One automatic save writes both the slot and the global state.
    EXPECT_EQ(Files(), (std::set<std::string>{"File000.vln", "Global.vln"}));
    EXPECT_EQ(States().AutoSaveSeuqenceIndex(), 100);

    Host::DateTime::SetNow(begin);  // the player has set his clock back
    m_engine.Restart();
    EXPECT_TRUE(States().GetFileSwitch(2));
    EXPECT_EQ(States().GetFileVariable(1), 3);
    EXPECT_EQ(States().GetGlobalVariable(9), 4);
    EXPECT_EQ(States().CurrentSequenceIndex(), 100);
    // The total from the file survives although the clock now shows a time before the save.
    // FileTimePlayed, which gave 10 before the restart, is at 0.
    EXPECT_EQ(States().GetFileTimePlayed().WholeSeconds(), 10);
    EXPECT_EQ(States().FileTimePlayed().WholeSeconds(), 0);
    EXPECT_TRUE(States().IsAutoSaveAvailable());
}

TEST_P(SavingTest, GoesOnWhenNothingCanBeWritten) {
    m_engine.Start();
    States().SetCurrentSequenceIndex(100);
    m_engine.Finish(States().SaveFileAsync(0, true));
    States().SetCurrentSequenceIndex(200);
    for (const char* const name : {"File000.vln", "Global.vln", "Config.vln"}) {
        // Removing a name that does not exist is no error, so the loop need not know which files
        // were saved.
        std::filesystem::remove(Path(name));
        Block(name);
    }
    m_engine.log.clear();
    // The automatic save ends without an exception: it logs both failures, the global state first.
    // The sequence it reports stays at 100, the last one that reached the disk.
    m_engine.Finish(States().AutoSaveAsync());
    EXPECT_EQ(States().AutoSaveSeuqenceIndex(), 100);
    ASSERT_EQ(m_engine.log.size(), 2u);
    EXPECT_TRUE(m_engine.log[0].contains("Global.vln")) << m_engine.log[0];
    EXPECT_TRUE(m_engine.log[1].contains("File000.vln")) << m_engine.log[1];
    // Unlike the automatic save, these calls pass the failure on to the caller.
    EXPECT_THROW(m_engine.Finish(States().SaveConfigAsync()), Host::FileException);
    EXPECT_THROW(m_engine.Finish(States().SaveGlobalAsync()), Host::FileException);

    m_engine.Finish(States().SaveFileAsync(3, false));  // the game as it was last saved
    // With false the slot gets the bytes of the last successful save. They are kept in memory,
    // since File000.vln is now a blocked folder; the 200 of the failed save is not among them.
    EXPECT_EQ(Slot(3)->Storyline->CurrentLocation->SequenceIndex, 100);
}

TEST_P(SavingTest, SetsAsideWhatItCannotRead) {
    const std::string damaged = "\x97\x01 an old friend";
    // A file that holds only a nil can be read but contains no record, and it is treated like a
    // damaged one.
    const std::string nothing = "\xc0";
    Write("Global.vln", damaged);
    Write("Config.vln", nothing);
    Write("File000.vln", damaged);
    m_engine.Start();
    EXPECT_TRUE(States().GetGlobalSwitch(1));
    EXPECT_EQ(States().Config()->LanguageText, Language::English);
    EXPECT_EQ(States().CurrentSequenceIndex(), -1);
    // Starting goes on with initial values and leaves the damaged file where it is. It is moved
    // only when a save needs its name.
    EXPECT_EQ(Text("Global.vln"), damaged);

    States().SetCurrentSequenceIndex(100);
    m_engine.Finish(States().AutoSaveAsync());
    m_engine.Finish(States().SaveConfigAsync());
    EXPECT_EQ(Text("Global.vln.unread"), damaged);
    EXPECT_EQ(Text("Config.vln.unread"), nothing);
    EXPECT_EQ(Text("File000.vln.unread"), damaged);
    // By now Global.vln is a good file, and saving again must not move it over the damaged one
    // that was kept.
    m_engine.Finish(States().AutoSaveAsync());
    EXPECT_EQ(Text("Global.vln.unread"), damaged);

    m_engine.Restart();
    EXPECT_EQ(States().CurrentSequenceIndex(), 100);
    for (int index = 0; index < StateFileSlotContainer::MAX_FILE_SLOT; ++index) {
        // Files ending in ".unread" do not count as slots.
        EXPECT_EQ(States().GetSlotInfo(index).SlotStatus, index == 0 ? SlotStatusType::Valid : SlotStatusType::Empty);
    }
}

TEST_P(SavingTest, WritesNothingOverAFileThatCannotBeSetAside) {
    Write("Global.vln", "?");
    Block("Global.vln.unread");
    m_engine.Start();
    // When the old file cannot be moved away, the save fails and the old bytes stay.
    EXPECT_THROW(m_engine.Finish(States().SaveGlobalAsync()), Host::FileException);
    EXPECT_EQ(Text("Global.vln"), "?");
}

TEST_P(SavingTest, SavesTheGameAsItIsInTheCall) {
    // Declared outside the loop so that the task started by a case can be awaited there. It is
    // still empty in the first two cases, which WhenAll must accept.
    Host::Task<> other;
    const struct {
        const char* name;
        std::function<void()> meanwhile;
        int saved;  // -1 for no file
        int current;
    } cases[] = {
        {"the story goes on", [] { States().SetCurrentSequenceIndex(300); }, 200, 300},
        {"a new game", [] { States().InitializeFileState(); }, 200, -1},
        {"continue", [&] { other = States().LoadFileAsync(0); }, 200, 200},
        {"a reset", [&] { other = States().ResetDataAsync(false); }, -1, -1},
    };
    m_engine.Start();
    for (const auto& [name, meanwhile, saved, current] : cases) {
        SCOPED_TRACE(name);
        // Puts 100 on disk first, so that a save which did not happen can be told from one that
        // wrote 200.
        States().SetCurrentSequenceIndex(100);
        m_engine.Finish(States().AutoSaveAsync());
        States().SetCurrentSequenceIndex(200);
        const auto saving = States().AutoSaveAsync();
        meanwhile();
        m_engine.Finish(Host::WhenAll(saving, other));
        EXPECT_EQ(SavedIndex(0), saved);
        EXPECT_EQ(States().AutoSaveSeuqenceIndex(), saved);
        EXPECT_EQ(States().CurrentSequenceIndex(), current);

        m_engine.Finish(States().SaveFileAsync(3, false));  // a fresh game does not inherit the old one's kept bytes
        EXPECT_EQ(SavedIndex(3), current < 0 ? -1 : saved);
    }

    States().SetCurrentSequenceIndex(400);
    // The other way round: a save called after a reset has begun must not bring 400 back.
    const auto reset = States().ResetDataAsync(false);
    m_engine.Finish(Host::WhenAll(reset, States().AutoSaveAsync()));
    EXPECT_EQ(SavedIndex(0), -1);
}

TEST_P(SavingTest, NeedsNoFurtherFrameToSave) {
    Write("File000.vln", "?");
    m_engine.Start();
    States().SetCurrentSequenceIndex(100);
    const auto first = States().AutoSaveAsync();
    States().SetCurrentSequenceIndex(200);
    const auto second = States().AutoSaveAsync();
    // Finishes the pending disk work without running a frame. Both saves must reach the disk here,
    // in the order of their calls.
    Host::FinishWork();  // as the end of the program does
    EXPECT_EQ(SavedIndex(0), 200);
    // The second save must not set aside the file that the first one has just written, or the
    // unreadable original would be lost.
    EXPECT_EQ(Text("File000.vln.unread"), "?");
    m_engine.Finish(Host::WhenAll(first, second));
    // The tasks themselves are completed only now, and the reported sequence follows the later
    // save.
    EXPECT_EQ(States().AutoSaveSeuqenceIndex(), 200);
}

TEST_P(SavingTest, TrustsAFileAgainOnceItIsLoaded) {
    m_engine.Start();
    States().SetCurrentSequenceIndex(100);
    m_engine.Finish(States().AutoSaveAsync());
    const std::string good = Text("File000.vln");
    // The restart finds a file it cannot read and remembers that. The good bytes are put back
    // afterwards, and loading them must clear the mark.
    Write("File000.vln", "?");
    m_engine.Restart();
    Write("File000.vln", good);
    m_engine.Finish(States().LoadFileAsync(0));
    EXPECT_TRUE(States().IsAutoSaveAvailable());

    // With the ".new" name blocked the save cannot write its bytes, and the good file stays
    // untouched.
    Block("File000.vln.new");
    m_engine.Finish(States().AutoSaveAsync());
    EXPECT_EQ(Text("File000.vln"), good);
    std::filesystem::remove_all(Path("File000.vln.new"));
    m_engine.Finish(States().AutoSaveAsync());
    // After the successful load the file counts as readable, so the save replaces it without
    // keeping it aside.
    EXPECT_FALSE(Files().contains("File000.vln.unread"));
}

TEST_P(SavingTest, SetsAsideASlotThatOnlyTheScanHasRead) {
    // Every slot but the first holds something unreadable. None of them is loaded, so the
    // knowledge that slot 14 is damaged must come from the scan at the start.
    for (int index = 1; index < StateFileSlotContainer::MAX_FILE_SLOT; ++index) {
        Write(StateFileDefine::GetFileName(index), "?");
    }
    m_engine.Restart();
    States().SetCurrentSequenceIndex(100);
    Block("File014.vln.new");
    m_engine.Finish(States().SaveFileAsync(14, true));
    EXPECT_EQ(Text("File014.vln"), "?");  // a write that fails moves nothing

    std::filesystem::remove_all(Path("File014.vln.new"));
    m_engine.Finish(States().SaveFileAsync(14, true));
    EXPECT_EQ(Text("File014.vln.unread"), "?");
    EXPECT_EQ(States().GetSlotInfo(14).SlotStatus, SlotStatusType::Valid);
}

TEST_P(SavingTest, FillsTheGapsOfAFile) {
    m_engine.Start();
    StateFile file;
    // Null members can be written, so they can also come back from a file. Importing has to
    // replace them, because the getters and setters below use them without asking.
    file.Storyline->StackedLocations = {nullptr};
    file.SequenceStates[5] = nullptr;
    file.Values = file.Selections = nullptr;
    States().ImportFileState(Host::PackWriter::ToBytes(file));
    // False means that nothing changed: the variable could be reached and was already 0.
    EXPECT_FALSE(States().SetFileVariable(1, 0));
    EXPECT_EQ(States().GetFileSequenceVariable(5, 1), 0);
    EXPECT_TRUE(States().GetFileStoryline()->StackedLocations[0]);
    file.Storyline = nullptr;
    States().ImportFileState(Host::PackWriter::ToBytes(file));
    // A file without a storyline gets a new one, which stands at sequence -1.
    EXPECT_EQ(States().CurrentSequenceIndex(), -1);
}

TEST_P(SavingTest, LoadsASlotOrNothing) {
    m_engine.Start();
    States().SetCurrentSequenceIndex(100);
    try {
        m_engine.Finish(States().LoadFileAsync(5));
        FAIL();
    } catch (const StateFileNotFoundException& failure) {
        EXPECT_STREQ(failure.what(), "State File '5' load failed.");
    }
    Write("File005.vln", "?");
    EXPECT_THROW(m_engine.Finish(States().LoadFileAsync(5)), Host::SerializationException);
    // Both failures, a slot that does not exist and one that cannot be read, leave the running
    // game as it was.
    EXPECT_EQ(States().CurrentSequenceIndex(), 100);

    m_engine.Finish(States().SaveFileAsync(4, true));
    States().InitializeFileState();
    States().LocalState().SetSwitch(1, false);
    m_engine.Finish(States().LoadFileAsync(4));
    EXPECT_EQ(States().CurrentSequenceIndex(), 100);
    // Loading a file also returns the local states to their initial values, so the switch turned
    // off above is on again.
    EXPECT_TRUE(States().LocalState().GetSwitch(1));
}

TEST_P(SavingTest, SavesThePlaceToWhichThePlayerIsGoing) {
    m_engine.Start();
    States().SetCurrentSceneName("Street");
    States().SetCurrentSpawnIndex(2);
    const auto savedPlace = [this] {
        const auto saved = Slot(0)->Storyline->CurrentLocation;
        return std::tuple(saved->VelinSceneName, saved->SpawnIndex, saved->SpawnPosition);
    };
    // The given destination is saved, not "Street", where the player still is.
    m_engine.Finish(StateProcessor::AutoSaveWithLocation("Room", -1, {1, 2, 3}, {0, 0, 1, 0}));
    EXPECT_EQ(savedPlace(), std::tuple("Room", -1, glm::vec3(1, 2, 3)));
    m_engine.Finish(States().AutoSaveFileAsync());
    EXPECT_EQ(savedPlace(), std::tuple("Room", -1, glm::vec3(1, 2, 3))) << "He has found something there.";

    States().EvtState().SetSwitch(1, false);
    // An empty owner is a valid holder of the lock. The second lock by the hub does not count: one
    // unlock releases it.
    States().LockAutoSave({});
    States().LockAutoSave(m_engine.Hub());
    States().LockAutoSave(m_engine.Hub());
    States().UnlockAutoSave(m_engine.Hub());
    m_engine.Finish(StateProcessor::AutoSaveWithLocation("Garden", 7, {}, {}));
    m_engine.Finish(States().AutoSaveFileAsync());
    // The lock of the empty owner still holds, so neither call writes anything, and the event
    // switch is not reset either.
    EXPECT_EQ(std::get<0>(savedPlace()), "Room");
    EXPECT_FALSE(States().EvtState().GetSwitch(1));
    States().UnlockAutoSave({});
    m_engine.Finish(States().AutoSaveAsync());
    // The destination given while saving was locked has been remembered and is saved now. Saving
    // also returns the event states to their initial values.
    EXPECT_EQ(savedPlace(), std::tuple("Garden", 7, glm::vec3(0)));
    EXPECT_TRUE(States().EvtState().GetSwitch(1));
}

TEST_P(SavingTest, BeginsAfreshWhenAllIsDeleted) {
    m_engine.Start();
    States().SetCurrentSequenceIndex(100);
    m_engine.Finish(States().SaveFileAsync(0, true));
    m_engine.Finish(States().SaveFileAsync(7, false));
    m_engine.Finish(States().SaveConfigAsync());
    int count = 0;
    const auto resetting = States().StateResetCompletedAsObservable().Subscribe([&] { ++count; });
    m_engine.Finish(States().ResetDataAsync(true));
    // Slot 7 and the configuration are gone. The two files that are there do not make a slot count
    // as taken.
    EXPECT_EQ(Files(), (std::set<std::string>{"File000.vln", "Global.vln"}));
    EXPECT_EQ(States().CurrentSequenceIndex(), -1);
    EXPECT_TRUE(States().IsAllSlotEmpty());
    EXPECT_EQ(count, 1);
}

TEST_P(SavingTest, NeedsThePlayerToKnowWhereHeStands) {
    StateLocation location(100);
    location.SpawnIndex = 4;
    try {
        // No engine is started here, so there is no player, and the error has to name the
        // interface that was needed.
        StateLocationUpdater::SetStartParameterByPlayerPosition(location);
        FAIL();
    } catch (const Host::EmptyReferenceException& failure) {
        EXPECT_TRUE(std::string(failure.what()).contains("IEntityPlayer")) << failure.what();
    }
    StateLocationUpdater::Reset(location);
    // Resetting clears where the player spawns, with -1 for no spawn point and the identity
    // rotation, but keeps the sequence.
    EXPECT_EQ(location.SpawnIndex, -1);
    EXPECT_EQ(location.SpawnRotation, glm::quat(1, 0, 0, 0));
    EXPECT_EQ(location.SequenceIndex, 100);
}

}  // namespace
}  // namespace Fennic::Velin
