#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Platform {

/// Registers the platform's components and assets, so that content can use them.
void RegisterPlatformTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Platform
