/*
 * Turns a failed result of the runtime into a `RuntimeException` that names the task and the
 * result, or gives the result's number if the list of names lacks it.
 */
#include "host/headset/openxr/OpenXr.h"

#include <fmt/format.h>
#include <openxr/openxr_reflection.h>

namespace Host::OpenXr {
namespace {

std::string NameOf(XrResult result) {
    switch (result) {
#define HOST_RESULT_CASE(name, value) \
    case name:                        \
        return #name;
        XR_LIST_ENUM_XrResult(HOST_RESULT_CASE)
#undef HOST_RESULT_CASE
    }
    return std::to_string(result);
}

}  // namespace

void Check(XrResult result, std::string_view task) {
    // Only negative results are failures, so positive ones such as `XR_EVENT_UNAVAILABLE` pass and
    // are left to the caller.
    if (XR_FAILED(result)) {
        throw RuntimeException(fmt::format("The OpenXR runtime could not {} ({}).", task, NameOf(result)));
    }
}

}  // namespace Host::OpenXr
