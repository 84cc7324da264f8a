#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Engine::Web {

// A server that sends prepared answers unchanged. The first connection gets the first answer, and so on, whatever the
// request is. If the answer is empty, nothing is sent and the connection stays open.
class CannedServer {
public:
    explicit CannedServer(std::vector<std::string> answers) : m_socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        m_port = ntohs(address.sin_port);
        listen(m_socket, 16);
        m_thread = std::thread([this, answers = std::move(answers)] { Serve(answers); });
    }
    CannedServer(const CannedServer&) = delete;
    ~CannedServer() {
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string Url(std::string_view path = "/") const {
        return "http://127.0.0.1:" + std::to_string(m_port) + std::string(path);
    }

    std::vector<std::string> Requests() {
        std::scoped_lock lock(m_mutex);
        return m_requests;
    }

private:
    void Serve(const std::vector<std::string>& answers) {
        std::vector<int> held;
        for (const std::string& answer : answers) {
            const int connection = accept(m_socket, nullptr, nullptr);
            if (connection < 0) break;
            char request[16 * 1024];
            const ssize_t size = recv(connection, request, sizeof request, 0);
            {
                std::scoped_lock lock(m_mutex);
                m_requests.emplace_back(request, static_cast<size_t>(std::max<ssize_t>(size, 0)));
            }
            if (answer.empty()) {
                held.push_back(connection);
            } else {
                send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
                close(connection);
            }
        }
        // Further connections are closed at once.
        for (int more = 0; (more = accept(m_socket, nullptr, nullptr)) >= 0;) close(more);
        for (const int connection : held) close(connection);
    }

    int m_socket;
    int m_port = 0;
    std::thread m_thread;
    std::mutex m_mutex;
    std::vector<std::string> m_requests;
};

}
