/*
 * Sends an HTTP request through libcurl's multi interface without holding up the frame loop.
 * `SendAsync` keeps a `Transfer` in its coroutine frame, steps it once per frame until nothing
 * runs any more, and then takes the response. `TakeResponse` has to come after the last step,
 * since libcurl posts the result only when the transfer has ended. A failed transfer is not thrown
 * but returned, as a response with status 0 and an error text.
 */
#include "host/services/Http.h"

#include "host/frame/Waits.h"

#include <curl/curl.h>
#include <strings.h>

namespace Host {
namespace {

constexpr const char* AllowedProtocols = "http,https";  // also where a server sends us on to
constexpr long MostRedirects = 10;
constexpr long LongestConnecting = 15;  // seconds
constexpr long LongestSilence = 30;     // seconds without any data, however long the whole transfer takes

// The cleaning function is a template argument, so the deleter has no state and the right function
// is fixed by the pointer's type.
template <auto Clean>
struct CleanWith {
    template <class T>
    void operator()(T* handle) const {
        Clean(handle);
    }
};

/// One request on its way. It never blocks: each step does what can be done at that moment.
class Transfer {
public:
    // The request is stored before the set-up because libcurl reads the body in place during the
    // transfer and makes no copy of it.
    explicit Transfer(HttpRequest request) : m_request(std::move(request)) {
        SetUp();
        SetUpRequest();
        curl_multi_add_handle(m_multi.get(), m_easy.get());
    }
    // Copying is ruled out because libcurl holds pointers to `m_error` and `m_body` inside this
    // object.
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    // libcurl wants the easy handle taken out of the multi handle before either is cleaned up,
    // which the members' destructors do right after this.
    ~Transfer() { curl_multi_remove_handle(m_multi.get(), m_easy.get()); }

    /// True once there is nothing left to do.
    bool Step() {
        int running = 0;
        curl_multi_perform(m_multi.get(), &running);
        // Also true after a failure, so the end of the steps says nothing about success.
        return running == 0;
    }

    /// From 0 to 1; 0 while nobody knows how much there will be.
    float Progress() const {
        curl_off_t received = 0;
        curl_off_t expected = 0;
        curl_easy_getinfo(m_easy.get(), CURLINFO_SIZE_DOWNLOAD_T, &received);
        curl_easy_getinfo(m_easy.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        // libcurl reports an unknown length as -1, which gives 0 here, as does an empty body. 250
        // of 1000 bytes give 0.25.
        return expected > 0 ? static_cast<float>(received) / static_cast<float>(expected) : 0.0f;
    }

    HttpResponse TakeResponse() {
        int remaining = 0;
        const CURLMsg* const end = curl_multi_info_read(m_multi.get(), &remaining);
        // Without a message no transfer was completed, for example because the handle could not be
        // set up; that is reported as a failure as well.
        const CURLcode result = end ? end->data.result : CURLE_FAILED_INIT;
        if (result != CURLE_OK) {
            // The error buffer holds the more precise text if libcurl wrote one; otherwise the
            // general text for the code is used.
            return {.status = 0, .headers = {}, .body = {}, .error = *m_error ? m_error : curl_easy_strerror(result)};
        }
        // Must be a `long`, since libcurl writes one through the pointer.
        long status = 0;
        curl_easy_getinfo(m_easy.get(), CURLINFO_RESPONSE_CODE, &status);
        HttpResponse response{.status = static_cast<int>(status), .headers = Headers(), .body = m_body, .error = {}};
        // A 404, for example, keeps its headers and body, and only gains the error text.
        if (!response.IsSuccess()) {
            response.error = fmt::format("The server answered with status {}.", status);
        }
        return response;
    }

private:
    // `curl_easy_setopt` is variadic and reads the value as the type that the option expects.
    // Whole numbers must therefore come as `long`, such as 1L, or as `curl_off_t` for the large
    // sizes.
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(m_easy.get(), option, value);
    }

