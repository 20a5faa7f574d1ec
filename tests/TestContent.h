// A temporary content folder with the given files. It is deleted at the end of the test:
//
//     const TestContent content{{"project.json", R"({"scenes": ["Room"]})"},
//                               {"scenes/Room.json", R"({"$objects": [{"$name": "Lamp"}]})"}};
//     TestWorld world(content);
#pragma once

#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include <unistd.h>

/// Returns the content folder of the program, as the build has created it.
inline std::string ShippedContent() {
    return (std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content").string();
}

class TestContent {
public:
    using File = std::pair<std::string, std::string>;  // the file's name and its text

    TestContent(std::initializer_list<File> files)
        : m_folder(std::filesystem::temp_directory_path() / ("content-" + std::to_string(getpid()))) {
        // A test that was killed leaves its folder behind, and a later process may get the same id.
        [[maybe_unused]] static const auto leftOver = std::filesystem::remove_all(m_folder);
        for (const auto& [name, text] : files) {
            Write(name, text);
        }
    }
    TestContent(const TestContent&) = delete;
    TestContent& operator=(const TestContent&) = delete;
    ~TestContent() { std::filesystem::remove_all(m_folder); }

    void Write(const std::string& name, const std::string& text) const {
        const auto path = m_folder / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }

    /// Adds or replaces several files, and returns the folder.
    std::string FolderWith(const std::vector<File>& files) const {
        for (const auto& [name, text] : files) {
            Write(name, text);
        }
        return Folder();
    }

    std::string Folder() const { return m_folder.string(); }

private:
    std::filesystem::path m_folder;
};
