#pragma once

namespace Host {

class TypeRegistry;

/// Texts and panels.
void RegisterPanelTypes(TypeRegistry& types);

}  // namespace Host
