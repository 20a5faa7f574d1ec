// Copies the commands of a sequence and brings the copies up to date. Made for a worker: it touches nothing but them.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <string_view>

namespace Fennic::Velin {

struct CommandCopyJob {
    /// Stops with a `CancelledException`. A command that fails is left out, and the log tells of it.
    void Run();

    // ---- In ----

    std::string SequenceName;
    const ListOfCommands& Commands;
    const ListOfCommands* Inserted = nullptr;      // may be null
    const std::vector<int>* InsertedAt = nullptr;  // the place of each in the growing list
    Host::CancellationToken Token;

    // ---- Out ----

    ListOfCommands Copies = {};

private:
    void Insert();
    std::shared_ptr<BaseCommand> Copy(const ListOfCommands& from, std::size_t position) const;
    void LogLeftOut(const ListOfCommands& from, std::size_t position, std::string_view reason) const;
};

}  // namespace Fennic::Velin
