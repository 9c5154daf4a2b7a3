// The game server of scripts/server.py as a program of its own, for as long as this object lives.
#pragma once

#include <filesystem>

namespace game {

class ServerProgram {
public:
    explicit ServerProgram(std::filesystem::path folder); // where it keeps its players
    ~ServerProgram();
    ServerProgram(const ServerProgram&) = delete;

    const std::string& url() const { return url_; }

    // "cut", or "cut /mobile/auth" for one call alone; empty: none. See --help of the program.
    void setFault(const std::string& fault) const;
    void setStopped(bool isStopped) const; // what comes meanwhile is answered once it goes on

    std::string complaints() const; // what the game sent wrongly, a line each
    std::string players() const;    // all files of the players in one text

private:
    const std::filesystem::path folder_;
    pid_t process_ = 0;
    std::string url_;
};

}
