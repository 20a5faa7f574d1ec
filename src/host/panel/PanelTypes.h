#pragma once

namespace Host {

class TypeRegistry;

/// Registers the components and assets of texts and panels, so that content can name them.
void RegisterPanelTypes(TypeRegistry& types);

}  // namespace Host
