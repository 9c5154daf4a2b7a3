// Starts another program beside this one:
//
//   int process = Program::start({"python3", script}, {{STDIN_FILENO, pipe}});
//
// Whoever wants to know when it ends waits for that process.
#pragma once

namespace engine {

class Program {
public:
    // `files`: the numbers that it knows some of ours by. What it prints is dropped where it has no such file for it. 0: there is
    // no such program.
    static int start(std::vector<std::string> command, const std::map<int, int>& files = {});
};

}
