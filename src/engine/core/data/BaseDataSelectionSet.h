// Base classes for the sets of choices that the player is offered.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <vector>

namespace Fennic::Velin {

/// The choices that are offered together.
class BaseParamSelectionSet {
    // In content the field has the method's name.
    HOST_TYPE(BaseParamSelectionSet, void, hostType.template Field<&HostSelf::m_hasNoValidAnswer>("HasNoValidAnswer"))

public:
    virtual ~BaseParamSelectionSet() = default;

    virtual int ID() const = 0;
    virtual std::vector<int> CreteTextIDList() const;
    virtual bool HasNoValidAnswer() const { return m_hasNoValidAnswer; }

    /// Whether the only choice is to end.
    virtual bool IsOnlyEndSelection() const { return false; }

protected:
    bool m_hasNoValidAnswer = false;
};

class BaseDataSelectionSet : public Host::Object {
    HOST_TYPE(BaseDataSelectionSet, Host::Object)

public:
    virtual std::vector<std::shared_ptr<BaseParamSelectionSet>> Params() const;
};

}  // namespace Fennic::Velin
