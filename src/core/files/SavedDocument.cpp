#include "core/files/SavedDocument.h"

#include "core/files/FileWriter.h"
#include "core/i18n/Localization.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "engine/base/Files.h"
#include "engine/base/Workers.h"

namespace game {

namespace {

struct Stored {
    JSONClass document;
    bool isDamaged = false;
};

JSONClass parse(const std::optional<std::string>& text) {
    if (!text || !JSON::isWhole(*text)) return nullptr;
    try {
        return JSONNode::parse(*text).asObject();
    } catch (const JSONError&) {
        return nullptr;
    }
}

Stored readStored(const std::filesystem::path& path) {
    std::error_code error;
    std::filesystem::path copy = path.string() + ".copy";
    auto text = FileWriter::read(path, &error);
    if (error == std::errc::no_such_file_or_directory) return {};
    if (JSONClass document = parse(text); document != nullptr) {
        Files::replace(copy, *text);
        return {document};
    }
    std::filesystem::rename(path, path.string() + ".damaged", error);
    JSONClass document = parse(FileWriter::read(copy));
    return {document == nullptr ? JSONClass() : document, true};
}

void tellPlayer(const char* key) { Toast::log(Localization::get(key), Toast::LogLevel::Error, 10); }

void onSaved(std::error_code error) {
    static bool hasFailed = false;
    if (!std::exchange(hasFailed, bool(error)) && error)
        tellPlayer(error == std::errc::no_space_on_device ? "no_room_on_device" : "error_db_readonly");
}

}

void SavedDocument::read(const std::filesystem::path& path, Action<JSONClass> done) {
    Workers::run([path] { return readStored(path); },
                 [path, done = std::move(done)](const JobResult<Stored>& stored) {
                     if (stored->isDamaged) {
                         DebugConsole::log(path.string() + " is damaged", LogType::Error);
                         tellPlayer("progress_damaged");
                     }
                     done(stored->document);
                 });
}

void SavedDocument::write(const std::filesystem::path& path, const JSONNode& document, Action<bool> done) {
    FileWriter::write(path, document.toString(), [done = std::move(done)](std::error_code error) {
        onSaved(error);
        done(!error);
    });
}

}
