/*
 * Starts a program with posix_spawnp, which looks it up in the PATH, after arranging which files
 * it gets.
 */
#include "engine/device/Program.h"

#include <fcntl.h>
#include <spawn.h>
#include <unistd.h>

namespace engine {

int Program::start(std::vector<std::string> command, const std::map<int, int>& files) {
    std::vector<char*> words;
    // The pointers lead into `command`, a copy of our own that outlives the spawn; the list must
    // end with a null pointer.
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // {0, 7} makes our file 7 its standard input.
    for (auto [its, ours] : files) posix_spawn_file_actions_adddup2(&actions, ours, its);
    for (int output : {STDOUT_FILENO, STDERR_FILENO})
        if (!files.contains(output))
            posix_spawn_file_actions_addopen(&actions, output, "/dev/null", O_WRONLY, 0);
    pid_t process;
    int error = posix_spawnp(&process, words[0], &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    return error ? 0 : process;
}

}
