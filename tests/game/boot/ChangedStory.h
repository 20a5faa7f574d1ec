// Runs the program with the shipped content, in which the test has changed something:
//
//     ChangedStory game({{"scenes/Boot.json", R"("PreTitle")", R"("Nowhere")"}});
//     game.Open({});
//     game.RunUntil([] { return !Host::Application::IsRunning(); });
//
// Errors in the log are collected in `errors`. They do not fail the test by themselves.
#pragma once

#include "TestContent.h"
#include "app/program/Program.h"
#include "host/base/LogMessage.h"
#include "host/base/ReadText.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane {

/// Replaces the first occurrence of `from` in a file of the content by `to`.
struct Edit {
    std::string file, from, to;
};

/// The shipped content with edits. What they leave as it is are links into the shipped folder, so nothing but `Write`
/// may change a file.
struct EditedContent {
    explicit EditedContent(const std::vector<Edit>& edits) {
        LinkAll(ShippedContent(), content.Folder());
        for (const auto& [file, from, to] : edits) {
            const std::string path = content.Folder() + "/" + file;
            std::string text = std::filesystem::exists(path) ? Host::ReadText(path) : "";
            Write(file, text.replace(text.find(from), from.size(), to));
        }
    }

    /// Adds or replaces a file.
    void Write(const std::string& file, const std::string& text) const {
        std::filesystem::path folder = content.Folder();
        for (const std::filesystem::path& name : std::filesystem::path(file).parent_path()) {
            folder /= name;
            if (std::filesystem::is_symlink(folder)) {
                const std::filesystem::path shipped = std::filesystem::canonical(folder);
                std::filesystem::remove(folder);
                LinkAll(shipped, folder);
            }
        }
        std::filesystem::remove(content.Folder() + "/" + file);
        content.Write(file, text);
    }

    const TestContent content{};

private:
    static void LinkAll(const std::filesystem::path& from, const std::filesystem::path& folder) {
        std::filesystem::create_directories(folder);
        for (const auto& entry : std::filesystem::directory_iterator(from)) {
            std::filesystem::create_symlink(std::filesystem::canonical(entry), folder / entry.path().filename());
        }
    }
};

class ChangedStory : private EditedContent, public Program {
public:
    explicit ChangedStory(const std::vector<Edit>& edits = {})
        : EditedContent(edits),
          Program({.application = {.userFolder = content.Folder() + "/user", .contentFolder = content.Folder()},
                   .keepsAchievements = true,
                   .isExact = true}) {}

    using EditedContent::Write;

    /// Runs frames until `isDone` returns true. Fails the test if that takes more than ten seconds.
    void RunUntil(const std::function<bool()>& isDone) {
        for (int frame = 0; !isDone(); ++frame) {
            ASSERT_LT(frame, 600) << errors;
            RunFrame();
        }
    }

    std::string errors;

private:
    Host::Subscription m_logging = Host::Log::MessagesAsObservable().Subscribe([this](const Host::LogMessage& entry) {
        if (entry.type != Host::LogType::Log && entry.type != Host::LogType::Warning) {
            errors += entry.text + "\n";
        }
    });
};

}  // namespace Fennic::Solvane
