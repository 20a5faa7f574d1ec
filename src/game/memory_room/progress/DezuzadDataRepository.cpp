/*
 * Passes the configured label to the loader of labelled assets and returns its task unchanged; the
 * repository keeps no result itself.
 */
#include "game/memory_room/progress/DezuzadDataRepository.h"

#include "game/memory_room/progress/DataDezuzad.h"
#include "game/memory_room/progress/LoadAssets.h"

namespace Fennic::Solvane::MemoryRoom {

Host::Task<std::optional<DataDezuzads>> AddressableDezuzadDataRepository::ReadAllDezuzadDataAsync() const {
    return LoadLabelledAsync<DataDezuzad>(m_dezuzadDataLabelName);
}

}  // namespace Fennic::Solvane::MemoryRoom
