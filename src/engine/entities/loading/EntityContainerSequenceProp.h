// The container of the global props: those that the storyline's current sequence lists by name, and that are made from
// the templates at "Velin/Props/NAME". An index is a place in that list.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/loading/BaseEntityContainer.h"

#include <string>

namespace Fennic::Velin {

class EntityContainerSequenceProp final : public BaseEntityContainerAddress<BaseEntityProp> {
public:
    /// Disposes of all props, and loads the listed ones afresh. Indices without a name are skipped.
    Host::Task<> PreloadEntityAsync(PreloadKeys<int> loadList) override;

protected:
    /// Throws `ArgumentOutOfRangeException` for an index outside the list.
    std::string GetAddress(int index) const override;
};

}  // namespace Fennic::Velin
