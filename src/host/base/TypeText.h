// Names of C++ types as a reader writes them: "Fennic.Solvane.Pause.PauseData".
#pragma once

#include <string>
#include <typeinfo>

namespace Host {

/// Namespaces and class, joined by dots.
std::string FullTypeText(const std::type_info& type);

/// The class without its namespaces.
std::string ShortTypeText(const std::type_info& type);

}  // namespace Host
