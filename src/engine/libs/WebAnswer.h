// What a server says, as told by a test.
#pragma once

namespace engine {

struct WebAnswer {
    static constexpr int later = -1; // the next frame asks again
    int status = 200;                // 0: there is no connection
    std::string body = {};
    std::vector<std::pair<std::string, std::string>> headers = {};
};

}
