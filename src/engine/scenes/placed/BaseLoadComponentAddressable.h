// A placeholder whose entity is a copy of a template from the catalogue. It holds the template until it is unloaded.
#pragma once

#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/ComponentReferences.h"
#include "engine/scenes/placed/HeldAsset.h"
#include "host/frame/Finally.h"

namespace Fennic::Velin {

template <class TComponent>
class BaseLoadComponentAddressable : public BaseLoadComponentOf<TComponent> {
    HOST_TYPE(BaseLoadComponentAddressable, BaseLoadComponentOf<TComponent>)

public:
    /// The template's handle. None unless it is loaded or loading.
    const auto& OperationHandle() const { return m_template.GetHandle(); }

    /// The template to load. An empty reference loads nothing, and is no error.
    virtual const ComponentReference<TComponent>& TargetReference() const = 0;

protected:
    bool InstantiateOnLoad() const final { return true; }

    /// Disposes of the copy, before its template is released.
    virtual Host::Task<> InternalBeforeUnloadAssetComponentIndividualAsync() = 0;

private:
    Host::Task<Host::Ref<TComponent>> InternalLoadAssetComponentAsync(Host::CancellationToken token) final {
        return TargetReference().IsEmpty() ? NothingAsync() : m_template.LoadAsync(TargetReference().key, token);
    }

    static Host::Task<Host::Ref<TComponent>> NothingAsync() { co_return nullptr; }

    Host::Task<> InternalBeforeUnloadAssetComponentAsync() final {
        const Host::Finally released([this] { m_template.Release(); });
        co_await InternalBeforeUnloadAssetComponentIndividualAsync();
    }

    HeldAsset<TComponent> m_template{*this};
};

}  // namespace Fennic::Velin
