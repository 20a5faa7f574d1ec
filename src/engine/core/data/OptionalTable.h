// Loads a table that a story may leave out:
//
//     m_replay = co_await LoadOptionalTableAsync<DataReplay>(VelinAddress::GetAddressReplay());
#pragma once

#include "host/content/Assets.h"

#include <string>

namespace Fennic::Velin {

/// Returns a table without rows when the catalogue does not list the address, and fails when a listed one cannot be
/// read. The table stays loaded for as long as somebody refers to it.
template <class TData>
Host::Task<Host::Ref<TData>> LoadOptionalTableAsync(std::string address) {
    if (!co_await Host::Assets::KnowsAsync<TData>(address)) {
        co_return Host::Assets::Create<TData>(address);
    }
    const auto handle = Host::Assets::LoadAsync<TData>(address);
    const Host::Ref<TData> table = co_await handle.Async();
    handle.Release();
    co_return table;
}

}  // namespace Fennic::Velin
