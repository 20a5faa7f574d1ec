#include "host/services/Http.h"

#include "host/base/Errors.h"
#include "host/frame/FrameLoop.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

namespace Host {
namespace {

/// Answers each connection with the next of the given texts, and keeps what it was asked.
class Server {
public:
    explicit Server(std::vector<std::string> answers) {
        m_socket = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        ::bind(m_socket, reinterpret_cast<const sockaddr*>(&address), size);
        ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        ::listen(m_socket, 8);
        m_port = ntohs(address.sin_port);
        m_thread = std::thread([this, answers = std::move(answers)] {
            for (const std::string& answer : answers) {
                Serve(answer);
            }
        });
    }
    ~Server() {
        ::shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        ::close(m_socket);
    }

    std::string Address() const { return fmt::format("http://127.0.0.1:{}/a", m_port); }

    std::string asked;  // to be read once the answers have come

private:
    void Serve(const std::string& answer) {
        const int connection = ::accept(m_socket, nullptr, nullptr);
        char buffer[4096];
        asked.clear();
        while (!IsWhole()) {
            const ssize_t count = ::recv(connection, buffer, sizeof(buffer), 0);
            if (count <= 0) {
                break;
            }
            asked.append(buffer, static_cast<std::size_t>(count));
        }
        ::send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        ::close(connection);
    }

    /// All headers have come, and with a POST something after them.
    bool IsWhole() const {
        const auto end = asked.find("\r\n\r\n");
        return end != asked.npos && (!asked.starts_with("POST") || asked.size() > end + 4);
    }

    int m_socket = -1;
    int m_port = 0;
    std::thread m_thread;
};

class HttpTest : public testing::Test {
protected:
    HttpTest() { ::setenv("no_proxy", "*", 1); }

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

TEST_F(HttpTest, ARefusalIsAnAnswer) {
    Server server({"HTTP/1.1 404 Not Found\r\nX-Reason: gone\r\nContent-Length: 7\r\n\r\nnothing"});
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
    Server server({"HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok"});
    const HttpResponse answer = Send({.method = "POST",
                                      .address = server.Address(),
                                      .headers = {{"Content-Type", "application/json"}},
                                      .body = "{\"a\":1}"});
    EXPECT_TRUE(answer.IsSuccess() && answer.error.empty());
    EXPECT_EQ(answer.body, "ok");
    EXPECT_TRUE(server.asked.starts_with("POST /a HTTP/1.1\r\n"));
    EXPECT_NE(server.asked.find("Content-Type: application/json\r\n"), std::string::npos);
    EXPECT_TRUE(server.asked.ends_with("\r\n\r\n{\"a\":1}"));
}

TEST_F(HttpTest, ReadsNoFiles) {
    Server server({"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"});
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
        address = Server({}).Address();
    }
    const HttpResponse answer = Send({.address = address});
    EXPECT_EQ(answer.status, 0);
    EXPECT_FALSE(answer.error.empty());
}

TEST_F(HttpTest, CanBeCancelled) {
    Server server({});  // it takes connections, and never answers
    CancellationSource source;
    const auto task = Http::SendAsync({.address = server.Address()}, FramePoint::Update, {}, source.Token());
    m_loop.Run(0.01);
    EXPECT_FALSE(task.IsDone());
    source.Cancel();
    m_loop.Run(0.01);
    ASSERT_TRUE(task.IsDone());
    EXPECT_THROW(task.Result(), CancelledException);
}

}  // namespace
}  // namespace Host
