// Facts about the device that the game runs on, and the few things it does for the game.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Options.h"

#include <filesystem>

namespace engine {

enum class Platform { Editor, Android, Iphone, Windows, Other };

enum class Language {
    English = 10,
    French = 14,
    German = 15,
    Italian = 21,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34
};

using UtcTime = std::chrono::system_clock::time_point;

class Device {
public:
    // Read from the system when the engine starts. A test sets any of them.
    struct Facts {
        Platform platform = Platform::Other;
        Language language = Language::English;
        bool isDevelopment = false;
        std::optional<bool> online; // absent: asks the system
        std::string appId = "island", appVersion = "1.0.0";
        std::string deviceId, model, system;
        int memoryMb = 0, graphicsMemoryMb = 0, cpuMhz = 0, cpuCount = 1;
        std::chrono::seconds utcOffset{0};
        std::function<std::chrono::seconds(UtcTime)> zone; // its offset at any time; empty: always the same
        std::filesystem::path dataFolder, shippedFolder;
    };
    static Facts& facts();

    static Platform platform() { return facts().platform; }
    static Language language() { return facts().language; }
    static bool isDevelopment() { return facts().isDevelopment; }
    static const std::string& appId() { return facts().appId; }
    static const std::string& appVersion() { return facts().appVersion; }
    static const std::string& deviceId() { return facts().deviceId; }
    static const std::string& model() { return facts().model; }
    static const std::string& system() { return facts().system; }
    static int memoryMb() { return facts().memoryMb; }
    static int graphicsMemoryMb() { return facts().graphicsMemoryMb; }
    static int cpuMhz() { return facts().cpuMhz; }
    static int cpuCount() { return facts().cpuCount; }
    static std::chrono::seconds utcOffset() { return facts().utcOffset; } // of the local time
    static std::chrono::seconds utcOffset(UtcTime time); // of another day, which may have summer time
    static const std::filesystem::path& dataFolder() { return facts().dataFolder; } // of the player
    // Comes with the game.
    static const std::filesystem::path& shippedFolder() { return facts().shippedFolder; }

    static UtcTime utcNow(); // constant within a frame
    // Seconds of a clock that nobody can set. It goes on while the device sleeps, and begins anew with its next start.
    static double uptime();
    static bool online();
    static std::optional<uint64_t> diskSpace(); // free bytes for the data folder

    static void openAddress(const std::string& url); // web and mail addresses
    // A program of the desktop and its arguments.
    static void openWith(const std::vector<std::string>& command);
    static void setClipboard(const std::string& text);
    static std::string clipboard(); // empty when it holds no text
    static void quit();             // at the end of the frame

    // For trying out what happens then; refused outside development.
    static void kill();
    static void block(double seconds);

    static inline Event<> lowMemory;

private:
    friend class Engine;
    static void open(const Options& options);
    static void close();
    // The date goes with the steps, or with the system when a person plays.
    static void advance(double seconds);
    static void followZone(); // the player may have travelled, or summer time begun
    static inline bool isQuitting = false;
};

}
