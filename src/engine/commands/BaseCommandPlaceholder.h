// The base of commands that keep a place in the command set, but have no behaviour. Using one fails with
// `NotImplementedException`:
//
//     class CommandDance final : public BaseCommandPlaceholder<BaseCommandEntity, PlaceholderFailure::Copy> {
//         HOST_TYPE(CommandDance, BaseCommandPlaceholder)
//     };
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// The first use of a placeholder that fails. Each value includes the ones above it.
enum class PlaceholderFailure {
    Play,     // a sequence that holds it loads, and fails when it gets there
    Copy,     // a sequence asset leaves it out with a warning; a component's own list, which is not copied, keeps it
    Version,  // it cannot be made a new command either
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

    // A sequence does not paste its copies, but it checks each one.
    void InternalOnAfterCheck() final { FailFrom(PlaceholderFailure::Copy); }

    void FailFrom(PlaceholderFailure use) const {
        if (Failure >= use) {
            Fail();
        }
    }

    [[noreturn]] void Fail() const { throw Host::NotImplementedException(this->ToString() + " is not implemented."); }
};

}  // namespace Fennic::Velin
