/*
 * Deletes the player's settings and files except those that are listed, either while the game goes
 * on or as its last act. In the second case a note with the lists and the new documents goes to
 * the disk before anything is deleted. The next start finds the note, repeats the wipe, writes the
 * documents and deletes the note. So a wipe that was cut short is still completed.
 */
#include "data/wipe/Wipe.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Reminders.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

#include <fnmatch.h>

namespace game {

namespace {

constexpr const char *noteName = "forgetting.json", *progressName = "ud.json";

// The settings are changed, not deleted. The lock is held by the running game. Strokes are the level editor's.
const std::vector<std::string> alwaysStaying{noteName, "prefs", "lock", "server", "strokes"};

std::filesystem::path note() { return FileUtils::getSandBoxPathToFile(noteName); }

JSONArray toJson(const std::vector<std::string>& texts) {
    JSONArray json;
    for (auto& text : texts) json.add(text);
    return json;
}

std::vector<std::string> toTexts(const JSONNode& json) {
    std::vector<std::string> texts;
    for (auto& text : json.childs()) texts.push_back(text.value());
    return texts;
}

}

void Wipe::forgetSettings(const std::vector<std::string>& staying) {
    Prefs::removeAllBut({staying.begin(), staying.end()});
    Prefs::save();
}

void Wipe::forgetFiles(std::vector<std::string> staying) {
    staying.insert(staying.end(), alwaysStaying.begin(), alwaysStaying.end());
    std::error_code error;
    // The paths are collected first, because it is unspecified whether a directory iterator
    // notices entries that are deleted while it runs.
    std::vector<std::filesystem::path> found;
    for (auto& entry : std::filesystem::directory_iterator(Device::dataFolder(), error))
        found.push_back(entry.path());
    for (auto& path : found) {
        std::string name = path.filename().string();
        // fnmatch returns 0 for a match, hence the negation: "*.sqlite" keeps "a.sqlite".
        if (std::ranges::any_of(staying, [&](auto& one) { return !::fnmatch(one.c_str(), name.c_str(), 0); }))
            continue;
        if (std::filesystem::is_directory(path, error))
            std::filesystem::remove_all(path, error);
        else
            FileWriter::deleteFile(path);
    }
}

// The device keeps reminders itself, and only their files know of them.
bool Wipe::runLast(const Staying& staying) {
    Reminders::end();
    JSONClass json;
    json["settings"] = toJson(staying.settings);
    json["files"] = toJson(staying.files);
    if (staying.progress.isObject()) json["progress"] = staying.progress;
    if (staying.documents.isObject()) json["documents"] = staying.documents;
    // writeNow gives true when it fails. This has to be known before the first deletion.
    if (FileWriter::writeNow(note(), json.toString())) return false;
    hasRunLast_ = true;
    // Stopped before the files go, so that no later write brings one of them back.
    FileWriter::stop();
    run(staying);
    Prefs::saveNow(true);
    return true;
}

void Wipe::complete() {
    hasRunLast_ = false;
    auto text = FileWriter::read(note());
    if (!text) return;
    // A damaged note counts as an empty one: only alwaysStaying is kept, and no documents are
    // written.
    JSONNode json = JSON::isWhole(*text) ? JSONNode::parse(*text) : JSONClass();
    run({toTexts(json["settings"]), toTexts(json["files"])});
    // Written after run, which would delete these files again.
    if (json["progress"].isObject())
        FileWriter::writeNow(FileUtils::getSandBoxPathToFile(progressName), json["progress"].toString());
    for (auto& [name, document] : json["documents"].members())
        FileWriter::writeNow(FileUtils::getSandBoxPathToFile(name), document.toString());
    Prefs::saveNow();
    // The note goes last: if the game ends before this, the next start does everything again.
    FileWriter::deleteFile(note());
    DebugConsole::log("Wipe", "the player has been forgotten");
}

}
