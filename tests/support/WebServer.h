// A tiny web server on this machine, for tests of real transfers. It answers one request after the other, over the same
// connection as long as the answers have the header "Connection: keep-alive".
#pragma once

#include <thread>

namespace engine {

class WebServer {
public:
    struct Request {
        std::string line, headers, body; // "GET /path HTTP/1.1"
    };
    // Gives the whole answer as it goes over the wire; see answer(). An empty one is silence, CUT ends the connection.
    using Handler = std::function<std::string(const Request&)>;

    explicit WebServer(Handler handler);
    ~WebServer();

    std::string url(const std::string& path = "/") const;

    std::atomic<int> connections = 0;

    static constexpr const char* cut = "cut";

    // `length` may promise more than the body holds: the rest never comes, until the server ends.
    static std::string answer(int status, const std::string& body, const std::string& headers = "",
                              size_t length = 0);

private:
    void serve();
    bool serve(int connection); // whether it stays open for the next request

    Handler handler_;
    int socket_;
    int port_ = 0;
    std::atomic<bool> isStopping_ = false;
    std::vector<int> open_;
    std::thread thread_;
};

}
