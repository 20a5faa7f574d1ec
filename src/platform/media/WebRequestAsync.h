// Texts from the web:
//
//     const std::string news = co_await WebRequestAsync::GetAsync("https://example.org/news");
#pragma once

#include "host/base/Errors.h"
#include "host/services/Http.h"

namespace Fennic {

/// The server could not be reached, or has refused. The message is the error, with what the server said to it.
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

/// `progress` hears how much has come, from 0 to 1. It is told, and the answer looked for, once a frame at `timing`.
Host::Task<std::string> GetAsync(std::string url, std::function<void(float)> progress = {},
                                 Host::FramePoint timing = Host::FramePoint::Update, Host::CancellationToken ct = {});

}  // namespace WebRequestAsync
}  // namespace Fennic
