// The progress of friends on the game server, which answers for the player's own friends only.
#pragma once

#include "core/util/StringTools.h"
#include "net/CommonAuthorizedServerApi.h"
#include "net/IPlayerProgressProviderServerApi.h"

namespace game {

// Turns lists of friends' ids into queries and sends them as authorized calls, so they wait for
// the session like the others. Both loads go through listed, which joins the ids, and sendRequest,
// which sends the finished path.
class CommonPlayerProgressProviderServerApi : public CommonAuthorizedServerApi,
                                              public IPlayerProgressProviderServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void loadPlayerTopOnLevel(const std::vector<std::string>& playerIds, const std::string& lvlName,
                              int limit, ServerApiCallbacks callbacks) override {
        sendRequest(std::move(callbacks), "/mobile/progress/top?level=" + StringTools::escape(lvlName) +
                                              "&limit=" + std::to_string(limit) + "&" + listed(playerIds));
    }
    void loadPlayerProgress(const std::vector<std::string>& playerIds,
                            ServerApiCallbacks callbacks) override {
        sendRequest(std::move(callbacks), "/mobile/progress?" + listed(playerIds));
    }

private:
    static constexpr size_t longestList = 4000; // letters; servers refuse long addresses

    void sendRequest(ServerApiCallbacks callbacks, const std::string& path) {
        sendAuthorizedRequest(path, RequestType::GET, std::move(callbacks));
    }
    // Without any the answer is about all friends.
    static std::string listed(const std::vector<std::string>& ids) {
        // The ids 12 and 7 become "id=12&id=7". They are measured after escaping, which can make
        // them longer.
        std::string list;
        for (auto& id : ids) list += (list.empty() ? "id=" : "&id=") + StringTools::escape(id);
        // A list of 4000 letters still goes; a longer one is dropped whole, not cut. The answer
        // may then name friends who weren't asked for, and the path ends in a bare "?" or "&".
        return list.size() <= longestList ? list : "";
    }
};

}
