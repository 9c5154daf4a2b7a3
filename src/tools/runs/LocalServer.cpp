/*
 * Opens a port, starts a Python script on it and keeps a pipe to its input. The socket listens
 * before the program starts, so early connections wait in the queue instead of being refused.
 */
#include "tools/runs/LocalServer.h"

#include "engine/base/Error.h"
#include "engine/device/Program.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

namespace {

// Closes its descriptor when the constructor leaves, also by an exception; release hands it on
// instead.
struct OpenFile {
    int number = -1;
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    int release() { return std::exchange(number, -1); }
};

}

LocalServer::LocalServer(const std::string& script, const std::vector<std::string>& options,
                         const std::string& input, bool waits) {
    OpenFile listening{socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)};
    sockaddr_in own{};
    own.sin_family = AF_INET;
    own.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is left at 0, so the system picks a free one, and getsockname then fills it in.
    auto* address = reinterpret_cast<sockaddr*>(&own);
    socklen_t size = sizeof own;
    if (bind(listening.number, address, size) || listen(listening.number, 64) ||
        getsockname(listening.number, address, &size))
        throw Error("no port is free for the game's own server");
    int ends[2];
    // O_CLOEXEC keeps the writing end out of started programs; a copy there would hold the pipe
    // open after the game's end.
    if (pipe2(ends, O_CLOEXEC)) throw Error("the game's own server can't have an input");
    OpenFile read{ends[0]}, write{ends[1]};
    // Far less than a pipe holds.
    if (::write(write.number, input.data(), input.size()) != ssize_t(input.size()))
        throw Error("the game's own server can't be told anything");

    constexpr int handedOver = 3;
    std::vector<std::string> words{"python3", script, "--socket", std::to_string(handedOver), "--quiet"};
    words.insert(words.end(), options.begin(), options.end());
    process_ = Program::start(words, {{STDIN_FILENO, read.number}, {handedOver, listening.number}});
    if (!process_) throw Error("there is no python3 for the game's own server");
    constexpr int afterTheGame = 10;
    if (waits) setpriority(PRIO_PROCESS, id_t(process_), afterTheGame);
    // Kept open beyond the constructor, as closing it ends the server.
    input_ = write.release();
    address_ = "http://127.0.0.1:" + std::to_string(ntohs(own.sin_port));
}

LocalServer::~LocalServer() {
    close(input_);
    if (process_) waitpid(process_, nullptr, WNOHANG);
}

// waitpid gives 0 while the program still runs. Afterwards process_ becomes 0, so later calls
// return false and the destructor doesn't wait for it again.
bool LocalServer::hasEnded() {
    if (!process_ || !waitpid(process_, nullptr, WNOHANG)) return false;
    process_ = 0;
    return true;
}

}
