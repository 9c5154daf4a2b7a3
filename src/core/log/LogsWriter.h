// Writes the log into "log.txt" in the player's folder. The files of earlier runs stay as log1.txt, the latest, to
// log9.txt. A thread of its own does the writing, and leaves out what is private. Without a writable folder the game goes on
// without the file.
#pragma once

#include "core/game.h"
#include "engine/base/Log.h"

#include <condition_variable>
#include <filesystem>
#include <stop_token>
#include <thread>

namespace game {

class LogsWriter {
public:
    explicit LogsWriter(std::filesystem::path folder);
    ~LogsWriter();

private:
    void onMessage(const std::string& message, const std::string& stack, engine::Log::Level level);
    void rotate() const;
    void write(std::stop_token stop, std::ofstream& file);

    std::filesystem::path folder_;
    Action<std::string, std::string, engine::Log::Level> listener_;
    std::mutex mutex_;
    std::condition_variable_any added_;
    std::vector<std::string> entries_;
    std::jthread thread_;
};

}
