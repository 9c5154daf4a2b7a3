#include "lobby/life/IsoAliveBarkSelector.h"

#include "core/log/DebugConsole.h"

namespace game {

std::string IsoAliveBarkSelector::getRandomConversationName(const std::string& groupName,
                                                            Random& chance) const {
    auto group = std::ranges::find(barkGroups, groupName, &IsoAliveBarkGroup::groupName);
    if (group == barkGroups.end()) {
        DebugConsole::log("cant find bark group: " + groupName, LogType::Error);
        return "";
    }
    auto& names = group->conversationNames;
    if (!names.empty()) return names[size_t(chance.range(0, int(names.size())))];
    DebugConsole::log("bark group has 0 conversation names: " + groupName, LogType::Error);
    return "";
}

}
