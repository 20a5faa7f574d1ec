// Copies the commands of a sequence and brings the copies up to date. Made for a worker thread: it accesses nothing but
// these commands.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <string_view>

namespace Fennic::Velin {

struct CommandCopyJob {
    /// Throws a `CancelledException` when the token fires. A command that cannot be copied is left out and logged.
    void Run();

    // ---- In ----

    std::string SequenceName;
    const ListOfCommands& Commands;
    const ListOfCommands* Inserted = nullptr;      // may be null
    const std::vector<int>* InsertedAt = nullptr;  // the index of each in the growing list
    Host::CancellationToken Token;

    // ---- Out ----

    ListOfCommands Copies = {};

private:
    void Insert();
    std::shared_ptr<BaseCommand> Copy(const ListOfCommands& from, std::size_t position) const;
    void LogLeftOut(const ListOfCommands& from, std::size_t position, std::string_view reason) const;
};

}  // namespace Fennic::Velin
