// A server of scripts/server.py as a program beside the game: it listens on this machine alone, at a port that is open before it
// runs, and ends when the game does, however that comes about.
#pragma once

#include "core/game.h"

namespace game {

class LocalServer {
public:
    // `input` goes to it first: others can read command lines. `waits`: where the game wants the same processor, it comes
    // second. Throws an Error when it can't be started.
    LocalServer(const std::string& script, const std::vector<std::string>& options,
                const std::string& input = "", bool waits = true);
    ~LocalServer();

    const std::string& address() const { return address_; }
    bool hasEnded(); // says so once

private:
    std::string address_;
    int input_ = -1; // when that closes, it ends
    int process_ = 0;
};

}
