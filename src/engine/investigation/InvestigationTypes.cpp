/*
 * Registers the six tables of the investigation in a single call. A new table has to join this
 * list before content can use it.
 */
#include "engine/investigation/InvestigationTypes.h"

#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataReplay.h"
#include "engine/investigation/DataSubject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterInvestigationTypes(Host::TypeRegistry& types) {
    types.Add<DataDiagram, DataSubject, DataSubjectInfo, DataFactCombination, DataFact, DataReplay>();
}

}  // namespace Fennic::Velin
