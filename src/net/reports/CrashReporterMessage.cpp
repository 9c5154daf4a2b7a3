/*
 * Writes a report as JSON text. toString() takes the frames from linesOf(), the earlier messages
 * from logJson() and the device's data from deviceJson(), and removes private texts at the very
 * end. The short form goes the same way and only cuts messages and stacks: the number of log
 * entries and the device's data stay the same.
 */
#include "net/reports/CrashReporterMessage.h"

#include "core/json/JSON.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/TimeUtils.h"
#include "core/util/Sha256.h"
#include "engine/base/PrivateTexts.h"
#include "engine/device/Device.h"

namespace game {

namespace {

constexpr size_t shortMessage = 200, shortStack = 1000; // bytes

// Both lists are indexed by the number of the LogType, so their order must follow that enum. An
// exception is "Exception" among the logs and "critical" as the level of the report.
constexpr const char* logLevels[] = {"Error", "Assert", "Warning", "Log", "Exception"};
constexpr const char* reportLevels[] = {"error", "info", "warning", "debug", "critical"};

// With a limit of 200, a text of 200 bytes or more becomes its first 197 and three dots. Limits
// below 3 still give the three dots, so the result can be longer than the limit.
std::string clampString(const std::string& text, size_t maxLength) {
    if (text.size() < maxLength) return text;
    return text.substr(0, std::max<size_t>(maxLength, 3) - 3) + "...";
}

// The lines of a stack; the short form has a certain number of bytes for all of them.
std::vector<std::string> linesOf(const std::string& stack, bool isShort) {
    std::vector<std::string> lines = Text::split(stack, "\n");
    std::erase(lines, "");
    if (!isShort) return lines;
    // Lines of 600, 600 and 50 bytes: the first stays whole and leaves 400, the second is cut to
    // 397 and three dots, and the third is dropped.
    size_t budget = shortStack, count = 0;
    while (count < lines.size() && budget > 0) {
        lines[count] = clampString(lines[count], budget);
        // The minimum keeps the unsigned budget from wrapping around: with 2 bytes left, a line of
        // 5 becomes "...", which is 3.
        budget -= std::min(budget, lines[count++].size());
    }
    lines.resize(count);
    return lines;
}

JSONNode deviceJson() {
    JSONClass json;
    json["device_id"] = DeviceIDHelper::getAnonymous();
    // The real path could name the player, so only a dot is sent.
    json["persistentDataPath"] = ".";
    std::error_code error;
    // With an error code nothing is thrown here; if the query fails, the three sizes are simply
    // left out.
    if (auto space = std::filesystem::space(Device::dataFolder(), error); !error) {
        json["freeSpace"] = std::to_string(space.available);
        // Counted from `free`, not from `available`, which leaves out what the system reserves. So
        // free and used space needn't add up to the total.
        json["usedSpace"] = std::to_string(space.capacity - space.free);
        json["totalSpace"] = std::to_string(space.capacity);
    }
    JSONArray files;
    for (auto& entry : std::filesystem::directory_iterator(Device::dataFolder(), error)) {
        if (!entry.is_regular_file(error)) continue;
        JSONClass file;
        file["name"] = entry.path().filename().string();
        file["size"] = std::to_string(entry.file_size(error));
        files.add(file);
    }
    json["appFiles"] = files;
    if (error) json["addException"] = error.message();
    return json;
}

}

CrashReporterMessage::CrashReporterMessage(const Source& source, Message message, std::vector<Message> logs)
    : source_(source), message_(std::move(message)), logs_(std::move(logs)) {}

JSONNode CrashReporterMessage::logJson(const Message& message, bool isShort) {
    JSONClass json;
    // An empty message still takes its place in the list, as an empty object.
    if (message.message.empty()) return json;
    if (!message.data.empty())
        json["data"] = JSONNode::parse(message.data);
    else
        json["message"] = isShort ? clampString(message.message, shortMessage) : message.message;
    if (!message.stacktrace.empty())
        json["stacktrace"] = ListJsonExtensions::toJson(linesOf(message.stacktrace, isShort));
    json["time"] = message.time;
    json["level"] = logLevels[int(message.level)];
    return json;
}

std::string CrashReporterMessage::toString(bool isShort) const {
    JSONArray frames, logs;
    std::vector<std::string> lines = linesOf(message_.stacktrace, isShort);
    // Keeps the list of frames from being empty when there is no stack.
    if (lines.empty()) lines = {"no stack trace"};
    for (auto& line : lines) {
        JSONClass frame;
        frame["filename"] = line;
        frames.add(frame);
    }
    for (auto& message : logs_) logs.add(logJson(message, isShort));

    JSONClass json, data;
    json["access_token"] = source_.accessToken;
    json["data"] = data;
    data["environment"] = source_.environment;
    data["level"] = reportLevels[int(message_.level)];
    data["timestamp"] = TimeUtils::getUnixTimeStamp();
    data["code_version"] = source_.codeVersion;
    data["platform"] = Device::system();
    data["body"]["trace"]["frames"] = frames;
    // The text of the message serves as the class of the exception.
    data["body"]["trace"]["exception"]["class"] =
        isShort ? clampString(message_.message, shortMessage) : message_.message;
    data["custom"]["logs"] = logs;
    data["custom"].include(deviceJson());
    // Works on the finished text, so it also covers stacks, names of files and the watchdog's
    // data, which addMessage() hasn't cleaned.
    return PrivateTexts::remove(json.toString());
}

}
