/*
 * Answers HTTP requests on a loopback socket from a thread of its own, on which the handler runs
 * too. The constructor has the socket listening before the thread starts, so url() works at once.
 * The outer serve() accepts one connection after the other, the inner one reads a request and
 * sends the answer.
 */
#include "tests/support/WebServer.h"

#include "engine/base/Text.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {

WebServer::WebServer(Handler handler)
    : handler_(std::move(handler)), socket_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    // The port stays 0, so the system picks a free one, and getsockname() then reads which.
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(socket_, plain, size) != 0 || listen(socket_, 8) != 0 ||
        getsockname(socket_, plain, &size) != 0) {
        throw std::runtime_error("no socket for the test server");
    }
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { serve(); });
}

WebServer::~WebServer() {
    // Set before shutdown() wakes accept(), so that the loop finds it and ends. The list of
    // connections has no lock and is touched only after the join.
    isStopping_ = true;
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    for (int connection : open_) close(connection);
    close(socket_);
}

std::string WebServer::url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port_) + path;
}

std::string WebServer::answer(int status, const std::string& body, const std::string& headers,
                              size_t length) {
    // A length of 100 with a body of 3 bytes announces 100, while the default 0 announces 3.
    return Text::format("HTTP/1.1 {0} Words\r\n{1}Content-Length: {2}\r\nConnection: close\r\n\r\n{3}",
                        status, headers, std::max(length, body.size()), body);
}

void WebServer::serve() {
    while (!isStopping_) {
        int connection = accept(socket_, nullptr, nullptr);
        if (connection < 0) continue;
        open_.push_back(connection);
        ++connections;
        while (serve(connection)) {
        }
    }
}

bool WebServer::serve(int connection) {
    std::string text;
    size_t end = text.npos, length = 0;
    // A request may come in pieces. With the headers ending at 50 and a length of 10, it is whole
    // at 64 bytes, the blank line taking 4.
    while (end == text.npos || text.size() < end + 4 + length) {
        char buffer[65536];
        ssize_t size = recv(connection, buffer, sizeof buffer, 0);
        if (size <= 0) return false;
        text.append(buffer, size);
        end = text.find("\r\n\r\n");
        if (auto at = text.find("Content-Length: "); at < end)
            length = std::strtoul(text.c_str() + at + 16, nullptr, 10);
    }
    size_t first = text.find("\r\n");
    std::string answer =
        handler_({text.substr(0, first), text.substr(first + 2, end - first), text.substr(end + 4)});
    // An empty answer sends nothing and returns false, yet the connection isn't closed before the
    // destructor.
    if (answer == cut)
        shutdown(connection, SHUT_RDWR);
    else
        send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
    return answer.find("Connection: keep-alive") != answer.npos;
}

}
