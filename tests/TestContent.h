// A content folder that lasts as long as the test, from texts:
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

/// The content that comes with the program, as the build has put it together.
inline std::string ShippedContent() {
    return (std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content").string();
}

class TestContent {
public:
    using File = std::pair<std::string, std::string>;  // its name and its text

    TestContent(std::initializer_list<File> files)
        : m_folder(std::filesystem::temp_directory_path() / ("content-" + std::to_string(getpid()))) {
        // A test that was killed has left its folder, and its process id comes round again.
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
