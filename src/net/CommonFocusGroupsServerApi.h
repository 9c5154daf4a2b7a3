// What the game server says of the groups that it puts players into, and hears of the one in which a player is.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class CommonFocusGroupsServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getFocusGroupProducts(int focusGroupId, ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(pathOf(focusGroupId), RequestType::GET, std::move(callbacks));
    }
    void getFocusGroupInfo(int focusGroupId, ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(pathOf(focusGroupId) + "/info", RequestType::GET, std::move(callbacks));
    }
    void updateUserFocusGroupId(const std::string& newFocusGroupId) {
        JSONClass data;
        data["focusGroup"] = newFocusGroupId;
        sendAuthorizedRequest("/mobile/user/update-focus-group", RequestType::POST, {}, data.toString());
    }
    // The player begins anew there: the server forgets the progress. It doesn't wait for the session. Calls back with
    // whether the server agrees; with nothing when that isn't known, as its answer may have been lost.
    void changeFG(Action<std::optional<bool>> done, const std::string& newFGId, const std::string& oldFGId);

private:
    static std::string pathOf(int focusGroupId) { return "/focus-group/" + std::to_string(focusGroupId); }
};

}
