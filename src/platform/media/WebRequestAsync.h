// Downloads texts by HTTP:
//
//     const std::string news = co_await WebRequestAsync::GetAsync("https://example.org/news");
#pragma once

#include "host/base/Errors.h"
#include "host/services/Http.h"

namespace Fennic {

/// Thrown if the server could not be reached or returned an error. The message contains the error and the server's
/// answer.
class WebRequestErrorException : public Host::Exception {
public:
    WebRequestErrorException(Host::HttpRequest request, Host::HttpResponse response);

    const std::string& RawErrorMessage() const { return m_response.error; }
    bool HasResponse() const { return m_response.status != 0; }
    const std::string& Text() const { return m_response.body; }
    int StatusCode() const { return m_response.status; }
    const Host::HttpHeaders& ResponseHeaders() const { return m_response.headers; }
    const Host::HttpRequest& Request() const { return m_request; }

private:
    Host::HttpRequest m_request;
    Host::HttpResponse m_response;
};

namespace WebRequestAsync {

/// Downloads the text at `url`. `progress` is called with the part that has arrived, from 0 to 1. Progress and
/// completion are checked once per frame, at `timing`.
Host::Task<std::string> GetAsync(std::string url, std::function<void(float)> progress = {},
                                 Host::FramePoint timing = Host::FramePoint::Update, Host::CancellationToken ct = {});

}  // namespace WebRequestAsync
}  // namespace Fennic
