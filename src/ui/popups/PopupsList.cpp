/*
 * Looks up where a popup's template lies by comparing short names along the list, and logs a miss.
 */
#include "ui/popups/PopupsList.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(PopupLink) {
    d.field("link", &PopupLink::link);
    d.field("showLockGui", &PopupLink::showLockGui);
}
DESCRIBE(PopupsList) {
    d.base<Assetlet>();
    d.field("popupsInfo", &PopupsList::popupsInfo);
}

const PopupLink& PopupsList::getInfoByName(std::string_view name) const {
    static const PopupLink emptyLink;
    // With no slash, npos + 1 wraps to 0 and the whole name stays; "Shop/Offer" gives "Offer",
    // "Shop/" gives nothing and counts as unknown.
    std::string_view shortName = name.substr(name.rfind('/') + 1);
    auto found = std::ranges::find(
        popupsInfo, shortName, [](auto& info) -> auto& { return info.link.shortName; });
    if (!shortName.empty() && found != popupsInfo.end()) return *found;
    DebugConsole::log("No this popup :: " + std::string(name), LogType::Exception);
    return emptyLink;
}

}
