/*
 * Throws the error of `HostPart::Running` outside the template, so that its header needs no
 * exception classes.
 */
#include "host/base/HostPart.h"

#include "host/base/Errors.h"
#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Host {

void ThrowNotRunning(const std::type_info& part) {
    throw InvalidOperationException(fmt::format("No host is running: there is no {}.", ShortTypeText(part)));
}

}  // namespace Host
