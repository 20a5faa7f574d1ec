// Loads assets and returns plain references to them, so that the caller has no handles to release.
#pragma once

#include "host/content/Assets.h"
#include "host/frame/Finally.h"

#include <optional>

namespace Fennic::Solvane::MemoryRoom {

/// Returns the handle's result once it is loaded, and releases the handle.
template <class Result>
Host::Task<Result> TakeAsync(Host::AssetHandle<Result> handle) {
    const Host::Finally release([&] { handle.Release(); });
    co_return co_await handle.Async();
}

/// Returns the assets that carry the label, or `nullopt` if the catalogue does not know the label.
template <class T>
Host::Task<std::optional<std::vector<Host::Ref<T>>>> LoadLabelledAsync(std::string label) {
    try {
        co_return co_await TakeAsync(Host::Assets::LoadByLabelAsync<T>(label));
    } catch (const Host::MissingAssetException&) {
        co_return std::nullopt;
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
