// A game server that the game brings along, for those who have none: others to play against, without an account or a
// network. It listens on this machine alone, keeps its files below the player's folder, and ends when the game does,
// however that comes about.
#pragma once

#include "tools/runs/LocalServer.h"

#include <filesystem>

namespace game {

class OwnServer {
public:
    // Doesn't wait for the program: calls queue at the address until it answers. Throws an Error when there is none.
    OwnServer(const std::string& program, const std::filesystem::path& players, const std::string& content);

    const std::string& address() const { return program_.address(); }
    void watch(); // once a frame: the log says so when it has died
    // Where the game's time passes faster than the machine's, or jumps: the server's does so, too.
    void followClock();
    void setFault(const std::string& fault); // one of the program's --fault, from the next request on

private:
    const std::filesystem::path folder_;
    std::chrono::duration<double> ahead_{}; // of the machine's clock
    LocalServer program_;
};

}
