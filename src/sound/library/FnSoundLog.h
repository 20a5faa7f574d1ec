// A log of what happened to sounds, for the developers' tools:
//
//     FnSoundLog::Log(door, "Play", "SE_hall_door");
//     FnSoundLog::TrimLog();                          // after each entry, to limit the size
#pragma once

#include "host/objects/Ref.h"

#include <deque>
#include <string>
#include <string_view>
#include <utility>

namespace Host {
class SceneObject;
class Transform;
}  // namespace Host

namespace FNSound {

class FnSoundLog {
public:
    static constexpr std::size_t MaxLogCount = 800;

    /// The object that the entry is about, which may be empty, and the text.
    using Entry = std::pair<Host::Ref<Host::SceneObject>, std::string>;

    /// Returns all entries, the oldest first.
    static const std::deque<Entry>& Logs();

    /// Adds an entry: time, path of the object, category and message, separated by tabs.
    static void Log(const Host::Ref<Host::SceneObject>& object, std::string_view categoryName,
                    std::string_view message);

    /// Removes the oldest entry if there are more than `MaxLogCount`.
    static void TrimLog();

    /// Returns the object's path in the scene, such as "Room/Door/Handle".
    static std::string GetFullPath(const Host::Transform& t);
};

}  // namespace FNSound