    void SetUp() {
        Set(CURLOPT_PROTOCOLS_STR, AllowedProtocols);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, AllowedProtocols);
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, MostRedirects);
        Set(CURLOPT_CONNECTTIMEOUT, LongestConnecting);
        // Together with the next option: a transfer that stays below this speed for
        // `LongestSilence` seconds is ended.
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes per second
        Set(CURLOPT_LOW_SPEED_TIME, LongestSilence);
        // Keeps libcurl from using signals for its timeouts, which would disturb a program with
        // several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_ERRORBUFFER, m_error);
        Set(CURLOPT_WRITEDATA, &m_body);
        // The plus turns the lambda into a plain function pointer, as a closure cannot pass
        // through variadic arguments. Returning a different number of bytes than it was given
        // would make libcurl abort the transfer.
        Set(
            CURLOPT_WRITEFUNCTION, +[](const char* data, std::size_t size, std::size_t count, std::string* body) {
                body->append(data, size * count);
                return size * count;
            });
    }

    void SetUpRequest() {
        Set(CURLOPT_URL, m_request.address.c_str());
        // A POST without a body still takes this way and sends a length of 0.
        const bool hasBody = !m_request.body.empty() || m_request.method == "POST";
        if (hasBody) {
            // The explicit size lets the body contain zero bytes, at which libcurl would otherwise
            // stop.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(m_request.body.size()));
            Set(CURLOPT_POSTFIELDS, m_request.body.data());
        }
        if (m_request.method == "HEAD") {
            // Changing only the method's name would leave libcurl waiting for a body that a HEAD
            // answer does not have.
            Set(CURLOPT_NOBODY, 1L);
        } else if (m_request.method != (hasBody ? "POST" : "GET")) {  // as the library takes it by itself
            // PUT with a body and DELETE without one both get here; a plain GET or POST does not.
            Set(CURLOPT_CUSTOMREQUEST, m_request.method.c_str());
        }
        for (const auto& [name, value] : m_request.headers) {
            // The append returns the head of the list, mostly the same pointer as before.
            // Ownership is therefore released first, or `reset` would free the list that it is
            // about to hold.
            m_headers.reset(curl_slist_append(m_headers.release(), (name + ": " + value).c_str()));
        }
        Set(CURLOPT_HTTPHEADER, m_headers.get());
    }

    HttpHeaders Headers() const {
        // After redirects, only the headers of the final answer are wanted.
        constexpr int OfLastAnswer = -1;
        HttpHeaders headers;
        curl_header* header = nullptr;
        while ((header = curl_easy_nextheader(m_easy.get(), CURLH_HEADER, OfLastAnswer, header))) {
            // If a header comes more than once, its last value stays.
            headers[header->name] = header->value;
        }
        return headers;
    }

    HttpRequest m_request;
    std::string m_body;
    char m_error[CURL_ERROR_SIZE] = "";
    // Declared before `m_easy` and so destroyed after it: libcurl uses this list without copying
    // it.
    std::unique_ptr<curl_slist, CleanWith<curl_slist_free_all>> m_headers;
    std::unique_ptr<CURLM, CleanWith<curl_multi_cleanup>> m_multi{curl_multi_init()};
    std::unique_ptr<CURL, CleanWith<curl_easy_cleanup>> m_easy{curl_easy_init()};
};

}  // namespace

// Neither of "Content-Type" and "content-type" comes before the other, so the map treats them as
// the same key.
bool HttpHeaderOrder::operator()(const std::string& one, const std::string& other) const {
    return ::strcasecmp(one.c_str(), other.c_str()) < 0;
}

Task<HttpResponse> Http::SendAsync(HttpRequest request, FramePoint point, std::function<void(float)> onProgress,
                                   CancellationToken token) {
    // Lives in the coroutine's frame, so its destructor also ends the transfer if the task is
    // cancelled halfway.
    Transfer transfer(std::move(request));
    for (bool isDone = false; !isDone;) {
        co_await NextFrame(point, token);
        isDone = transfer.Step();
        if (onProgress) {
            onProgress(transfer.Progress());
        }
    }
    co_return transfer.TakeResponse();
}

}  // namespace Host
