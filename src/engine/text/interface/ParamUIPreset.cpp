/*
 * Logs only the first miss of each lookup object: `std::exchange` sets the flag and returns its
 * old value, so a later miss of another preset is silent too.
 */
#include "engine/text/interface/ParamUIPreset.h"

#include "host/base/Log.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic::Velin {

void PresetLookup::ReportOnce(VelinPreset::InterfaceType type) {
    if (!std::exchange(m_hasReported, true)) {
        Host::Log::Error(fmt::format("{} has no entry for the preset {}. The default record is used.", m_listName,
                                     Host::EnumText(type)));
    }
}

}  // namespace Fennic::Velin
