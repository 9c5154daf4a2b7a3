// Short notices to the player, drawn over everything. Safe from any thread.
//
// Here they only wait; the UI takes and shows them.
#pragma once

#include "core/game.h"

namespace game {

class Toast {
public:
    enum class LogLevel { Debug, Warning, Error };

    // For at least half a second; std::numeric_limits<float>::infinity() until it is stopped. Gives the toast's id.
    static int log(std::string message, LogLevel level, float duration);
    static int logWithConsole(std::string message, LogLevel level, float duration); // and into the log
    static void stopLog(int toastID);

    struct ToastLog {
        int toastID;
        std::string message;
        LogLevel level;
        float duration;
    };
    struct News {
        std::vector<ToastLog> newLogs; // in the order of their calls; none that was stopped meanwhile
        std::vector<int> logsToKill;   // older ones
    };
    static News takeNews(); // for who shows them
};

}
