// The letters between the player and friends, as the game server keeps them.
#pragma once

#include "net/CommonAuthorizedServerApi.h"
#include "net/ISocialRequestModelProviderServerApi.h"

namespace game {

// Reads, creates and removes letters through authorized calls. Reading has a path of its own,
// while creating and removing share one and differ in the request type.
class CommonSocialRequestModelProviderServerApi : public CommonAuthorizedServerApi,
                                                  public ISocialRequestModelProviderServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getAllSocialRequests(ServerApiCallbacks callbacks) override {
        sendAuthorizedRequest("/mobile/request", RequestType::GET, std::move(callbacks));
    }
    void createSocialRequests(const std::string& serializedSocialRequests,
                              ServerApiCallbacks callbacks) override {
        sendAuthorizedRequest(route, RequestType::POST, std::move(callbacks), serializedSocialRequests);
    }
    void removeSocialRequests(const std::vector<int>& ids, ServerApiCallbacks callbacks) override {
        std::string path = route;
        char sign = '?';
        // The ids 3 and 8 give "?id=3&id=8", as the exchange hands out the question mark once. The
        // brackets matter: they make a string first, where a char plus a bare literal would only
        // shift a pointer. Without ids the bare route is sent.
        for (int id : ids) path += std::exchange(sign, '&') + ("id=" + std::to_string(id));
        sendAuthorizedRequest(path, RequestType::DELETE, std::move(callbacks));
    }

private:
    static constexpr const char* route = "/mobile/user-requests";
};

}
