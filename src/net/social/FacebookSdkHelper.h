// Speaks to the social network's graph, and reads what it says. Each call has one answer, in a later frame; without a log-in it
// has failed.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/device/sdk/SocialSdk.h"

namespace game {

class FacebookSdkHelper {
public:
    using Parameters = SocialSdk::Parameters;
    using RawAnswer = Action<SocialSdk::Answer>;

    // These give the answer's document, or nothing when it has failed.
    static void getFacebookApiData(const std::string& path, Action<JSONNode> done,
                                   const Parameters& parameters = {});
    static void postFacebookApiObject(const std::string& path, Action<JSONNode> done,
                                      const Parameters& parameters = {});
    static void deleteGraphObject(const std::string& path, Action<bool> done); // whether it is gone
    // The answer as it came.
    static void callFacebookApi(SocialSdk::Method method, const std::string& path, RawAnswer done,
                                const Parameters& parameters = {});

    // The network's own window in which the player sends a message to these friends.
    static void sendAppRequest(const SocialSdk::AppRequest& request, Action<JSONNode> done);
    static void sendAppRequestToUsers(const SocialSdk::AppRequest& request, Action<JSONNode> done);
    // The same where the player chooses the friends.
    static void sendAppRequestToFilteringUsers(const SocialSdk::AppRequest& request, Action<JSONNode> done);

    static void fbResultHandler(const SocialSdk::Answer& answer, Action<JSONNode> done);
    static bool checkFacebookResultStatus(const SocialSdk::Answer& answer);
    // Only these fields of it; without any all of them. Nothing when the text is no whole object.
    static JSONNode getDataFromFbResult(const std::string& response,
                                        const std::vector<std::string>& fields = {});
    static JSONArray deserializeScores(const std::string& response);
    static JSONArray deserializeJSONFriends(const std::string& response);

    // Empty when the network has no faces.
    static std::string getPictureURL(const std::string& facebookId, std::optional<int> width = {},
                                     std::optional<int> height = {}, std::optional<std::string> type = {});
};

}
