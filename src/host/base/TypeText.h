// Names of C++ types as a reader writes them: "Fennic.Solvane.Pause.PauseData".
#pragma once

#include <string>
#include <typeinfo>

namespace Host {

/// Returns the class with its namespaces, joined by dots.
std::string FullTypeText(const std::type_info& type);

/// Returns the class without its namespaces.
std::string ShortTypeText(const std::type_info& type);

}  // namespace Host
