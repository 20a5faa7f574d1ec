// The container of the global props. The storyline's current sequence lists them by name, and an index is a place in
// that list. Their templates are at "Velin/Props/NAME".
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/loading/BaseEntityContainer.h"

#include <string>

namespace Fennic::Velin {

class EntityContainerSequenceProp final : public BaseEntityContainerAddress<BaseEntityProp> {
public:
    /// Disposes of all props, and loads the listed ones anew. Skips indices without a name.
    Host::Task<> PreloadEntityAsync(PreloadKeys<int> loadList) override;

protected:
    /// Throws `ArgumentOutOfRangeException` for an index outside the list.
    std::string GetAddress(int index) const override;
};

}  // namespace Fennic::Velin
