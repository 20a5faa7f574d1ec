#pragma once

#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataSubject.h"

namespace Fennic::Solvane::ProbeLog {

/// Returns the first row of the table that matches. Null if there is none, or if the table is not loaded.
template <class Table>
typename Table::Row FindRow(const Host::Ref<Table>& table, auto matches) {
    if (!table) {
        return nullptr;
    }
    const auto found = std::ranges::find_if(table->Data, [&](const auto& row) { return matches(*row); });
    return found == table->Data.end() ? nullptr : *found;
}

/// Returns the diagram with this id, or null.
Velin::DataDiagram::Row FindDiagram(std::string_view id);

/// Gives the player a subject with all that it hangs on: its ancestors and its diagram. Returns whether the diagram
/// exists.
bool ObtainSubject(const Velin::DataSubjectRow& subject);

}  // namespace Fennic::Solvane::ProbeLog
