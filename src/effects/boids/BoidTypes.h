/*
 * Declares the function that adds the boid types to a registry.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane::Boids {

void RegisterBoidTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane::Boids
