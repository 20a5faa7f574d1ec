// Runs the program with a copy of the shipped content, in which the test has changed something:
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

struct CopiedContent {
    explicit CopiedContent(const std::vector<Edit>& edits) {
        std::filesystem::copy(ShippedContent(), content.Folder(), std::filesystem::copy_options::recursive);
        for (const auto& [file, from, to] : edits) {
            const std::string path = content.Folder() + "/" + file;
            std::string text = std::filesystem::exists(path) ? Host::ReadText(path) : "";
            content.Write(file, text.replace(text.find(from), from.size(), to));
        }
    }

    const TestContent content{};
};

class ChangedStory : private CopiedContent, public Program {
public:
    explicit ChangedStory(const std::vector<Edit>& edits = {})
        : CopiedContent(edits),
          Program({.application = {.userFolder = content.Folder() + "/user", .contentFolder = content.Folder()},
                   .keepsAchievements = true,
                   .isExact = true}) {}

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
