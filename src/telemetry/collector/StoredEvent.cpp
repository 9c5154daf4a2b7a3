/*
 * Turns a tracked event into one line of text and back. Names, keys and values lose the separator
 * before they are stored, so a saved line splits into four fields again. load() refuses another
 * count or an unreadable id, but takes the arguments as they are; whether those hold a JSON object
 * is left to validate().
 */
#include "telemetry/collector/StoredEvent.h"

#include "core/json/JSON.h"

namespace game {

namespace {

constexpr std::string_view separator = "\1";

std::string clean(std::string text) {
    std::erase_if(text, [](char c) { return c == separator[0] || c == '\0'; });
    return text;
}

}

StoredEvent::StoredEvent(int id, const TrackedEvent& event)
    : id(id), name(clean(event.name)), datetime(Text::toText(event.timestamp)) {
    // The name is written as it is, so a line break in it would cut the event's line in two.
    std::erase(name, '\n');
    JSONClass args;
    for (auto& [key, value] : event.args) args.add(clean(key), clean(value));
    argsJson = args.toString();
}

std::optional<StoredEvent> StoredEvent::load(std::string_view line) {
    auto fields = Text::split(line, separator);
    auto id = Text::parse<int>(fields[0]);
    if (fields.size() != 4 || !id) return {};
    StoredEvent event;
    event.id = *id;
    event.name = std::move(fields[1]);
    event.datetime = std::move(fields[2]);
    event.argsJson = std::move(fields[3]);
    return event;
}

std::string StoredEvent::save() const {
    std::string line = Text::toText(id);
    for (const std::string* field : {&name, &datetime, &argsJson}) line.append(separator) += *field;
    return line;
}

bool StoredEvent::validate() const {
    if (!JSON::isWhole(argsJson)) return false;
    try {
        return JSON::parse(argsJson).isObject();
    } catch (const JSONError&) {
        return false;
    }
}

}
