// Starts one task for each component of a list, all at the same time, and completes when all have ended:
//
//     co_await WhenAllOf(loaders, [&](auto& loader) { return loader.RequestLoadAssetAsync(token); });
//
// Destroyed components are skipped, including those that the task of an earlier component has just destroyed.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Fennic::Velin {

template <class T, class Start>
Host::Task<> WhenAllOf(const std::vector<Host::Ref<T>>& components, const Start& start) {
    std::vector<Host::AnyTask> tasks;
    for (const Host::Ref<T>& component : components) {
        if (component) {
            tasks.push_back(start(*component));
        }
    }
    return Host::WhenAll(std::move(tasks));
}

}  // namespace Fennic::Velin
