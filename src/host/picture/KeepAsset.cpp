/*
 * Keeps every asset it is given alive until the program exits.
 */
#include "host/picture/KeepAsset.h"

#include <vector>

namespace Host {

void KeepAsset(std::shared_ptr<Object> asset) {
    static std::vector<std::shared_ptr<Object>> kept;
    kept.push_back(std::move(asset));
}

}  // namespace Host
