// The base class of debug components that would play interactions by themselves, and a record of the objects that they
// would act on. Both only store values: the game has no such component. The time-scale controller below does nothing
// either.
#pragma once

#include "foundation/core/SingletonComponent.h"

#include <optional>
#include <typeindex>

namespace Fennic::Velin::VelinDebug {

struct VelinDebugInteractionParam {
    bool IsReady() const { return !Targets.empty() && TargetType; }

    /// Throws `NoElementsException` when there is no target.
    const Host::Ref<Host::Object>& First() const;

    /// Drops the targets that were destroyed.
    void ClearNull() { std::erase(Targets, nullptr); }

    /// Forgets everything but `Param`.
    void Reset() { *this = {.Param = Param}; }

    int SequenceID = 0;
    std::vector<Host::Ref<Host::Object>> Targets{};
    std::optional<std::type_index> TargetType{};
    bool Flag = false;
    int Param = 0;
};

class BaseVelinDebugInteractionPlayer : public Host::Component {
    HOST_TYPE(BaseVelinDebugInteractionPlayer, Host::Component)

public:
    const VelinDebugInteractionParam& Param() const { return m_param; }
    const std::optional<std::type_index>& TargetType() const { return m_param.TargetType; }

    /// Adds a target, and takes over the other three values. Does nothing without an object or a type, or for an object
    /// that is a target already.
    void RegisterInteractionObject(const Host::Ref<Host::Object>& object, std::optional<std::type_index> type,
                                   bool flag, int param);
    void UnRigister() { m_param.Reset(); }

protected:
    BaseVelinDebugInteractionPlayer() = default;

private:
    VelinDebugInteractionParam m_param;
};

}  // namespace Fennic::Velin::VelinDebug

namespace Fennic {

class VelinDebugTimeScaleController final : public SingletonComponent<VelinDebugTimeScaleController> {
    HOST_TYPE(VelinDebugTimeScaleController, SingletonComponent)
};

}  // namespace Fennic
