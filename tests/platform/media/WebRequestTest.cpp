/*
 * Sends requests to a local server and checks that success gives the body, while failure throws
 * with whatever the server said.
 */
#include "platform/media/WebRequestAsync.h"

#include "TestServer.h"
#include "TestWorld.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(WebRequest, GivesTheTextOrSaysWhatWentWrong) {
    TestServer::AvoidProxies();
    TestWorld world;
    const auto get = [&](const std::string& address) {
        const auto request = WebRequestAsync::GetAsync(address);
        // Gives up after 2000 frames, at least two seconds with the sleeps, so a stuck request
        // cannot hang the loop.
        for (int frame = 0; frame < 2000 && !request.IsDone(); ++frame) {
            world.Run();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return request.Result();
    };
    TestServer server({"HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nnews",
                       "HTTP/1.1 404 Not Found\r\nX-Reason: gone\r\nContent-Length: 7\r\n\r\nnothing"});
    EXPECT_EQ(get(server.Address()), "news");
    try {
        get(server.Address());
        FAIL();
    } catch (const WebRequestErrorException& failure) {
        EXPECT_EQ(failure.StatusCode(), 404);
        EXPECT_EQ(failure.ResponseHeaders().at("X-Reason"), "gone");
        // The body "nothing" is appended to the raw message after a space.
        EXPECT_EQ(failure.Message(), failure.RawErrorMessage() + " nothing");
    }
    // Nothing is expected to listen on port 1, so there is no response and no body to append.
    try {
        get("http://127.0.0.1:1/");
        FAIL();
    } catch (const WebRequestErrorException& failure) {
        EXPECT_FALSE(failure.HasResponse());
        EXPECT_EQ(failure.Message(), failure.RawErrorMessage());
    }
}

}  // namespace
}  // namespace Fennic
