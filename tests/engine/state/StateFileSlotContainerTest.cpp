/*
 * Puts save files of many kinds on disk and checks which status and figures StateFileSlotContainer
 * shows for each slot. The fixture builds records with Game, stores them with Write, and then
 * calls Wait, because a new container is not ready until work and frames have been run. Later
 * tests change slots after loading, drop a container while it loads, and take slot numbers from
 * paths.
 */
#include "engine/state/StateFileSlotContainer.h"

#include "engine/state/StateFile.h"
#include "host/base/Pack.h"
#include "host/frame/Worker.h"
#include "platform/PlayerRig.h"
#include "platform/SlowDisk.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace Fennic::Velin {
namespace {

class SlotsTest : public Platform::TestWithBothDisks {
protected:
    /// Gives the file's record, for changes.
    static std::shared_ptr<StateFile> Game(int sequenceIndex) {
        const auto file = std::make_shared<StateFile>();
        file->Storyline->SetSequenceIndex(sequenceIndex);
        file->TimeDurationPlayed = Host::Duration::OfSeconds(3600);
        file->CurrentChapter = 3;
        file->ThumbnailIndex = 4;
        return file;
    }

    // Takes raw bytes, so a test can also store what is no packed record. The temporary stream
    // closes the file at the end of its statement, before a container can look for it.
    void Write(const std::string& name, const Host::Bytes& bytes) const {
        const std::filesystem::path folder = m_rig.content.Folder() + "/user/Savedata";
        std::filesystem::create_directories(folder);
        std::ofstream(folder / name, std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
    }
    void Write(const std::string& name, const std::shared_ptr<StateFile>& file) const {
        Write(name, Host::PackWriter::ToBytes(file));
    }

    void Wait(const StateFileSlotContainer& slots) {
        // The limit of 100 rounds turns a load that never ends into a failure.
        for (int frame = 0; frame < 100 && !slots.IsReady(); ++frame) {
            Host::FinishWork();
            m_rig.world.Run();
        }
        ASSERT_TRUE(slots.IsReady());
    }

    Platform::PlayerRig m_rig{{.templates = R"("Desktop")"}};
};

INSTANTIATE_TEST_SUITE_P(Disk, SlotsTest, Platform::BothDisks, Platform::DiskName);

TEST_P(SlotsTest, ShowWhatTheFilesHold) {
    const auto homeless = Game(5);
    homeless->Storyline->CurrentLocation = nullptr;
    Write("File000.vln", Game(12));
    Write("File001 (1).vln", Game(-1));  // a copy made by hand counts as slot 11
    Write("File002.vln", Host::Bytes{0x9c, 0x01});
    Write("File003.vln", homeless);
    Write("File004.vln", std::shared_ptr<StateFile>());
    // None of these three may fill a slot: 15 is past the last one, Global has no digits, and slot
    // 5 must stay empty because its file ends in .txt.
    Write("File015.vln", Game(7));
    Write("Global.vln", Game(8));
    Write("File005.txt", Game(9));

    const StateFileSlotContainer slots;
    EXPECT_FALSE(slots.IsReady());
    Wait(slots);
    for (int index = 0; index < StateFileSlotContainer::MAX_FILE_SLOT; ++index) {
        const SlotInfo& info = slots.GetInfo(index);
        const bool isValid = index == 0 || index == 11;
        const bool isCorrupted = index == 2 || index == 3 || index == 4;
        EXPECT_EQ(info.SlotStatus, isValid       ? SlotStatusType::Valid
                                   : isCorrupted ? SlotStatusType::Corrupted
                                                 : SlotStatusType::Empty);
        // Slot 11 is valid although its sequence index is -1. Empty and corrupted slots show the
        // same defaults, so only the status tells them apart.
        EXPECT_EQ(info.CurrentSequenceIndex, index == 0 ? 12 : index == 11 ? -1 : 0);
        EXPECT_EQ(info.PlayTime.WholeSeconds(), isValid ? 3600 : 0);
        EXPECT_EQ(info.Chapter, isValid ? 3 : 1);
        EXPECT_EQ(info.ThumbnailIndex, isValid ? 4 : 0);
    }
    EXPECT_THROW(slots.GetInfo(15), Host::ArgumentOutOfRangeException);
}

TEST_P(SlotsTest, ShowAllFilesWhateverOneEntryIs) {
    Write("File000.vln", Game(12));
    const std::filesystem::path folder = m_rig.content.Folder() + "/user/Savedata";
    std::filesystem::create_symlink("File001.vln", folder / "File001.vln");  // a link to itself
    std::filesystem::create_symlink("nowhere", folder / "File002.vln");
    std::filesystem::create_directory(folder / "File003.vln");
    const StateFileSlotContainer slots;
    Wait(slots);
    // A link to itself counts as corrupted, a dangling link and a folder as empty, and none of
    // them keeps slot 0 from loading.
    for (const auto& [index, status] : {std::pair{0, SlotStatusType::Valid}, std::pair{1, SlotStatusType::Corrupted},
                                        std::pair{2, SlotStatusType::Empty}, std::pair{3, SlotStatusType::Empty}}) {
        EXPECT_EQ(slots.GetInfo(index).SlotStatus, status) << index;
    }
}

TEST_P(SlotsTest, FollowWhatIsSavedAndDeleted) {
    StateFileSlotContainer slots;
    Wait(slots);
    EXPECT_TRUE(slots.IsAllEmpty());

    slots.SetInfo(Game(12), 0);
    // A record with index -1, a slot out of range and a null record are all ignored without an
    // exception, so slot 0 keeps its 12.
    slots.SetInfo(Game(-1), 1);
    slots.SetInfo(Game(12), 15);
    slots.SetInfo(nullptr, 0);
    EXPECT_FALSE(slots.IsAllEmpty());
    EXPECT_EQ(slots.GetInfo(0).CurrentSequenceIndex, 12);
    EXPECT_EQ(slots.GetInfo(0).Chapter, 1);  // as it was read
    EXPECT_EQ(slots.GetInfo(1).SlotStatus, SlotStatusType::Empty);

    slots.DeleteInfo(0);
    EXPECT_TRUE(slots.IsAllEmpty());
    // Deleting sets the index to -1 but leaves the play time of 3600 in place, so the figures of a
    // deleted slot say nothing about whether it is in use.
    EXPECT_EQ(slots.GetInfo(0).CurrentSequenceIndex, -1);
    EXPECT_EQ(slots.GetInfo(0).PlayTime.WholeSeconds(), 3600);
}

TEST_P(SlotsTest, MayGoWhileTheyLoad) {
    Write("File000.vln", Game(12));
    // Nobody keeps the pointer, so the container is destroyed in this statement, before any frame
    // has run.
    std::make_unique<StateFileSlotContainer>();
    Wait(StateFileSlotContainer());  // reads after the first
    EXPECT_TRUE(m_rig.log.empty());
}

TEST(SaveFileIndex, IsWhatTheDigitsOfTheNameSay) {
    // Digits count only in the file name, so the 7 of the folder is left out, and all of them are
    // joined: 001 and 1 give 0011, which is 11. One more than the largest 32-bit int gives -1,
    // like a name without digits.
    const std::pair<const char*, int> cases[] = {
        {"", -1},
        {"/home/7/Savedata/File000.vln", 0},
        {"File014.vln", 14},
        {"File7.vln", 7},
        {"File001 (1).vln", 11},
        {"Global.vln", -1},
        {"File2147483648.vln", -1},
    };
    for (const auto& [path, index] : cases) {
        EXPECT_EQ(StateFileSlotContainer::GetSaveFileIndex(path), index) << path;
    }
}

}  // namespace
}  // namespace Fennic::Velin
