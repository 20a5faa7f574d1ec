#include "engine/entities/loading/EntityContainerSequenceProp.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "host/base/Errors.h"

#include <vector>

namespace Fennic::Velin {

Host::Task<> EntityContainerSequenceProp::PreloadEntityAsync(PreloadKeys<int> loadList) {
    // What is still on its way belongs to an earlier list, in which the same index may have named another prop.
    co_await WaitPendingLoadsAsync();
    RemoveEntityAll();

    const std::vector<std::string> names = VelinManager::Sequence()->CurrentListGlobalProps();
    std::vector<int> named = *loadList;
    std::erase_if(named, [&](int index) { return index < 0 || index >= std::ssize(names) || names[index].empty(); });
    co_await LoadMissingAsync(named);
}

std::string EntityContainerSequenceProp::GetAddress(int index) const {
    const std::vector<std::string> names = VelinManager::Sequence()->CurrentListGlobalProps();
    if (index < 0 || index >= std::ssize(names)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return VelinAddress::GetAddressProp(names[index]);
}

}  // namespace Fennic::Velin
