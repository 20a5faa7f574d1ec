/*
 * Both functions demangle the type's name and then edit it as text: one turns each "::" into a
 * dot, the other cuts off what stands before the class.
 */
#include "host/base/TypeText.h"

#include <cxxabi.h>
#include <cstdlib>
#include <memory>

namespace Host {
namespace {

std::string Demangle(const std::type_info& type) {
    int status = 0;
    // The demangled text is allocated with malloc, so it has to be released with free.
    const std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           &std::free);
    return status == 0 ? std::string(text.get()) : std::string(type.name());
}

}  // namespace

std::string FullTypeText(const std::type_info& type) {
    std::string text = Demangle(type);
    for (auto at = text.find("::"); at != std::string::npos; at = text.find("::", at)) {
        text.replace(at, 2, ".");
    }
    return text;
}

std::string ShortTypeText(const std::type_info& type) {
    const std::string text = Demangle(type);
    const auto arguments = text.find('<');  // namespaces inside template arguments are not the type's own
    // The search runs backwards from the first '<': "A::List<B::Item>" gives "List<B::Item>".
    // Without a '<' it begins at the end.
    const auto colons = text.rfind("::", arguments);
    return colons == std::string::npos ? text : text.substr(colons + 2);
}

}  // namespace Host
