/*
 * Keeps the log entries in one list shared by the whole program, adding at the back and trimming
 * at the front.
 */
#include "sound/library/FnSoundLog.h"

#include "host/base/DateTime.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace FNSound {
namespace {

std::deque<FnSoundLog::Entry> logs;

}  // namespace

const std::deque<FnSoundLog::Entry>& FnSoundLog::Logs() {
    return logs;
}

void FnSoundLog::Log(const Host::Ref<Host::SceneObject>& object, std::string_view categoryName,
                     std::string_view message) {
    // The path is written out now, so the text still names the object after it has moved or been
    // destroyed.
    logs.emplace_back(object, fmt::format("{}\t{}\t{}\t{}", Host::DateTime::Now().ToText(),
                                          object ? GetFullPath(*object->Place()) : "null", categoryName, message));
}

void FnSoundLog::TrimLog() {
    if (logs.size() > MaxLogCount) {
        // Drops one entry per call: 803 entries need three calls to get back to 800.
        logs.pop_front();
    }
}

std::string FnSoundLog::GetFullPath(const Host::Transform& t) {
    const auto parent = t.Parent();
    return parent ? GetFullPath(*parent) + "/" + t.ObjectName() : t.ObjectName();
}

}  // namespace FNSound
