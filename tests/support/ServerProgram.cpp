/*
 * Runs the server script as a child process and deals with it in three ways: the first line it
 * prints is its address, signals pause, resume and end it, and files in its folder carry faults in
 * and complaints and players out.
 */
#include "tests/support/ServerProgram.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

ServerProgram::ServerProgram(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::filesystem::create_directories(folder_);
    engine::Files::replace(folder_ / "networks.json",
                           R"({"friends": {"token of ann": "ann", "token of bob": "bob"}})");
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe for the game server");
    process_ = fork();
    if (process_ == 0) {
        dup2(ends[1], STDOUT_FILENO);
        execl("scripts/server.py", "server.py", "--quiet", "--port", "0", "--data", folder_.c_str(), nullptr);
        // Reached only when execl fails. It ends the child without running the exit handlers it
        // has from the tests.
        std::_Exit(1);
    }
    // Otherwise the read below would never see the end of the output if the program dies early, as
    // the test itself would still hold a writing end.
    close(ends[1]);
    char c = 0;
    while (read(ends[0], &c, 1) == 1 && c != '\n') url_ += c;
    if (c != '\n') throw std::runtime_error("scripts/server.py doesn't start");
    // The pipe stays open, so that the program may go on printing.
}

ServerProgram::~ServerProgram() {
    // A stopped process doesn't act on SIGTERM until it goes on, and waitpid would wait for ever.
    setStopped(false);
    kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
}

void ServerProgram::setFault(const std::string& fault) const {
    engine::Files::replace(folder_ / "fault.txt", fault);
}

void ServerProgram::setStopped(bool isStopped) const { kill(process_, isStopped ? SIGSTOP : SIGCONT); }

std::string ServerProgram::complaints() const {
    return engine::Files::read(folder_ / "complaints.txt").value_or("");
}

std::string ServerProgram::players() const {
    std::string text;
    std::error_code none;
    // With an error code, a missing folder gives no files instead of an exception.
    for (auto& file : std::filesystem::directory_iterator(folder_ / "players", none))
        if (std::string end = file.path().extension(); end == ".json" || end == ".txt")
            text += engine::Files::read(file.path()).value_or("");
    return text;
}

}
