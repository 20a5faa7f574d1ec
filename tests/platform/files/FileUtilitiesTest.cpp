/*
 * Checks how files are written, read, deleted and found, with weight on what remains when a write
 * fails or another process interferes. The asynchronous functions return tasks, whose results the
 * fixture reads after the worker has finished and a frame has run; the Internal functions return
 * their result directly. In the tests with failing or competing writers, the file has to be either
 * the old or the new one, whole.
 */
#include "platform/files/FileUtilities.h"

#include "TestWorld.h"
#include "host/frame/Finally.h"
#include "host/frame/Worker.h"
#include "platform/files/DirectoryUtilities.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <functional>
#include <random>

namespace Fennic::FileUtilities {
namespace {

class Files : public testing::Test {
protected:
    template <class Result>
    std::string Text(const Host::Task<Result>& task) {
        Host::FinishWork();
        m_world.Run();
        return task.Result().ToString();
    }

    const TestContent m_content{{"Savedata/Old.vln", "old"},
                                {"Savedata/File001.vln", ""},
                                {"Savedata/File000.vln.bak", ""},
                                {"Savedata/Deep/File002.vln", ""}};
    // Built from m_content, which therefore has to be declared before it.
    const std::string m_folder = m_content.Folder() + "/Savedata";

private:
    TestWorld m_world;
};

TEST_F(Files, AreWrittenReadAndDeletedInOrder) {
    // The folder New does not exist yet; the write creates it.
    const auto write = WriteFileAsync(m_folder + "/New", "A.vln", {1, 2, 3});
    const auto read = ReadFileAsync(m_folder + "/New", "A.vln");
    const auto removeAll = DeleteAllFilesAsync(m_folder);
    const auto readAgain = ReadFileAsync(m_folder, "Old.vln");
    const auto removeNothing = DeleteAllFilesAsync(m_folder);
    EXPECT_EQ(Text(write), "Result Write[Success]");
    EXPECT_EQ(Text(read), "ResultRead[Success, 3 byte(s) readed]");
    EXPECT_EQ(read.Result().Data(), (Host::Bytes{1, 2, 3}));
    EXPECT_EQ(Text(removeAll), "Result Delete[Success]");
    // The deletion took the folder along, so the exception is about a missing folder; it still
    // counts as a missing file. Deleting the folder again is a success.
    EXPECT_EQ(Text(readAgain), "ResultRead[Failed, MissingFolderException]");
    EXPECT_TRUE(readAgain.Result().IsFailureFileMissing());
    EXPECT_EQ(Text(removeNothing), "Result Delete[Success]");
}

TEST_F(Files, SurviveAWriteThatFails) {
    // Writing beyond the size limit would end the process with this signal; when it is ignored,
    // the write fails with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    const auto files = DirectoryUtilities::GetFiles(m_folder, {""});
    // Only the soft limit is set to 1000 bytes, half of what is written below. The hard limit
    // stays open, so that the soft one can be raised again.
    const rlimit limit{.rlim_cur = 1000, .rlim_max = RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &limit);
    // The limit holds for the whole process, so it is lifted however the test ends; later tests
    // would run into it otherwise.
    const Host::Finally lifted([none = rlimit{RLIM_INFINITY, RLIM_INFINITY}] { setrlimit(RLIMIT_FSIZE, &none); });
    const auto write = WriteFileAsync(m_folder, "Old.vln", Host::Bytes(2000));
    EXPECT_EQ(Text(write), "Result Write[Failed, FileException]");
    const auto read = ReadFileAsync(m_folder, "Old.vln");
    EXPECT_EQ(Text(read), "ResultRead[Success, 3 byte(s) readed]");
    // The same files as before the write: the failure left no partial file behind.
    EXPECT_EQ(DirectoryUtilities::GetFiles(m_folder, {""}), files);
}

/// A second program, which writes one version after the other until it is killed.
class Writer {
public:
    // The child gets 0 from fork and stays in the loop; the parent gets the child's id, skips the
    // loop and goes on with the test.
    explicit Writer(const std::function<void(int version)>& write) : m_process(fork()) {
        for (int version = 0; m_process == 0; ++version) {
            write(version);
        }
    }
    // A copy would kill and wait for the same process a second time.
    Writer(const Writer&) = delete;
    Writer& operator=(const Writer&) = delete;
    ~Writer() {
        ::kill(m_process, SIGKILL);
        // Reaps the child and makes sure that it is gone before the test reads the file again.
        waitpid(m_process, nullptr, 0);
    }

private:
    pid_t m_process;
};

TEST_F(Files, DoNotWaitForeverForAnotherProgram) {
    // A lock taken with flock belongs to this opening of the folder, so it conflicts with a second
    // opening even within the same process. It can thus play the part of another program.
    const int folder = open(m_folder.c_str(), O_RDONLY | O_CLOEXEC);
    ASSERT_EQ(flock(folder, LOCK_EX), 0);
    EXPECT_EQ(InternalWriteFile(m_folder, "Old.vln", {1}).ToString(), "Result Write[Failed, FileException]");
    close(folder);
}

TEST_F(Files, AreTheOldOrTheNewOneWhoeverWritesAndIsKilled) {
    // The versions differ in length as well as in content, so a file that is cut off or mixed
    // equals neither.
    const std::array versions{Host::Bytes(1'000'000, 1), Host::Bytes(1'500'000, 2)};
    const auto write = [&](int version) { return InternalWriteFile(m_folder, "Old.vln", versions[version % 2]); };
    const auto expectWholeFile = [&] {
        const Host::Bytes left = InternalReadFile(m_folder, "Old.vln").Data();
        EXPECT_TRUE(left == versions[0] || left == versions[1]) << left.size() << " bytes";
    };
    ASSERT_TRUE(write(0).IsSuccess());
    // A fixed seed gives the same series of pauses in each run. They last less than 5 milliseconds
    // and vary the moment at which the two writers meet.
    std::mt19937 random(1);
    for (int kill = 0; kill < 50; ++kill) {
        {
            const Writer other(write);
            usleep(random() % 5000);
            EXPECT_EQ(write(kill).ToString(), "Result Write[Success]");
            expectWholeFile();
        }
        // The other writer has been killed at the end of the block, perhaps in the middle of a
        // write.
        expectWholeFile();
    }
}

TEST_F(Files, BehindALinkStayWhenTheLinkIsDeleted) {
    const std::string link = m_content.Folder() + "/Link";
    std::filesystem::create_directory_symlink(m_folder, link);
    // Deleting through the link removes the link alone; the folder behind it keeps its files.
    EXPECT_EQ(Text(DeleteAllFilesAsync(link)), "Result Delete[Success]");
    EXPECT_FALSE(DirectoryUtilities::IsDirectoryExists(link));
    EXPECT_TRUE(IsFileExists(m_folder + "/Old.vln"));
}

TEST_F(Files, AreFoundByNameAndExtension) {
    const auto names = [](const std::vector<std::string>& paths) {
        std::string text;
        for (const auto& path : paths) {
            text += ConvertPathToFileName(path) + " ";
        }
        return text;
    };
    using DirectoryUtilities::GetFiles;
    // The pattern has to fit the whole name, so File000.vln.bak is left out, and Deep is not
    // searched.
    EXPECT_EQ(names(DirectoryUtilities::GetFilesWithPatternOnlyTop(m_folder, "*.vln")), "File001.vln Old.vln ");
    EXPECT_EQ(names(DirectoryUtilities::GetFilesWithPatternOnlyTop(m_folder, "File?0?.vln")), "File001.vln ");
    // These are endings of the name, not just extensions: 1.vln fits File001.vln but not Old.vln.
    EXPECT_EQ(names(GetFiles(m_folder, {".bak", "1.vln"})), "File000.vln.bak File001.vln ");
    EXPECT_EQ(names(GetFiles(m_folder, DirectoryUtilities::SearchOption::AllDirectories, {"2.vln"})), "File002.vln ");
}

}  // namespace
}  // namespace Fennic::FileUtilities
