/*
 * Starts the server's program with fresh secrets, then writes its address and these secrets into
 * the debug preset, where the editor's calls can find them. The destructor empties the preset
 * again. As there is one such preset, two EditorServers at a time would overwrite each other's
 * entries.
 */
#include "tools/editor/server/EditorServer.h"

#include "core/json/JSONNode.h"
#include "tools/editor/server/ServerApiSettings.h"

#include <random>

namespace game::editor {

namespace {

constexpr const char* login = "editor";

std::string secret(size_t length) {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyz0123456789";
    std::random_device chance; // unlike the game's it can't be foreseen
    // Both ends count, hence the `- 1`: 0 to 35 for 36 letters.
    std::uniform_int_distribution<size_t> one(0, letters.size() - 1);
    std::string text;
    while (text.size() < length) text += letters[one(chance)];
    return text;
}

ServerApiSettings& preset() {
    return *ServerApiSettings::getServerApiSettingsByName(ServerApiSettings::debug);
}

}

EditorServer::Secrets::Secrets() : password(secret(24)), key(secret(26)) {}

std::string EditorServer::Secrets::toInput() const {
    JSONClass json;
    json.add("login", login);
    json.add("password", password);
    json.add("key", key);
    return json.toString() + "\n";
}

// secrets_ must stay declared before program_, whose initializer already reads them. If program_
// throws, the preset is left as it was.
EditorServer::EditorServer(const std::filesystem::path& levels, const std::filesystem::path& data,
                           const std::string& content, const std::string& script,
                           const std::string& leveltext)
    : program_(script,
               {"--editor", levels.string(), "--data", data.string(), "--content", content, "--leveltext",
                leveltext},
               secrets_.toInput(), false) { // somebody waits for it
    auto& settings = preset();
    settings.url = settings.newUrl = program_.address();
    settings.login = login;
    settings.password = secrets_.password;
    settings.newApiKey = secrets_.key;
}

// This runs before program_ is destroyed, so the preset drops the address first.
EditorServer::~EditorServer() { preset() = {.name = ServerApiSettings::debug}; }

}
