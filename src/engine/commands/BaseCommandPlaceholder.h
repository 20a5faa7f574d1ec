// The base of commands that keep a place in the command set, but have no behaviour. Using one fails with
// `NotImplementedException`:
//
//     class CommandDance final : public BaseCommandPlaceholder<BaseCommandEntity, PlaceholderFailure::Copy> {
//         HOST_TYPE(CommandDance, BaseCommandPlaceholder)
//     };
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Which uses of a placeholder fail. Each value includes the uses above it.
enum class PlaceholderFailure {
    Play,     // playing it: the sequence loads, and fails when it reaches the command
    Copy,     // copying it: a sequence asset drops it with a warning; a component's own list is not copied and keeps it
    Version,  // reading its version: not even a new command can be created
};

/// `TBase` is `BaseCommand` or the base of a family.
template <class TBase, PlaceholderFailure Failure>
class BaseCommandPlaceholder : public TBase {
    HOST_TYPE(BaseCommandPlaceholder, TBase)

public:
    int CommandVersion() const final {
        FailFrom(PlaceholderFailure::Version);
        return 0;
    }

    Host::Task<> PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) final { Fail(); }

private:
    void InternalPasteParameters(const BaseCommand& source) final {
        TBase::InternalPasteParameters(source);
        FailFrom(PlaceholderFailure::Copy);
    }

    // Sequences copy commands without `InternalPasteParameters`, but they check every copy.
    void InternalOnAfterCheck() final { FailFrom(PlaceholderFailure::Copy); }

    void FailFrom(PlaceholderFailure use) const {
        if (Failure >= use) {
            Fail();
        }
    }

    [[noreturn]] void Fail() const { throw Host::NotImplementedException(this->ToString() + " is not implemented."); }
};

}  // namespace Fennic::Velin
