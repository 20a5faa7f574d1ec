#include "debug/overlay/ErrorReport.h"

#include "debug/overlay/LogTexts.h"
#include "host/base/Log.h"
#include "host/content/Scenes.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/services/Application.h"
#include "host/services/Http.h"
#include "host/services/Json.h"
#include "host/services/Setting.h"

#include <fmt/format.h>

namespace Fennic::DebugUI {
namespace {

// ---- A message as the chat takes it ----

struct TextField {
    HOST_TYPE(TextField, void, HOST_FIELD(type), HOST_FIELD(text))
    std::string type;
    std::string text;
};

struct Block {
    HOST_TYPE(Block, void, HOST_FIELD(type), HOST_FIELD(text))
    std::string type;
    TextField text;
};

struct PostData {
    HOST_TYPE(PostData, void, HOST_FIELD(blocks))
    std::vector<Block> blocks;
};

Block Section(std::string text) {
    return {"section", {"mrkdwn", std::move(text)}};
}

PostData ReportOf(std::string_view text, std::string_view stackTrace, std::string_view typeName) {
    const std::string platform = Host::Application::PlatformName();
    const std::string& version = Host::Application::Facts().version;
    PostData report{{
        {"header", {"plain_text", fmt::format("{} ({}, {})", typeName, platform, version)}},
        Section(WithChatBold(text)),
        Section(fmt::format("*Application:* `{}` *Version:* `{}`", platform, version)),
        Section(fmt::format("*Scene:* `{}`", Host::Scenes::Active().Name())),
    }};
    if (!stackTrace.empty()) {
        report.blocks.push_back(Section(fmt::format("*Stack Trace:*\n```\n{}\n```", stackTrace)));
    }
    return report;
}

/// Whether the text is empty, or a colon and digits.
bool IsPortOrNothing(std::string_view text) {
    return text.empty() || (text.starts_with(':') && text.find_first_not_of("0123456789", 1) == text.npos);
}

}  // namespace

bool IsPrivateAddress(std::string_view address) {
    constexpr std::array ThisMachine{"http://localhost", "http://127.0.0.1", "http://[::1]"};
    return address.starts_with("https://") || std::ranges::any_of(ThisMachine, [address](std::string_view host) {
               const std::string_view upToPath = address.substr(0, address.find('/', host.size()));
               return upToPath.starts_with(host) && IsPortOrNothing(upToPath.substr(host.size()));
           });
}

Host::Task<> PostErrorReportAsync(std::string text, std::string stackTrace, std::string typeName) {
    const std::string address = Host::Setting("reports.address").value_or("");
    if (address.empty()) {
        co_return;
    }
    if (!IsPrivateAddress(address)) {
        Host::Log::Warning("No report is posted: \"reports.address\" must be https, or http to this machine.");
        co_return;
    }
    Host::Types().Add<PostData>();
    co_await Host::Http::SendAsync({.method = "POST",
                                    .address = address,
                                    .headers = {{"Content-Type", "application/json"}},
                                    .body = Host::Json::Write(ReportOf(text, stackTrace, typeName))});
}

}  // namespace Fennic::DebugUI
