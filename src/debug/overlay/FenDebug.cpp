#include "debug/overlay/FenDebug.h"

#include "host/base/Errors.h"
#include "host/base/FailureKind.h"

#include <fmt/format.h>

namespace Fennic {

void FenDebug::Write(Host::LogType type, std::optional<std::string_view> tag, Message message, Context context,
                     const Place& place) {
    const auto log = type == Host::LogType::Error     ? Host::Log::Error
                     : type == Host::LogType::Warning ? Host::Log::Warning
                                                      : Host::Log::Info;
    const std::string mark = tag ? fmt::format("Fen: {}", *tag) : "Fen";
    log(fmt::format("<b>[{}]</b> {}", mark, message.Filled("")), context, place);
}

void FenDebug::LogExceptionUnlessCancel(const std::exception_ptr& failure, Context context, const Place& place) {
    if (!Host::IsFailure<Host::CancelledException>(failure)) {
        LogException(failure, context, place);
    }
}

}  // namespace Fennic
