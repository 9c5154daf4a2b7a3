/*
 * Checks an address by its beginning and its host: first against the game server, then against the
 * listed hosts.
 */
#include "net/PictureHosts.h"

#include "core/settings/CustomBuildSettings.h"

namespace game {

static constexpr std::string_view safe = "https://", plain = "http://";

static std::string_view hostOf(std::string_view url) {
    url.remove_prefix(std::min(url.size(), url.find("://") + 3));
    return url.substr(0, url.find_first_of("/?#"));
}

static bool isOnThisMachine(std::string_view host) {
    std::string_view name = host.substr(0, host.rfind(':'));
    return name == "127.0.0.1" || name == "localhost" || name == "[::1]";
}

bool PictureHosts::allow(const std::string& url) {
    auto settings = CustomBuildSettings::instance();
    const std::string& server = settings->serverUrl();
    // The added slash makes the host end there; otherwise a longer host that merely begins like
    // the server's would pass.
    if (!server.empty() && url.starts_with(server + "/"))
        return url.starts_with(safe) || (url.starts_with(plain) && isOnThisMachine(hostOf(url)));
    return url.starts_with(safe) && std::ranges::count(settings->pictureHosts, hostOf(url));
}

}
