#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Platform {

/// All that content can use of the platform.
void RegisterPlatformTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Platform
