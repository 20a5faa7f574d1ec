// Sends requests to web servers:
//
//     const Host::HttpResponse answer = co_await Host::Http::SendAsync(
//         {.method = "POST", .address = address, .headers = {{"Content-Type", "application/json"}}, .body = text});
//
// A refusal by the server is an answer too, so check the status. The task fails only if it is cancelled.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"

#include <functional>
#include <map>
#include <string>

namespace Host {

/// Compares the names of headers without regard to capital letters.
struct HttpHeaderOrder {
    bool operator()(const std::string& one, const std::string& other) const;
};
using HttpHeaders = std::map<std::string, std::string, HttpHeaderOrder>;

struct HttpRequest {
    std::string method = "GET";
    std::string address = {};  // http or https
    HttpHeaders headers = {};
    std::string body = {};
};

struct HttpResponse {
    /// Whether the status is from 200 to 299.
    bool IsSuccess() const { return status / 100 == 2; }

    int status = 0;  // 0 if no answer came
    HttpHeaders headers;
    std::string body;
    std::string error;  // empty on success
};

namespace Http {

/// Sends a request. The answer is looked for once per frame, at `point`. There, `onProgress` is called with the share
/// of the body that has arrived, from 0 to 1.
Task<HttpResponse> SendAsync(HttpRequest request, FramePoint point = FramePoint::Update,
                             std::function<void(float)> onProgress = {}, CancellationToken token = {});

}  // namespace Http
}  // namespace Host
