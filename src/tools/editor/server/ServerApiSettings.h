// A server that the level editor can work against, and what it wants to be told.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game::editor {

class ServerApiSettings {
public:
    enum class Game { ZELQUORA, LOCAL, ANY };

    std::string name = {};
    std::string url = {}, newUrl = {}; // of the older calls, and of those of the admin panel
    std::string login = {}, password = {};
    Game game = Game::ZELQUORA;
    bool loadFullModels = false;
    std::string newApiKey = {};

    bool isLocalStorage() const { return name == localStorage; }

    // "zq_debug", "zq_release" and "local_storage". The first is the server that the editor starts (see EditorServer), what the
    // second wants comes with the build (see EditorServers): an empty address means that there is none.
    static std::vector<ServerApiSettings>& allServers();
    static ServerApiSettings* getServerApiSettingsByName(std::string_view name); // null when there is none

    static void describe(Describe<ServerApiSettings>&);

    static constexpr const char *debug = "zq_debug", *release = "zq_release", *localStorage = "local_storage";
};

}
