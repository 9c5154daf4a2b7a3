/*
 * Copies the player's state into a folder and back. save() makes the running game write its data,
 * copies two files and turns the settings into a JSON list of key, value and sometimes kind.
 * load() copies the files back and has loadPrefs() fill the settings from that list. Both
 * directions skip the keys in neverKept, and both ask kindOf(): save() to see whether the kind
 * must be written, loadPrefs() to read an entry without one.
 */
#include "tools/debug/player/AppDataProcessor.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/json/JSONNode.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "social/bottle/BottlePost.h"
#include "tools/debug/player/ProgressAppDataReplacer.h"

namespace game {

namespace {

// Of the device and of its log-in.
const std::set<std::string> neverKept{
    "DeviceID", "lastFbUserId",         "lastSocialNetworkTag",  "fbFakeLogin",
    "apple_id", "FakeSocialClient_UID", BottlePost::sessionPref, ProgressAppDataReplacer::key};

std::filesystem::path saves() { return FileUtils::getSandBoxPathToFile("saves"); }

// The name must stay a single folder below "saves": a slash or ".." would lead elsewhere. The cast
// matters where char is signed, since bytes of letters beyond ASCII would be negative there and
// count as control characters.
bool isPlainName(const std::string& name) {
    return !name.empty() && name.size() <= 100 && name[0] != '.' && name.find_first_of("/\\") == name.npos &&
           std::ranges::none_of(name, [](char letter) { return uint8_t(letter) < ' '; });
}

// The settings can't be listed, but their file has a line for each: kind, key and value.
std::vector<std::string> storedKeys() {
    // The keys are read from the file, so settings that are still only in memory have to be
    // written first or they would be missed.
    Prefs::saveNow();
    std::vector<std::string> keys;
    for (auto& line : Text::split(Files::read(Device::dataFolder() / "prefs").value_or(""), "\n"))
        if (auto cells = Text::split(line, "\t"); cells.size() == 3) keys.push_back(cells[1]);
    return keys;
}

std::string textOf(const std::string& key) {
    switch (Prefs::kind(key)) {
    case Prefs::Kind::Whole:
        return Text::toText(Prefs::getInt(key));
    case Prefs::Kind::Number:
        return Text::toText(Prefs::getFloat(key));
    default:
        return Prefs::getText(key);
    }
}

// The words are part of the saved file: loadPrefs() looks them up here, so a renamed one is no
// longer recognized in older saves. The order is that of the entries in the file.
const std::pair<std::string, Prefs::Kind> kinds[] = {
    {"Number", Prefs::Kind::Number}, {"Whole", Prefs::Kind::Whole}, {"Text", Prefs::Kind::Text}};

}

AppDataProcessor::AppDataProcessor(const std::vector<std::string>& additionalStringKeys)
    : intPrefs_{"NotificationsOn",
                "NotificationsProvider",
                "SocialFirstLogin",
                "chosenLanguage",
                "lobbyBlicks",
                "checkLobbyElements",
                "lobbyWaterfalls",
                "lobbyWaterDisable",
                "START_VIDEO_SHOWN",
                "nextModificationKey",
                "lastQuestScene",
                "questLogHintShowed",
                "FirstSessionChestOpened",
                "Level10HintShow",
                "Level20HintShow",
                "Level23HintShow",
                "BombTutorial",
                "is_hint_shown_use_multicolor_tutorial",
                "tutorOnDamageMagicCandyBlock",
                "FirstSesstionChestShowed",
                "FirstOfferPopupShown",
                "notification"},
      stringPrefs_{"InstallDate", "RelevantNotificationsJson", "latestAppliedMods"} {
    // Additional keys count as text, unless they are among the whole ones, which kindOf() asks
    // first.
    stringPrefs_.insert(additionalStringKeys.begin(), additionalStringKeys.end());
}

std::filesystem::path AppDataProcessor::save(const std::string& name) const {
    if (!isPlainName(name)) throw Error("'" + name + "' can't be the name of a folder");
    if (Device::dataFolder().empty()) throw Error("this game keeps nothing; --data FOLDER says where to");
    // Brings memory to the disk before anything is copied. finish() has to follow both saves, or
    // the copies could miss what they have just handed over.
    if (auto player = Player::data()) player->saveNow();
    if (auto profile = D::i<UserProfileController>()) profile->userProfile()->saveUserProfile();
    FileWriter::finish();

    auto folder = saves() / name;
    std::error_code error;
    // A folder that exists already is no error, so a name can be used again.
    std::filesystem::create_directories(folder, error);
    for (const char* file : {"ud.json", "userprofile.json"}) {
        DebugConsole::log(file);
        FileUtils::safeCopy(Device::dataFolder(), folder, file);
    }
    JSONArray prefs;
    auto keys = storedKeys();
    for (auto& [word, kind] : kinds)
        for (auto& key : keys) {
            if (Prefs::kind(key) != kind || neverKept.contains(key)) continue;
            JSONArray pref;
            pref.add(key);
            pref.add(textOf(key));
            // The kind is written only where kindOf() wouldn't find it: "BombTutorial" as a whole
            // 1 becomes ["BombTutorial", "1"], while an unlisted number becomes ["volume", "0.5",
            // "Number"]. floatPrefs_ gets no keys in the constructor, so numbers always carry
            // their word.
            if (kindOf(key) != kind) pref.add(word);
            prefs.add(pref);
        }
    FileUtils::writeAllText(folder / prefsFileName, prefs.toString());
    return folder;
}

bool AppDataProcessor::load(const std::string& name) const {
    auto folder = saves() / name;
    std::error_code error;
    // Comes before the first change, so a wrong name leaves the files and settings as they are.
    if (!isPlainName(name) || !std::filesystem::is_directory(folder, error)) {
        DebugConsole::log("There's no save with such name", LogType::Error);
        return false;
    }
    for (auto& file : FileUtils::getFiles(folder, {"*"})) {
        if (file.filename() == prefsFileName) {
            loadPrefs(Files::read(file).value_or(""));
            continue;
        }
        FileUtils::safeCopy(folder, Device::dataFolder(), file.filename().string());
        FileUtils::safeDelete(Device::dataFolder() /
                              (file.filename().string() + ".copy")); // of what was there
    }
    // After loadPrefs(), which takes the stored "DeviceID" away whichever form the list has.
    DeviceIDHelper::reset();
    return true;
}

// Nothing stands for a key that is in none of the sets; loadPrefs() logs such an entry and leaves
// it out.
Prefs::Kind AppDataProcessor::kindOf(const std::string& key) const {
    if (floatPrefs_.contains(key)) return Prefs::Kind::Number;
    if (intPrefs_.contains(key)) return Prefs::Kind::Whole;
    return stringPrefs_.contains(key) ? Prefs::Kind::Text : Prefs::Kind::Nothing;
}

// Knows two forms. If any entry has a third cell, all settings are removed and the list takes
// their place. A list of mere pairs is laid over the settings that are there, of which only the
// neverKept keys go.
void AppDataProcessor::loadPrefs(const std::string& text) const {
    auto prefs = JSONNode::parse(text).childs();
    // One that names kinds has all settings: what it lacks wasn't there.
    if (std::ranges::any_of(prefs, [](auto& pref) { return pref.count() > 2; }))
        Prefs::removeAll();
    else
        for (auto& key : neverKept) Prefs::remove(key);
    for (auto& pref : prefs) {
        std::string key = pref[0].value(), value = pref[1].value(), word = pref[2].value();
        // A file may still hold such keys, and setting them would bring back the identity that was
        // just removed.
        if (neverKept.contains(key)) continue;
        auto named = std::ranges::find(kinds, word, &std::pair<std::string, Prefs::Kind>::first);
        auto complain = [&](const char* reason) {
            DebugConsole::log(Text::format("{0}, key: {1} value: {2}", reason, key, value), LogType::Error);
        };
        // The word in the file wins over the sets; a pair has none that matches, so kindOf()
        // decides. An entry that can't be read is logged, and the rest go on.
        switch (named == std::end(kinds) ? kindOf(key) : named->second) {
        case Prefs::Kind::Number:
            // The text may have a decimal comma or the Arabic decimal separator: "0,5" and "0٫5"
            // both become 0.5.
            if (auto number = Text::parse<float>(Text::replace(Text::replace(value, ",", "."), "٫", ".")))
                Prefs::setFloat(key, *number);
            else
                complain("Float pref value is not float");
            break;
        case Prefs::Kind::Whole:
            if (auto number = Text::parse<int>(value))
                Prefs::setInt(key, *number);
            else
                complain("Int pref value is not int");
            break;
        case Prefs::Kind::Text:
            Prefs::setText(key, value);
            break;
        case Prefs::Kind::Nothing:
            complain("Unknown pref");
            break;
        }
    }
}

std::vector<std::string> AppDataProcessor::getSavesList() const {
    std::vector<std::string> names;
    std::error_code error;
    // With the error code a missing "saves" folder gives an empty list instead of an exception.
    for (auto& entry : std::filesystem::directory_iterator(saves(), error))
        if (entry.is_directory(error)) names.push_back(entry.path().filename().string());
    // The iterator promises no order.
    std::ranges::sort(names);
    return names;
}

}
