// What a server says, as told by a test.
#pragma once

namespace engine {

struct WebAnswer {
    int status = 200; // 0: there is no connection
    std::string body = {};
    std::vector<std::pair<std::string, std::string>> headers = {};
};

}
