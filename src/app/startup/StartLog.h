// Writes one line into the log for each start: when the player saw the first picture and the lobby, and what took long.
#pragma once

#include "engine/base/Stopwatch.h"

namespace game {

class StartLog {
public:
    static constexpr double longWait = 0.05; // seconds

    static void begin();
    static void onFirstPicture();
    static void onLobby(); // writes it

    // What happens, or is waited for, as long as it lives.
    class Part {
    public:
        explicit Part(std::string name) : name_(std::move(name)) {}
        Part(const Part&) = delete;
        ~Part();

    private:
        std::string name_;
        engine::Stopwatch time_;
    };

private:
    static inline double firstPicture_ = 0;
    static inline std::string longWaits_;
};

}
