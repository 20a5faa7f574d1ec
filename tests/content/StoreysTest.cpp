/*
 * Reads the sources as text and fails for each #include that crosses a border between folders.
 * Both tests only choose the folders; the search is shared.
 */
#include "host/base/FindFiles.h"
#include "host/base/ReadText.h"

#include <gtest/gtest.h>

namespace ContentCheck {
namespace {

/// Fails for each source below `folder` that includes a header of one of the `forbidden` folders.
void ExpectNoIncludes(const std::string& folder, std::span<const std::string> forbidden) {
    for (const char* const pattern : {"*.h", "*.cpp"}) {
        for (const auto& file : Host::FindFiles("src/" + folder, pattern)) {
            const std::string text = Host::ReadText(file);
            for (const std::string& other : forbidden) {
                // The slash ends the folder's name, so that "engine" does not match a longer name
                // that begins with it.
                EXPECT_FALSE(text.contains("#include \"" + other + "/")) << file << " includes from " << other;
            }
        }
    }
}

TEST(Storeys, NoFileIncludesUpwards) {
    const std::string storeys[] = {"host",    "foundation", "platform", "sound", "engine",
                                   "effects", "game",       "debug",    "app"};
    // The order of the list is the rule: "sound" may not include "engine" or what follows, and
    // "app" has nothing forbidden.
    for (std::size_t i = 0; i < std::size(storeys); ++i) {
        ExpectNoIncludes(storeys[i], std::span(storeys).subspan(i + 1));
    }
}

TEST(Storeys, TheEnginesCoreKnowsItsNeighboursOnlyByContracts) {
    const std::string neighbours[] = {"engine/entities", "engine/scenes", "engine/player", "engine/text"};
    ExpectNoIncludes("engine/core", neighbours);
}

}  // namespace
}  // namespace ContentCheck
