#include "core/ports/Toast.h"

#include "engine/base/Log.h"

namespace game {

// Collects new toasts and the ids of those to stop, under one mutex, until takeNews hands over
// both lists at once.
static std::mutex mutex;
static int nextID = 0;
static Toast::News news;

int Toast::log(std::string message, LogLevel level, float duration) {
    std::lock_guard lock(mutex);
    // Starts again at 0 before the increment below could overflow.
    if (nextID == std::numeric_limits<int>::max()) nextID = 0;
    news.newLogs.push_back({nextID, std::move(message), level, std::max(0.5f, duration)});
    return nextID++;
}

int Toast::logWithConsole(std::string message, LogLevel level, float duration) {
    using enum engine::Log::Level;
    // Indexed by LogLevel, so the order must match: Debug, Warning, Error.
    constexpr engine::Log::Level levels[] = {Log, Warning, Error};
    engine::Log::write(levels[int(level)], message);
    return Toast::log(std::move(message), level, duration);
}

void Toast::stopLog(int toastID) {
    std::lock_guard lock(mutex);
    // A toast still waiting is simply dropped; one already taken has to be stopped by whoever
    // shows it.
    if (!std::erase_if(news.newLogs, [&](auto& log) { return log.toastID == toastID; }))
        news.logsToKill.push_back(toastID);
}

Toast::News Toast::takeNews() {
    std::lock_guard lock(mutex);
    return std::exchange(news, {});
}

}
