/*
 * Finds the look of a status and the images of a subject type. A status without a look throws,
 * while an unknown type only gives an empty image.
 */
#include "engine/player/examine/DataExamineSkinSet.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

Host::Ref<Host::Sprite> ImageOf(SubjectImageType type, const std::array<Host::Ref<Host::Sprite>, 3>& images) {
    const auto index = static_cast<std::size_t>(type);
    // Values 0 to 2 pick an image. A negative value turns into a huge index, so this one check
    // covers both ends.
    return index < images.size() ? images[index] : nullptr;
}

}  // namespace

const DataExamineSkinSet::StatusSet& DataExamineSkinSet::Get(ExamineDefine::ObjectStatus status) const {
    // If a status is listed twice, the first entry is used.
    const auto found = std::ranges::find(ParamsStatusSet, status, &StatusSet::Status);
    if (found == ParamsStatusSet.end()) {
        throw Host::MissingKeyException(
            fmt::format("The examine skin '{}' has no look for the status {}.", ObjectName(), Host::EnumText(status)));
    }
    return *found;
}

DataExamineSkinSet::Image DataExamineSkinSet::GetTypeIcon(SubjectImageType imageType) const {
    return ImageOf(imageType, {m_type1Icon, m_type2Icon, m_type3Icon});
}

DataExamineSkinSet::Image DataExamineSkinSet::GetTypeLabel(SubjectImageType imageType) const {
    return ImageOf(imageType, {m_type1Label, m_type2Label, m_type3Label});
}

}  // namespace Fennic::Velin
