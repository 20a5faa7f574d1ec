// The chapter that docs/authoring.md builds: whoever copies its files gets one that plays, and the content test has
// nothing to say but what the page announces.
#include "app/playthrough/Playthrough.h"
#include "content/Content.h"
#include "game/boot/ChangedStory.h"

#include <gtest/gtest.h>

#include <regex>

namespace ContentCheck {
namespace {

using Fennic::Solvane::Edit;

/// Returns the files of the page. A paragraph that begins with a file's name is followed by its text.
std::map<std::string, std::string> FilesOf(const std::string& page) {
    static const std::regex begin("\n`([\\w/]+\\.(json|txt))`[^\n]*\n\n```(json)?\n");
    std::map<std::string, std::string> files;
    for (std::sregex_iterator each(page.begin(), page.end(), begin), end; each != end; ++each) {
        const std::size_t text = each->position() + each->length();
        files[(*each)[1]] = page.substr(text, page.find("```", text) - text);
    }
    return files;
}

std::vector<Edit> ChapterOf(const std::string& page) {
    std::vector<Edit> edits;
    for (const auto& [name, text] : FilesOf(page)) {
        edits.push_back({"chapters/pier/" + name, "", text});
    }
    const std::size_t row = page.find("{ \"m_iD\"");  // the only part that goes into a shared file
    edits.push_back({"choices/day_2.json", "[", "[" + page.substr(row, page.find("```", row) - row) + ","});
    edits.push_back({"chapters/pier/catalogue.json", "[",
                     R"([{"address": "Velin/Scenes/EvtPier", "file": "scenes/EvtPier.json", "type": "Scene"},)"});
    return edits;
}

TEST(Guide, BuildsAChapterThatPlays) {
    const std::string page = Host::ReadText("docs/authoring.md");
    const auto edits = ChapterOf(page);
    const char* const left[] = {"\"ko\"", "Korean", "Nobody gets here",
                                "Nobody opens"};  // for the last two steps of the page
    ASSERT_EQ(edits.size(), 14u);
    {
        const Fennic::Solvane::EditedContent copy(edits);
        for (const std::string& fault : Content(copy.content.Folder()).Faults()) {
            const bool isAnnounced =
                std::ranges::any_of(left, [&](const char* const each) { return fault.contains(each); });
            EXPECT_TRUE(isAnnounced || !fault.contains("/pier/")) << fault;
        }
    }
    Fennic::Solvane::ChangedStory game(edits);
    const std::string script = FilesOf(page).at("playthrough.txt");
    Fennic::Solvane::Playthrough(game).Play(std::regex_replace(script, std::regex("hears:[^\n]*"), ""));
}

}  // namespace
}  // namespace ContentCheck
