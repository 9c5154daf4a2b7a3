/*
 * Loads the rules in a chain: the sandbox copy, on failure the bundled one, and after either the
 * question to the server. A usable answer replaces the rules in memory and is written to the
 * sandbox, where the next load finds it first.
 */
#include "level/adaptive/karma/KarmaParametersProvider.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "net/CommonKarmaConstantsServerApi.h"

namespace game {

void KarmaParametersProvider::readFile(FileUtils::StorageType storage) {
    auto onRead = [=, this](const std::optional<std::string>& text) {
        try {
            if (text && !JSON::isWhole(*text)) throw JSONError("the file is cut off");
            if (text) karma_ = KarmaParametersModel::fromJson(JSON::parse(*text));
            if (text) return askServer();
        } catch (const JSONError& error) {
            DebugConsole::log(std::string("Error loading KarmaParametersModel: ") + error.what(),
                              LogType::Warning);
        }
        // Reached when the text is missing or can't be used. The bundle is the last file tried: if
        // it fails too, karma_ stays as it was and the server is still asked.
        storage == FileUtils::StorageType::sandbox ? readFile(FileUtils::StorageType::bundle) : askServer();
    };
    if (FileUtils::exist(fileName, storage))
        FileUtils::readFile({storage, fileName}, {this, onRead});
    else
        onRead({});
}

void KarmaParametersProvider::askServer() {
    auto server = serverApi<CommonKarmaConstantsServerApi>();
    if (server) server->getKarmaParameters({{this, &KarmaParametersProvider::onAnswer}, {}});
}

void KarmaParametersProvider::onAnswer(const JSONNode& answer) {
    try {
        karma_ = KarmaParametersModel::fromServerJson(answer);
        // Written by toJson, not as the server sent it, because readFile reads it back with
        // fromJson.
        FileUtils::writeInFile({FileUtils::StorageType::sandbox, fileName}, {}, karma_.toJson().toString());
    } catch (const JSONError& error) {
        DebugConsole::log(std::string("Error loading KarmaParametersModel from server data: ") + error.what(),
                          LogType::Warning);
    }
}

}
