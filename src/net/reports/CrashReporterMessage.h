// A report for the server of crash reports: what went wrong, what was logged before, and what is known of the device. It
// holds nothing that names the player.
#pragma once

#include "core/json/JSONNode.h"
#include "core/log/DebugConsole.h"

namespace game {

class CrashReporterMessage {
public:
    struct Message {
        std::string message;
        std::string stacktrace; // a line for each call; may be empty
        LogType level = LogType::Log;
        std::string time; // of the day
        std::string data; // a JSON text in place of the message in the report
    };
    struct Source {
        std::string accessToken, environment, codeVersion;
    };

    // `logs` begins with the oldest one.
    CrashReporterMessage(const Source& source, Message message, std::vector<Message> logs);

    std::string toString() const { return toString(false); }
    std::string toShortString() const { return toString(true); } // for a server that finds it too large

private:
    std::string toString(bool isShort) const;
    static JSONNode logJson(const Message& message, bool isShort);

    const Source source_;
    const Message message_;
    const std::vector<Message> logs_;
};

}
