/*
 * Sends requests to a small local server and checks what comes back as a response and what as an
 * exception. A request is a task that moves on only while the frame loop runs, so the fixture
 * turns the loop until the task is done and then takes its result. Answers from the server, even
 * refusals, and failures to reach one both arrive as a response; cancelling alone makes the result
 * throw here.
 */
#include "host/services/Http.h"

#include "TestServer.h"
#include "host/base/Errors.h"
#include "host/frame/FrameLoop.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest() { TestServer::AvoidProxies(); }

    // Gives up after 2000 frames, at least two seconds with the pause in each, so a request that
    // hangs fails the test instead of blocking it. The pause leaves real time for the network. A
    // failed assertion leaves only this helper, not the test that called it.
    void RunUntilDone(const AnyTask& task) {
        for (int frame = 0; frame < 2000 && !task.IsDone(); ++frame) {
            m_loop.Run(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(task.IsDone());
    }
    HttpResponse Send(HttpRequest request) {
        const Task<HttpResponse> task = Http::SendAsync(std::move(request));
        RunUntilDone(task);
        return task.Result();
    }

    FrameLoop m_loop;
};

// A 404 carries its status, body and headers like a success, but its error text is filled as well.
// The header sent as X-Reason is found under its lower-case name.
TEST_F(HttpTest, ARefusalIsAnAnswer) {
    TestServer server({"HTTP/1.1 404 Not Found\r\nX-Reason: gone\r\nContent-Length: 7\r\n\r\nnothing"});
    float progress = 0;
    const auto task =
        Http::SendAsync({.address = server.Address()}, FramePoint::Late, [&](float reached) { progress = reached; });
    RunUntilDone(task);
    const HttpResponse answer = task.Result();
    EXPECT_EQ(answer.status, 404);
    EXPECT_EQ(answer.body, "nothing");
    EXPECT_EQ(answer.headers.at("x-reason"), "gone");
    EXPECT_FALSE(answer.error.empty());
    EXPECT_EQ(progress, 1);
}

TEST_F(HttpTest, PostsABody) {
    TestServer server({"HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok"});
    const HttpResponse answer = Send({.method = "POST",
                                      .address = server.Address(),
                                      .headers = {{"Content-Type", "application/json"}},
                                      .body = "{\"a\":1}"});
    EXPECT_TRUE(answer.IsSuccess() && answer.error.empty());
    EXPECT_EQ(answer.body, "ok");
    EXPECT_TRUE(server.asked.starts_with("POST /a HTTP/1.1\r\n"));
    EXPECT_NE(server.asked.find("Content-Type: application/json\r\n"), std::string::npos);
    // The body must follow the blank line directly and be the last thing sent.
    EXPECT_TRUE(server.asked.ends_with("\r\n\r\n{\"a\":1}"));
}

// A body must not turn a GET into a POST. The blank after the path in the check makes sure that
// nothing was added to the path.
TEST_F(HttpTest, KeepsTheMethodWhateverTheBody) {
    for (const std::string method : {"GET", "PUT", "DELETE"}) {
        TestServer server({"HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"});
        Send({.method = method, .address = server.Address(), .body = "{}"});
        EXPECT_TRUE(server.asked.starts_with(method + " /a ")) << server.asked;
    }
}

// The server's own address redirects to a file, the second names a file directly and the third is
// empty. Each ends as status 0 with an error and no body, so not even the 302 shows through.
TEST_F(HttpTest, ReadsNoFiles) {
    TestServer server({"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"});
    for (const std::string& address : {server.Address(), std::string("file:///etc/passwd"), std::string()}) {
        const HttpResponse answer = Send({.address = address});
        EXPECT_EQ(answer.status, 0) << address;
        EXPECT_TRUE(answer.body.empty()) << address;
        EXPECT_FALSE(answer.error.empty()) << address;
    }
}

TEST_F(HttpTest, NobodyThereIsStatusZero) {
    std::string address;
    {
        // The temporary server is gone at the end of this statement, which leaves an address where
        // nobody answers.
        address = TestServer({}).Address();
    }
    const HttpResponse answer = Send({.address = address});
    EXPECT_EQ(answer.status, 0);
    EXPECT_FALSE(answer.error.empty());
}

TEST_F(HttpTest, CanBeCancelled) {
    TestServer server({});  // it takes connections, and never answers
    CancellationSource source;
    const auto task = Http::SendAsync({.address = server.Address()}, FramePoint::Update, {}, source.Token());
    m_loop.Run(0.01);
    EXPECT_FALSE(task.IsDone());
    // The task is looked at after one more frame, since the cancellation is given that frame to
    // reach it.
    source.Cancel();
    m_loop.Run(0.01);
    ASSERT_TRUE(task.IsDone());
    EXPECT_THROW(task.Result(), CancelledException);
}

}  // namespace
}  // namespace Host
