// A tiny web server on this machine, for tests of real transfers. It answers one request after the other.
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

    static constexpr const char* cut = "cut";

    // `length` may promise more than the body holds: the rest never comes, until the server ends.
    static std::string answer(int status, const std::string& body, const std::string& headers = "",
                              size_t length = 0);

private:
    void serve();
    void serve(int connection);

    Handler handler_;
    int socket_;
    int port_ = 0;
    std::atomic<bool> isStopping_ = false;
    std::vector<int> open_;
    std::thread thread_;
};

}
