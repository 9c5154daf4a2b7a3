/*
 * Takes log messages from the threads that log and writes them to a file on one of its own.
 * onMessage builds an entry and queues it in entries_ under mutex_; write swaps the whole queue
 * out and does the slow work without the lock. The constructor moves the old files on, opens the
 * new one, starts the thread and then adds the listener to both events. After the destructor has
 * removed it, the thread empties the queue and ends.
 */
#include "core/log/LogsWriter.h"

#include "core/log/DebugConsole.h"
#include "core/util/DateTime.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace game {

LogsWriter::LogsWriter(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::error_code ignored;
    std::filesystem::create_directories(folder_, ignored); // the first start
    // Has to come before the opening, or the last run's log.txt would be continued.
    rotate();
    std::ofstream file(folder_ / "log.txt", std::ios::app);
    if (!file) {
        engine::Log::error("no log file can be written in " + folder_.string());
        return;
    }
    thread_ =
        std::jthread([this, file = std::move(file)](std::stop_token stop) mutable { write(stop, file); });
    listener_ = [this](const std::string& message, const std::string& stack, engine::Log::Level level) {
        onMessage(message, stack, level);
    };
    // DebugConsole::log passes a message either to the engine's log or to its own event, so
    // listening to one of them isn't enough.
    engine::Log::received.add(listener_);
    DebugConsole::logMessageReceivedThreaded.add(listener_);
    DebugConsole::log("Logging is started in " + folder_.string());
}

// thread_ is the last member and so the first destroyed: its destructor asks for the stop and
// waits, while the mutex and the queue still exist.
LogsWriter::~LogsWriter() {
    engine::Log::received.remove(listener_);
    DebugConsole::logMessageReceivedThreaded.remove(listener_);
}

// The file without a number is the last run's.
void LogsWriter::rotate() const {
    constexpr int most = 8;
    int largest = 0;
    std::error_code ignored;
    for (auto& entry : std::filesystem::directory_iterator(folder_, ignored)) {
        std::string name = entry.path().filename().string();
        if (!name.starts_with("log") || !name.ends_with(".txt")) continue;
        std::string number = name.substr(3, name.size() - 7);
        auto index = number.empty() ? std::optional(0) : Text::parse<int>(number);
        // log.txt counts as 0, log1.txt to log8.txt by their numbers; others, such as log9.txt or
        // log0.txt, are deleted.
        if (index && (*index == 0 ? number.empty() : *index > 0 && *index <= most))
            largest = std::max(largest, *index);
        else
            std::filesystem::remove(entry.path(), ignored);
    }
    auto file = [&](int index) { return folder_ / ("log" + (index ? std::to_string(index) : "") + ".txt"); };
    // From the largest down, so that the next name is free: log2.txt becomes log3.txt before
    // log1.txt becomes log2.txt.
    for (int index = largest; index >= 0; --index) {
        std::error_code error;
        if (std::filesystem::exists(file(index), ignored))
            std::filesystem::rename(file(index), file(index + 1), error);
        if (error) engine::Log::error(file(index).string() + " can't be renamed: " + Text::error(error));
    }
}

void LogsWriter::onMessage(const std::string& message, const std::string& stack, engine::Log::Level level) {
    // Indexed by level, so the order has to follow Log::Level.
    constexpr const char* names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    DateTime now = std::chrono::floor<std::chrono::milliseconds>(Device::utcNow()) + Device::utcOffset();
    std::string entry = toText(now, "yyyy-MM-dd HH:mm:ss.fff") + " [" + names[int(level)] + "] " + message +
                        " \n " + stack + " \n\n";
    std::lock_guard lock(mutex_);
    entries_.push_back(std::move(entry));
    added_.notify_one();
}

void LogsWriter::write(std::stop_token stop, std::ofstream& file) {
    if (file.tellp() == 0) file << "\uFEFF"; // tells other programs that the text is UTF-8
    while (true) {
        std::vector<std::string> entries;
        {
            std::unique_lock lock(mutex_);
            // A stop ends the wait as well. Entries still queued are then written, and the next
            // round finds none and leaves the loop.
            added_.wait(lock, stop, [&] { return !entries_.empty(); });
            entries.swap(entries_);
        }
        // Moving the texts out leaves the size of the vector alone, which the test for the end
        // needs.
        for (std::string& entry : entries) file << PrivateTexts::remove(std::move(entry));
        file.flush();
        if (entries.empty()) break; // told to stop, and all is written
    }
    file << "\nLogging complete.";
}

}
