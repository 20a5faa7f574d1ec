// A web server on this computer. It answers each connection with the next of the given texts, and stores the last
// request.
//
//     TestServer server({"HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok"});
#pragma once

#include <fmt/format.h>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <string>
#include <thread>
#include <vector>

class TestServer {
public:
    explicit TestServer(std::vector<std::string> answers) {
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
    ~TestServer() {
        ::shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        ::close(m_socket);
    }

    /// Makes all later requests of this process bypass proxies.
    static void AvoidProxies() { ::setenv("no_proxy", "*", 1); }

    std::string Address() const { return fmt::format("http://127.0.0.1:{}/a", m_port); }

    std::string asked;  // the last request; read it only after all answers have arrived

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

    /// Whether the request is complete: all its headers, and for a POST at least a part of its body.
    bool IsWhole() const {
        const auto end = asked.find("\r\n\r\n");
        return end != asked.npos && (!asked.starts_with("POST") || asked.size() > end + 4);
    }

    int m_socket = -1;
    int m_port = 0;
    std::thread m_thread;
};
