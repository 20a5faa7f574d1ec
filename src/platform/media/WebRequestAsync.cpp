/*
 * Sends one HTTP request and returns the body of the response, or throws an exception that carries
 * both request and response.
 */
#include "platform/media/WebRequestAsync.h"

namespace Fennic {
namespace {

std::string MessageOf(const Host::HttpResponse& response) {
    // An error "Not Found" with the body "no page" gives "Not Found no page"; without a body the
    // error stands alone, with no trailing space.
    return response.body.empty() ? response.error : response.error + " " + response.body;
}

}  // namespace

WebRequestErrorException::WebRequestErrorException(Host::HttpRequest request, Host::HttpResponse response)
    : Exception(MessageOf(response)), m_request(std::move(request)), m_response(std::move(response)) {}

Host::Task<std::string> WebRequestAsync::GetAsync(std::string url, std::function<void(float)> progress,
                                                  Host::FramePoint timing, Host::CancellationToken ct) {
    const Host::HttpRequest request{.address = std::move(url)};
    const Host::HttpResponse response =
        co_await Host::Http::SendAsync(request, timing, std::move(progress), std::move(ct));
    if (!response.IsSuccess()) {
        throw WebRequestErrorException(request, response);
    }
    co_return response.body;
}

}  // namespace Fennic
