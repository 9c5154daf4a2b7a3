/*
 * Keeps one list of servers for the whole process and refreshes its release entry from the "tools"
 * bundle whenever it is asked for, so a lookup by name goes through that refresh too.
 */
#include "tools/editor/server/ServerApiSettings.h"

#include "engine/assets/Bundle.h"
#include "tools/editor/server/EditorServers.h"

namespace game::editor {

std::vector<ServerApiSettings>& ServerApiSettings::allServers() {
    static std::vector<ServerApiSettings> servers{
        {.name = debug}, {.name = release}, {.name = localStorage, .url = "localhost"}};
    auto tools = Bundle::named("tools");
    if (auto build = tools ? tools->load<EditorServers>("EditorServers") : nullptr) {
        // This overwrites the whole entry, name included, so the name is put back; otherwise the
        // lookup would depend on what the asset calls itself.
        servers[1] = build->release;
        servers[1].name = release;
    }
    return servers;
}

ServerApiSettings* ServerApiSettings::getServerApiSettingsByName(std::string_view name) {
    auto found = std::ranges::find(allServers(), name, &ServerApiSettings::name);
    return found == allServers().end() ? nullptr : &*found;
}

}
