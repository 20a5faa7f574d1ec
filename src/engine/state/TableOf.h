// Access to the tables in the database of the running engine:
//
//     if (const auto switches = TableOf(&DataVelin::FileSwitches)) { ... }
#pragma once

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"

namespace Fennic::Velin {

/// Returns the table; empty until it is loaded.
template <class Table>
Host::Ref<Table> TableOf(Host::Ref<Table> DataVelin::* table) {
    const Host::Ref<DataVelin> database = VelinManager::HasInstance() ? VelinManager::Database() : nullptr;
    return database ? (*database).*table : nullptr;
}

}  // namespace Fennic::Velin
