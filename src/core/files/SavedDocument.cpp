/*
 * Keeps each document twice through FileWriter, under its path and as a copy, both sealed with a
 * checksum of their text. Reading happens on a worker: find() takes the original if its seal is
 * right, else weighs it against the copy and may restore the file from that. The result then goes
 * to the second callback, which tells the player of damage.
 */
#include "core/files/SavedDocument.h"

#include "core/files/FileWriter.h"
#include "core/i18n/Localization.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/util/Crc32.h"
#include "engine/base/Workers.h"

namespace game {

namespace {

constexpr std::string_view checksum = "\"checksum\":\"";

std::filesystem::path copyOf(const std::filesystem::path& path) { return path.string() + ".copy"; }

// Adds the checksum of the text as the document's last member.
std::string seal(std::string text) {
    // The sum covers the text with its closing brace, which is then taken off: {"a":1} becomes
    // {"a":1, "checksum":"…"}, and {} gets no comma. The text must be an object with nothing
    // behind its brace.
    uint32_t sum = Crc32::compute({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    text.pop_back();
    if (text.size() > 1) text += ", ";
    return text + std::string(checksum) + Text::toText(int64_t(sum), "X8") + "\"}";
}

struct Stored {
    JSONClass document = nullptr; // nothing when it can't be read
    bool isSealed = false;        // older versions of the game didn't do that
};

Stored readStored(const std::filesystem::path& path) {
    std::string text = FileWriter::read(path).value_or("");
    Stored stored;
    if (size_t end = text.rfind(checksum); end != text.npos) {
        // Takes off just what seal() added: in {"a":1, "checksum" the match is at 8, so 6
        // characters stay and get a brace. At 1 the object was empty and there is no comma to
        // drop.
        std::string sealed = std::exchange(text, text.substr(0, end > 1 ? end - 2 : end) + "}");
        stored.isSealed = seal(text) == sealed;
    }
    try {
        if (JSON::isWhole(text)) stored.document = JSONNode::parse(text).asObject();
    } catch (const JSONError&) {
    }
    return stored;
}

struct Found {
    JSONClass document;
    bool isDamaged = false;
};

// A document without the right checksum counts as long as the copy has none either.
Found find(const std::filesystem::path& path) {
    Stored own = readStored(path);
    if (own.isSealed) return {own.document};
    Stored copy = readStored(copyOf(path));
    if (!copy.isSealed && own.document != nullptr) return {own.document};
    // Here the copy is sealed or the original can't be read. A file that is merely missing isn't
    // damaged; without a readable copy the result is an empty object.
    Found found{copy.document == nullptr ? JSONClass() : copy.document, FileWriter::exists(path)};
    std::error_code ignored;
    // Must come before the restoring write, or the restored file would be moved away.
    if (found.isDamaged) std::filesystem::rename(path, path.string() + ".damaged", ignored);
    if (copy.document != nullptr) FileWriter::writeNow(path, seal(found.document.toString()));
    return found;
}

void tellPlayer(const std::string& text, Toast::LogLevel level = Toast::LogLevel::Error) {
    Toast::log(text, level, 10);
}

// Tells that saving fails, once, and that it works again.
void onSaved(const std::filesystem::path& path, std::error_code error) {
    static std::set<std::filesystem::path> failing;
    bool wasWorking = failing.empty();
    if (error)
        failing.insert(path);
    else
        failing.erase(path);
    // Only the step between none and some failing files is told: if two fail and both recover,
    // that makes one message each way.
    if (wasWorking == failing.empty()) return;
    if (!error)
        tellPlayer(Localization::get("saved_again"), Toast::LogLevel::Debug);
    else
        tellPlayer(Localization::get(error == std::errc::no_space_on_device ? "no_room_on_device"
                                                                            : "error_db_readonly"));
}

}

void SavedDocument::read(const std::filesystem::path& path, Action<JSONClass> done) {
    Workers::run([path] { return find(path); },
                 [path, done = std::move(done)](const JobResult<Found>& found) {
                     if (found->isDamaged) {
                         DebugConsole::log(path.string() + " is damaged", LogType::Error);
                         tellPlayer(
                             Text::format(Localization::get("progress_damaged"), path.string() + ".damaged"));
                     }
                     done(found->document);
                 });
}

void SavedDocument::write(const std::filesystem::path& path, const JSONNode& document, Action<bool> done) {
    std::string text = seal(document.toString());
    FileWriter::write(path, text, [path, done = std::move(done)](std::error_code error) {
        onSaved(path, error);
        done(!error);
    });
    // The copy has no callback, so its failure shows in the log alone.
    FileWriter::write(copyOf(path), std::move(text));
}

}
