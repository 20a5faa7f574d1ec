// Remembers what happened to sounds, for the developers' tools:
//
//     FnSoundLog::Log(door, "Play", "SE_hall_door");
//     FnSoundLog::TrimLog();                          // after each entry, to keep the bound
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

    /// The object that it is about may be empty.
    using Entry = std::pair<Host::Ref<Host::SceneObject>, std::string>;

    /// The oldest first.
    static const std::deque<Entry>& Logs();

    /// Writes time, path of the object, category and message, with tabs between them.
    static void Log(const Host::Ref<Host::SceneObject>& object, std::string_view categoryName,
                    std::string_view message);

    /// Drops the oldest entry when there are too many.
    static void TrimLog();

    /// "Room/Door/Handle"
    static std::string GetFullPath(const Host::Transform& t);
};

}  // namespace FNSound
