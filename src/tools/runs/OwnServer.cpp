#include "tools/runs/OwnServer.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace game {

namespace {

constexpr const char* clockFile = "now.txt";

std::chrono::duration<double> aheadNow() {
    return DateTimeProvider::utcNow().time_since_epoch() -
           std::chrono::system_clock::now().time_since_epoch();
}

// That of the last run has no clock to follow yet.
std::filesystem::path cleared(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    std::filesystem::remove(folder / clockFile, ignored);
    return folder;
}

}

OwnServer::OwnServer(const std::string& program, const std::filesystem::path& players,
                     const std::string& content)
    : folder_(cleared(players / "server")), ahead_(aheadNow()),
      program_(program, {"--data", folder_.string(), "--content", content, "--now",
                         toText(DateTimeProvider::utcNow())}) {}

void OwnServer::watch() {
    if (program_.hasEnded()) Log::warning("the game's own server has ended; the game goes on without it");
}

void OwnServer::followClock() {
    constexpr std::chrono::duration<double> unnoticed(20);
    auto now = aheadNow();
    if (now - ahead_ < unnoticed && ahead_ - now < unnoticed) return;
    ahead_ = now;
    Files::replace(folder_ / clockFile, toText(DateTimeProvider::utcNow()));
}

void OwnServer::setFault(const std::string& fault) { Files::replace(folder_ / "fault.txt", fault); }
}
