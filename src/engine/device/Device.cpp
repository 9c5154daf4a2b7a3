#include "engine/device/Device.h"

#include "engine/base/Describe.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Value.h"
#include "engine/device/Program.h"

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_stdinc.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace engine {

DESCRIBE_ENUM(Language, English, French, German, Italian, Portuguese, Russian, Spanish);

namespace {

constexpr auto testDate = std::chrono::sys_days(std::chrono::year(2026) / 6 / 1) + std::chrono::hours(12);

Device::Facts known;
bool isStepped = true, hasNetwork = false, isTemporary = false;
std::chrono::seconds lastZone{0};
std::string ownClipboard;
std::atomic<UtcTime> now{UtcTime(testDate)};

// The value of a line "name : value", as the system's files have them.
std::string lineValue(const char* file, std::string_view name) {
    for (const std::string& line : Text::split(Files::read(file).value_or(""), "\n"))
        if (line.starts_with(name) && line.find(':') != line.npos)
            return Text::trim(line.substr(line.find(':') + 1));
    return {};
}

Language systemLanguage() {
    const char* setting = std::getenv("LC_ALL");
    if (!setting || !*setting) setting = std::getenv("LANG");
    std::string_view name = setting ? setting : "";
    for (auto [code, language] : {std::pair{"fr", Language::French},
                                  {"de", Language::German},
                                  {"it", Language::Italian},
                                  {"pt", Language::Portuguese},
                                  {"ru", Language::Russian},
                                  {"es", Language::Spanish}})
        if (name.starts_with(code)) return language;
    return Language::English;
}

// Tells devices apart without telling which one it is.
std::string anonymousId() {
    std::string id = Files::read("/etc/machine-id").value_or("") + known.appId;
    uint64_t halves[] = {0xcbf29ce484222325, 0x84222325cbf29ce4};
    for (unsigned char c : id)
        for (uint64_t& half : halves) half = (half ^ c) * 0x100000001b3;
    char text[33];
    std::snprintf(text, sizeof text, "%016lx%016lx", halves[0], halves[1]);
    return text;
}

void readSystem() {
    utsname system{};
    uname(&system);
    known.system = std::string(system.sysname) + " " + system.release;
    known.model = Text::trim(Files::read("/sys/devices/virtual/dmi/id/product_name").value_or(""));
    known.deviceId = anonymousId();
    known.language = systemLanguage();
    known.memoryMb = int(sysconf(_SC_PHYS_PAGES) * (sysconf(_SC_PAGE_SIZE) >> 10) >> 10);
    known.cpuCount = int(sysconf(_SC_NPROCESSORS_ONLN));
    known.cpuMhz = int(Text::parse<double>(lineValue("/proc/cpuinfo", "cpu MHz")).value_or(0));
    known.zone = [](UtcTime moment) {
        std::time_t time = std::chrono::system_clock::to_time_t(moment);
        std::tm local{};
        localtime_r(&time, &local);
        return std::chrono::seconds(local.tm_gmtoff);
    };
}

// What the system says, apart from what others have set.
std::chrono::seconds zoneNow() { return known.zone ? known.zone(now) : std::chrono::seconds(0); }

}

Device::Facts& Device::facts() { return known; }

void Device::open(const Options& options) {
    known = {};
    isStepped = options.isStepped();
    hasNetwork = options.network;
    isQuitting = false;
    ownClipboard.clear();
    if (!options.isTest) readSystem();
    // A player whose progress is kept must not go back in time.
    bool isKept = !options.isTest && !options.data.empty();
    now = isStepped && !isKept ? UtcTime(testDate) : std::chrono::system_clock::now();
    known.utcOffset = lastZone = zoneNow();

    known.shippedFolder = std::filesystem::path(options.content) / "shipped";
    known.dataFolder = options.data;
    isTemporary = options.data.empty();
    if (!isTemporary) return;
    std::string folder = std::filesystem::temp_directory_path() / "island-XXXXXX";
    if (!mkdtemp(folder.data())) throw Error("no temporary folder: " + folder);
    known.dataFolder = folder;
}

void Device::close() {
    std::error_code ignored;
    if (std::exchange(isTemporary, false)) std::filesystem::remove_all(known.dataFolder, ignored);
    lowMemory.clear();
}

void Device::advance(double seconds) {
    now = isStepped
              ? now.load() +
                    std::chrono::duration_cast<UtcTime::duration>(std::chrono::duration<double>(seconds))
              : std::chrono::system_clock::now();
}

void Device::followZone() {
    tzset(); // or the system goes by the zone of the start
    auto zone = zoneNow();
    if (zone != lastZone) known.utcOffset += zone - std::exchange(lastZone, zone);
}

UtcTime Device::utcNow() { return now; }

std::chrono::seconds Device::utcOffset(UtcTime time) {
    return known.utcOffset + (known.zone ? known.zone(time) - known.zone(now) : std::chrono::seconds(0));
}

double Device::uptime() {
    if (isStepped) return std::chrono::duration<double>(now.load().time_since_epoch()).count();
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

bool Device::online() {
    if (known.online) return *known.online;
    if (!hasNetwork) return false;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return false;
    bool found = false;
    for (ifaddrs* one = first; one; one = one->ifa_next)
        found |= one->ifa_addr && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(first);
    return found;
}

std::optional<uint64_t> Device::diskSpace() {
    std::error_code error;
    auto space = std::filesystem::space(known.dataFolder, error);
    return error ? std::nullopt : std::optional<uint64_t>(space.available);
}

void Device::openAddress(const std::string& url) {
    if (!url.starts_with("https://") && !url.starts_with("http://") && !url.starts_with("mailto:"))
        return Log::error("this is no web or mail address: " + url);
    openWith({"xdg-open", url});
}

void Device::openWith(const std::vector<std::string>& command) {
    if (isStepped) return Log::info("would start " + Text::join(command, " "));
    if (!Program::start(command)) Log::warning("there is no " + command[0]);
}

// A run in steps leaves that of the desktop alone.
void Device::setClipboard(const std::string& text) {
    if (isStepped)
        ownClipboard = text;
    else
        SDL_SetClipboardText(text.c_str());
}

std::string Device::clipboard() {
    if (isStepped) return ownClipboard;
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::quit() { isQuitting = true; }

void Device::kill() {
    if (known.isDevelopment) std::_Exit(1);
    Log::error("only development builds can be killed");
}

void Device::block(double seconds) {
    if (!known.isDevelopment) return Log::error("only development builds can be blocked");
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

}
