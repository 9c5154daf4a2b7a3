#include "tools/editor/server/ServerApiSettings.h"

namespace game::editor {

std::vector<ServerApiSettings>& ServerApiSettings::allServers() {
    static std::vector<ServerApiSettings> servers{
        {.name = debug}, {.name = release}, {.name = localStorage, .url = "localhost"}};
    return servers;
}

ServerApiSettings* ServerApiSettings::getServerApiSettingsByName(std::string_view name) {
    auto found = std::ranges::find(allServers(), name, &ServerApiSettings::name);
    return found == allServers().end() ? nullptr : &*found;
}

}
