// Tags that say which things fit which sockets. A tag is an asset, and two tags are equal only if they are the same
// asset, whatever their names:
//
//     { "$type": "InteractionTagHolder", "m_tag": "Lighthouse/KeyTag" }         // beside the key's interactable
//     { "$type": "InteractionTagFilteredSocketInteractor", "m_tagLimited": true, "m_tagList": ["Lighthouse/KeyTag"] }
#pragma once

#include "foundation/core/IHolder.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Fennic::Solvane::Interaction {

class IInteractionTag {
public:
    virtual ~IInteractionTag() = default;
    virtual const std::string& TagName() const = 0;
};

using TagRef = Host::Ref<IInteractionTag>;

class DataInteractionTag final : public Host::Object, public IInteractionTag {
    HOST_TYPE(DataInteractionTag, Host::Object, HOST_FIELD(m_tagName))

public:
    const std::string& TagName() const override { return m_tagName; }

private:
    std::string m_tagName;
};

/// Compares and hashes tags, for containers that use them as keys.
struct InteractionTagEqualityComparer {
    bool operator()(const TagRef& one, const TagRef& other) const { return one ? one == other : !other; }
    std::size_t operator()(const TagRef& tag) const { return tag ? std::hash<std::string>()(tag->TagName()) : 0; }
};

class BaseInteractionTagHolder : public Host::Component, public Fennic::Module::Generic::IHolder<TagRef> {
    HOST_TYPE(BaseInteractionTagHolder, Host::Component, HOST_FIELD(m_tag))

public:
    TagRef Value() const override { return m_tag; }

private:
    Host::Ref<DataInteractionTag> m_tag;
};

/// Gives an interactable its tag. It has to be on the same scene object; on a child it is not found.
class InteractionTagHolder final : public BaseInteractionTagHolder {
    HOST_TYPE(InteractionTagHolder, BaseInteractionTagHolder)
};

/// Gives an interactor its tag. It has to be on the same scene object.
class InteractorInteractionTagHolder final : public BaseInteractionTagHolder {
    HOST_TYPE(InteractorInteractionTagHolder, BaseInteractionTagHolder)
};

}  // namespace Fennic::Solvane::Interaction
