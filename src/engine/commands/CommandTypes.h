// The scenario engine's own commands: the steps of which content builds its sequences. Content names a command by its
// class, as in `"$type": "CommandText"`, so nothing else needs to include these headers. The folders sort them by what
// they act on; flow/ has the conditions, loops, jumps and waits. Begin with text/CommandText.h, and with the base class
// in core/sequences/BaseCommand.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers every command below this folder, so that content can create it.
void RegisterCommandTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
