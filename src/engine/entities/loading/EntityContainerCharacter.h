// The containers of the characters and of the player's avatars. An index is a row of the character table. A preload
// destroys the entities that it does not list, except for permanent ones, which sleep until they are listed again.
#pragma once

#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/loading/BaseEntityContainer.h"

#include <algorithm>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// `Reference` is the field of a table row that names the template.
template <class TEntity, Host::AssetRef<Host::SceneObject> DataCharacters::Param::* Reference>
class BaseEntityContainerOfCharacterTable : public BaseEntityContainerAddress<TEntity> {
public:
    /// Disposes of the entities that are neither listed nor permanent, and loads the listed ones that have a template.
    /// Then wakes the listed entities and puts the others to sleep, unless a load has failed.
    Host::Task<> PreloadEntityAsync(PreloadKeys<int> loadList) override {
        m_newestLoadList = loadList;
        for (const auto& [index, entity] : this->Entries()) {
            if (entity && !entity->IsPernament() && std::ranges::count(*loadList, index) == 0) {
                this->RemoveEntityAt(index);
            }
        }
        std::vector<int> loadable;
        std::ranges::copy_if(*loadList, std::back_inserter(loadable), HasTemplate);
        co_await this->LoadMissingAsync(loadable);
        this->SetSleepingFromLoadList(*m_newestLoadList);  // a later preload may have overtaken this one
    }

    /// Loads the listed entities, and then makes them permanent. Fails if one of them is loaded or being loaded
    /// already.
    Host::Task<> PreloadPernamentAsync(std::vector<int> loadList) {
        std::vector<Host::Task<Host::Ref<BaseEntity>>> loads;
        for (const int index : loadList) {
            loads.push_back(this->LoadInstantiatedEntityAsync(index, {}));
        }
        co_await Host::WhenAll(loads);
        for (const auto& load : loads) {
            if (const auto entity = load.Result()) {
                entity->SetIsPernament(true);
            }
        }
    }

protected:
    /// Throws `MissingKeyException` for an index that is not in the table.
    std::string GetAddress(int index) const override { return (*Rows().At(index).*Reference).key; }

private:
    static const auto& Rows() { return *VelinManager::Database()->Characters->DictParams; }

    static bool HasTemplate(int index) {
        const auto row = Rows().Find(index);
        return row && !(*row.*Reference).IsEmpty();
    }

    PreloadKeys<int> m_newestLoadList;
};

class EntityContainerCharacter final
    : public BaseEntityContainerOfCharacterTable<EntityCharacter, &DataCharacters::Param::RefCharacter> {};

}  // namespace Fennic::Velin
