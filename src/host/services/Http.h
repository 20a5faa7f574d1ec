// Requests to web servers:
//
//     const Host::HttpResponse answer = co_await Host::Http::SendAsync(
//         {.method = "POST", .address = address, .headers = {{"Content-Type", "application/json"}}, .body = text});
//
// A server that refuses has answered: look at the status. Only cancelling makes the task fail.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"

#include <functional>
#include <map>
#include <string>

namespace Host {

/// Their names are the same in capitals and small letters.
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
    /// From 200 to 299.
    bool IsSuccess() const { return status / 100 == 2; }

    int status = 0;  // 0 without an answer
    HttpHeaders headers;
    std::string body;
    std::string error;  // empty on success
};

namespace Http {

/// Looks for the answer once per frame, at `point`. `onProgress` hears there how much of the body has come, from 0
/// to 1.
Task<HttpResponse> SendAsync(HttpRequest request, FramePoint point = FramePoint::Update,
                             std::function<void(float)> onProgress = {}, CancellationToken token = {});

}  // namespace Http
}  // namespace Host
