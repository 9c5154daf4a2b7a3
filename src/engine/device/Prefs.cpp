/*
 * Keeps typed settings in a map in memory and mirrors them in a text file, a line for each. open()
 * fills the map from the file, the setters change just the map, and save() merely notes a wish
 * that write() later turns into a job. The job gets a finished copy of the text, so it never reads
 * the map. As saveNow() may store while a job is still under way, every text has a number that
 * tells which is newer.
 */
#include "engine/device/Prefs.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace engine {

namespace {

using Entry = std::variant<std::monostate, int, float, std::string>; // in the order of Kind

std::map<std::string, Entry> entries;
std::filesystem::path file;
bool isWanted = false, isWriting = false; // the second beside the main thread
int latest = 0;                           // of the texts to be stored
std::mutex diskMutex;                     // of what follows
int stored = 0;

template<class T> T get(const std::string& key, const T& fallback) {
    auto found = entries.find(key);
    // get_if gives null when the entry holds another type, so a wrong kind ends in the fallback
    // just as a lacking key does.
    auto* value = found == entries.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
}

// A line a value: kind, key and value, divided by tabs. Keys and texts may hold anything.
std::string escaped(std::string_view text) {
    // Backslashes must be doubled first: done last, this would also double the ones that the
    // escapes for tab and line break bring in, and unescaped() would give back a backslash and a
    // letter.
    std::string line = Text::replace(text, "\\", "\\\\");
    for (auto [character, name] : {std::pair{"\t", "\\t"}, {"\n", "\\n"}})
        line = Text::replace(line, character, name);
    return line;
}

std::string unescaped(std::string_view line) {
    std::string text;
    for (size_t i = 0; i < line.size(); ++i) {
        // A single backslash at the very end has nothing to escape and is kept as it stands.
        if (line[i] != '\\' || i + 1 == line.size()) {
            text += line[i];
            continue;
        }
        char next = line[++i];
        text += next == 't' ? '\t' : next == 'n' ? '\n' : next;
    }
    return text;
}

std::string allEntries() {
    std::string text;
    for (auto& [key, entry] : entries) {
        if (auto* value = std::get_if<int>(&entry))
            text += "whole\t" + escaped(key) + "\t" + Text::toText(*value);
        if (auto* value = std::get_if<float>(&entry))
            text += "number\t" + escaped(key) + "\t" + Text::toText(*value);
        if (auto* value = std::get_if<std::string>(&entry))
            text += "text\t" + escaped(key) + "\t" + escaped(*value);
        text += '\n';
    }
    return text;
}

// An older text doesn't replace a newer one.
void store(const std::filesystem::path& file, const std::string& text, int number) {
    std::lock_guard disk(diskMutex);
    // If the job with text 3 gets the mutex after saveNow() has stored text 4, then 3 < 4 and it
    // leaves the file alone.
    if (number < stored) return;
    stored = number;
    if (auto error = Files::replace(file, text))
        Log::error("the settings can't be saved: " + Text::error(error));
}

}

int Prefs::getInt(const std::string& key, int fallback) { return get(key, fallback); }
float Prefs::getFloat(const std::string& key, float fallback) { return get(key, fallback); }
std::string Prefs::getText(const std::string& key, const std::string& fallback) { return get(key, fallback); }
void Prefs::setInt(const std::string& key, int value) { entries[key] = value; }
void Prefs::setFloat(const std::string& key, float value) { entries[key] = value; }
void Prefs::setText(const std::string& key, const std::string& value) { entries[key] = value; }

Prefs::Kind Prefs::kind(const std::string& key) {
    auto found = entries.find(key);
    return found == entries.end() ? Kind::Nothing : Kind(found->second.index());
}

void Prefs::remove(const std::string& key) { entries.erase(key); }
void Prefs::removeAll() { entries.clear(); }
void Prefs::removeAllBut(const std::set<std::string>& keys) {
    std::erase_if(entries, [&](auto& entry) { return !keys.contains(entry.first); });
}
void Prefs::save() { isWanted = true; }

void Prefs::saveNow(bool isLast) {
    // Runs on the calling thread and waits for the mutex if a job is writing. Its fresh number
    // outranks that of any job started before.
    if (!file.empty()) store(file, allEntries(), ++latest);
    // An empty path turns off both write() and further calls of this method; a running job has its
    // own copy of the path.
    if (isLast) file.clear();
}

void Prefs::open(std::filesystem::path newFile) {
    file = std::move(newFile);
    entries.clear();
    isWanted = isWriting = false;
    if (file.empty()) return;
    for (const std::string& line : Text::split(Files::read(file).value_or(""), "\n")) {
        auto cells = Text::split(line, "\t");
        // Tabs inside keys and texts are escaped, so a proper line has exactly three cells. Others
        // are skipped, and a missing file reads as empty text.
        if (cells.size() != 3) continue;
        std::string key = unescaped(cells[1]);
        if (cells[0] == "text") entries[key] = unescaped(cells[2]);
        if (cells[0] == "whole")
            if (auto value = Text::parse<int>(cells[2])) entries[key] = *value;
        if (cells[0] == "number")
            if (auto value = Text::parse<float>(cells[2])) entries[key] = *value;
    }
}

void Prefs::write() {
    // While a job runs the wish stays noted, so changes saved meanwhile go out with a later call,
    // and no two jobs started here overlap.
    if (!isWanted || isWriting || file.empty()) return;
    isWanted = false;
    isWriting = true;
    Workers::run([file = file, text = allEntries(), number = ++latest] { store(file, text, number); },
                 Action<JobResult<std::monostate>>([](auto&) { isWriting = false; }));
}

void Prefs::close() { saveNow(); }

}
