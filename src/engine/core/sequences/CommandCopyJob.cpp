/*
 * Builds a run's own list of commands by cloning and checking each one, then puts the inserted
 * commands among the copies. A command that is empty or fails is logged and left out, and the rest
 * go on. Cancellation ends the whole job.
 */
#include "engine/core/sequences/CommandCopyJob.h"

#include "host/base/Log.h"

#include <fmt/format.h>

namespace Fennic::Velin {

void CommandCopyJob::Run() {
    Copies.reserve(Commands.size());
    for (std::size_t i = 0; i < Commands.size(); ++i) {
        if (auto copy = Copy(Commands, i)) {
            Copies.push_back(std::move(copy));
        }
    }
    if (Inserted) {
        Insert();
    }
}

void CommandCopyJob::Insert() {
    std::size_t next = 0;
    for (std::size_t i = 0; i < Inserted->size(); ++i) {
        auto copy = Copy(*Inserted, i);
        if (!copy) {
            continue;  // its place is left to the next one
        }
        // Only successful copies use up a place: with places 2 and 5, if the first command fails,
        // the second goes to 2.
        const int place = next < InsertedAt->size() ? (*InsertedAt)[next++] : -1;
        // A place counts in `Copies` as it is now, after omissions and earlier insertions. One
        // equal to the size appends.
        if (place < 0 || place > std::ssize(Copies)) {
            LogLeftOut(*Inserted, i, "it has no place in the sequence");
            continue;
        }
        Copies.insert(Copies.begin() + place, std::move(copy));
    }
}

/// Returns nothing when the copy fails, and logs the reason.
std::shared_ptr<BaseCommand> CommandCopyJob::Copy(const ListOfCommands& from, std::size_t position) const {
    // Outside the `try`, so that cancellation is not logged as a failed copy.
    Token.ThrowIfCancelled();
    if (!from[position]) {
        LogLeftOut(from, position, "it is of an unknown kind");
        return nullptr;
    }
    try {
        auto copy = from[position]->CloneCommand();
        copy->CheckParameters();
        return copy;
    } catch (...) {
        LogLeftOut(from, position, Host::Describe(std::current_exception()));
        return nullptr;
    }
}

void CommandCopyJob::LogLeftOut(const ListOfCommands& from, std::size_t position, std::string_view reason) const {
    const BaseCommand* const command = from[position].get();
    Host::Log::Warning(fmt::format("{}: {}command {}{} is left out: {}", SequenceName,
                                   &from == Inserted ? "inserted " : "", position,
                                   command ? " " + command->ToString() : "", reason));
}

}  // namespace Fennic::Velin
