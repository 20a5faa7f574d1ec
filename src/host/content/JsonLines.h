// Finds the line of a value in a file of the content, so that editors can jump from a message to it:
//
//     content/scenes/Room.json:12: $objects[0].$layer: There is no such layer.
//
// Each call reads the whole file again, so use it only for messages.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// A member of a record or an element of a list. Lines are counted from 1.
struct JsonLine {
    std::string path;  // "$objects[2].m_skins[0]"
    int line;
};

/// Returns all members and elements in their order. A member that is given twice is also listed twice. Ends early where
/// the text is no valid JSON.
std::vector<JsonLine> LinesOfJson(const std::string& text);

/// Returns "FILE:LINE: PATH", or "FILE:LINE" for an empty path. If the file has no such value, the line is that of the
/// record or list around it. Other files than JSON have no lines: "FILE: PATH".
///
/// A problem may begin with the rest of the path, as those of classes with a JSON form of their own do: "layers[0]:
/// states.Idle: …". It then also counts for the line.
std::string PlaceInJson(const std::string& file, const std::string& path, std::string_view problem = {});

}  // namespace Host
