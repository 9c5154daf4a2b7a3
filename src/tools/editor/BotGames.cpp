/*
 * Runs the game's program as a child process on a level file and collects what it prints through a
 * pipe. begin ends an earlier child first, take is polled until the output is complete, and stop
 * kills the child and resets all state.
 */
#include "tools/editor/BotGames.h"

#include "engine/base/Text.h"
#include "engine/device/Program.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

void BotGames::begin(const std::filesystem::path& text) {
    stop();
    int ends[2];
    if (pipe2(ends, O_CLOEXEC)) return;
    std::string program = std::filesystem::canonical("/proc/self/exe").replace_filename("game").string();
    process_ = Program::start(
        {program, "--bot", "--level", "1", "--games", std::to_string(games), "--board", text.string()},
        {{STDOUT_FILENO, ends[1]}});
    // The child has its own copy. If this one stayed open, the pipe would never report its end and
    // take would wait forever.
    close(ends[1]);
    output_ = ends[0];
    fcntl(output_, F_SETFL, O_NONBLOCK);
    constexpr int afterTheEditor = 5; // where both want the same processor
    if (process_) setpriority(PRIO_PROCESS, id_t(process_), afterTheEditor);
}

void BotGames::stop() {
    if (process_) {
        kill(process_, SIGKILL); // its own processes end with it
        waitpid(process_, nullptr, 0);
    }
    if (output_ >= 0) close(output_);
    process_ = 0;
    output_ = -1;
    table_.clear();
}

std::optional<BotGames::Figures> BotGames::take() {
    if (!process_) return {};
    char piece[1024];
    ssize_t count;
    while ((count = ::read(output_, piece, sizeof piece)) > 0) table_.append(piece, size_t(count));
    // Below zero the pipe is empty for now; zero means that the writers have closed it and the
    // table is complete.
    if (count < 0) return {}; // more will come
    auto figures = read(table_);
    stop();
    return figures;
}

// "   60   41 %    3.2      -              -   82 %", below a line of captions
std::optional<BotGames::Figures> BotGames::read(const std::string& table) {
    auto lines = Text::split(table, "\n");
    std::vector<std::string> words;
    for (const std::string& word : Text::split(lines.size() > 1 ? lines[1] : "", " "))
        if (!word.empty() && word != "%") words.push_back(word);
    // The line above gives 60, 41, 3.2, -, -, 82: won is 41, left "3.2", gotTo "82 %".
    auto won = words.size() >= 5 ? Text::parse<int>(words[1]) : std::nullopt;
    if (!won) return {};
    return Figures{*won, words[2], words.size() > 5 ? words[5] + " %" : ""};
}

}
