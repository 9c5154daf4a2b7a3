// The levels of a focus group, for whoever asks: these calls need no log-in.
#pragma once

#include "engine/libs/Web.h"
#include "net/BaseServerApi.h"

namespace game {

// Reads only: both calls are GETs without a body.
class InGameFocusGroupUpdatingServerApi : public BaseServerApi {
public:
    using BaseServerApi::BaseServerApi;

    void getAdaptationsList(int focusGroupId, ServerApiCallbacks callbacks) const {
        sendNetworkRequest(pathOf(focusGroupId), RequestType::GET, {}, std::move(callbacks));
    }
    // The level name is escaped because it becomes one segment of the path; a slash or question
    // mark in it would change the route.
    void getInGame(int focusGroupId, const std::string& levelName, ServerApiCallbacks callbacks) const {
        sendNetworkRequest(pathOf(focusGroupId) + "/" + Web::escape(levelName), RequestType::GET, {},
                           std::move(callbacks));
    }

private:
    // Group 7 gives "/focus-group/7/levels". There is no slash at the end, since getInGame() adds
    // its own.
    static std::string pathOf(int focusGroupId) {
        return "/focus-group/" + std::to_string(focusGroupId) + "/levels";
    }
};

}
