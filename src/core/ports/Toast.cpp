#include "core/ports/Toast.h"

#include "engine/base/Log.h"

namespace game {

static std::mutex mutex;
static int nextID = 0;
static Toast::News news;

int Toast::Log(std::string message, LogLevel level, float duration) {
    std::lock_guard lock(mutex);
    if (nextID == std::numeric_limits<int>::max()) nextID = 0;
    news.newLogs.push_back({nextID, std::move(message), level, std::max(0.5f, duration)});
    return nextID++;
}

int Toast::LogWithConsole(std::string message, LogLevel level, float duration) {
    using enum engine::Log::Level;
    constexpr engine::Log::Level levels[] = {Log, Warning, Error};
    engine::Log::write(levels[int(level)], message);
    return Toast::Log(std::move(message), level, duration);
}

void Toast::StopLog(int toastID) {
    std::lock_guard lock(mutex);
    if (!std::erase_if(news.newLogs, [&](auto& log) { return log.ToastID == toastID; }))
        news.logsToKill.push_back(toastID);
}

Toast::News Toast::TakeNews() {
    std::lock_guard lock(mutex);
    return std::exchange(news, {});
}

}
