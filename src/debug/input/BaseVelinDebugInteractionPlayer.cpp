/*
 * Collects the targets of debug interactions in one record, whose type, flag and number are shared
 * by the whole list.
 */
#include "debug/input/BaseVelinDebugInteractionPlayer.h"

#include "host/base/Errors.h"

namespace Fennic::Velin::VelinDebug {

const Host::Ref<Host::Object>& VelinDebugInteractionParam::First() const {
    if (Targets.empty()) {
        throw Host::NoElementsException();
    }
    return Targets.front();
}

void BaseVelinDebugInteractionPlayer::RegisterInteractionObject(const Host::Ref<Host::Object>& object,
                                                                std::optional<std::type_index> type, bool flag,
                                                                int param) {
    // The values of the latest new target win: A with 1, then B with 2, leaves 2, and A again with
    // 3 changes nothing.
    if (object && type && std::ranges::count(m_param.Targets, object) == 0) {
        m_param.Targets.push_back(object);
        m_param.TargetType = type;
        m_param.Flag = flag;
        m_param.Param = param;
    }
}

}  // namespace Fennic::Velin::VelinDebug
