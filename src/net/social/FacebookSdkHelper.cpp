/*
 * Sends calls to the graph through callFacebookApi(), and message windows straight to the kit.
 * Except for raw calls, the callback is wrapped by reading(), so the answer passes
 * fbResultHandler(): failed, cancelled and empty ones become null, the others are parsed by a
 * worker first. Nothing is kept between calls; what an answer needs travels in the captures.
 */
#include "net/social/FacebookSdkHelper.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "engine/base/Workers.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

using Method = SocialSdk::Method;

static Action<SocialSdk::Answer> reading(Action<JSONNode> done) {
    return [done = std::move(done)](const SocialSdk::Answer& answer) {
        FacebookSdkHelper::fbResultHandler(answer, done);
    };
}

void FacebookSdkHelper::callFacebookApi(Method method, const std::string& path, RawAnswer done,
                                        const Parameters& parameters) {
    if (!path.empty() && Sdk::social().session())
        return Sdk::social().call(method, path, parameters, std::move(done));
    // Posted and not called here, so that `done` doesn't run while its caller is still busy with
    // the request. The path is captured as a copy, because the reference may be gone by then.
    Workers::post([=, done = std::move(done)] {
        done({.error = path.empty() ? "there is no such thing" : "nobody is logged in"});
    });
}

void FacebookSdkHelper::getFacebookApiData(const std::string& path, Action<JSONNode> done,
                                           const Parameters& parameters) {
    callFacebookApi(Method::Get, path, reading(std::move(done)), parameters);
}

void FacebookSdkHelper::postFacebookApiObject(const std::string& path, Action<JSONNode> done,
                                              const Parameters& parameters) {
    callFacebookApi(Method::Post, path, reading(std::move(done)), parameters);
}

void FacebookSdkHelper::deleteGraphObject(const std::string& path, Action<bool> done) {
    // An answer without "success" counts as gone: {} gives true, {"success": false} gives false,
    // and null, a failed call, gives false.
    callFacebookApi(Method::Delete, path, reading([done = std::move(done)](const JSONNode& answer) {
                        done(answer != nullptr &&
                             (answer["success"] == nullptr || answer["success"].asBool()));
                    }));
}

void FacebookSdkHelper::sendAppRequest(const SocialSdk::AppRequest& request, Action<JSONNode> done) {
    // Changed in a copy, since the caller's request is const. The recipients and the limits on
    // them stay as they were given.
    SocialSdk::AppRequest plain = request;
    plain.action.reset();
    plain.objectId.clear();
    Sdk::social().request(plain, reading(std::move(done)));
}

void FacebookSdkHelper::sendAppRequestToUsers(const SocialSdk::AppRequest& request, Action<JSONNode> done) {
    SocialSdk::AppRequest chosen = request;
    // With the recipients named in `to`, the limits for choosing them are dropped.
    chosen.excluded.clear();
    chosen.mostRecipients.reset();
    Sdk::social().request(chosen, reading(std::move(done)));
}

void FacebookSdkHelper::sendAppRequestToFilteringUsers(const SocialSdk::AppRequest& request,
                                                       Action<JSONNode> done) {
    SocialSdk::AppRequest open = request;
    // The reverse of sendAppRequestToUsers(): the named recipients go, while `excluded` and
    // `mostRecipients` stay to limit the choice.
    open.to.clear();
    Sdk::social().request(open, reading(std::move(done)));
}

void FacebookSdkHelper::fbResultHandler(const SocialSdk::Answer& answer, Action<JSONNode> done) {
    if (answer.error) DebugConsole::log("FB error: " + *answer.error, LogType::Warning);
    if (!checkFacebookResultStatus(answer)) return done(nullptr);
    Workers::run(
        [text = answer.text] { return getDataFromFbResult(text); }, // there may be thousands of friends
        [done = std::move(done)](const JobResult<JSONNode>& parsed) {
            // A job that ended in an error still calls `done`, with an empty node, so the caller
            // isn't left waiting.
            done(parsed.error() ? JSONNode() : *parsed);
        });
}

bool FacebookSdkHelper::checkFacebookResultStatus(const SocialSdk::Answer& answer) {
    return !answer.error && !answer.isCancelled && !answer.text.empty();
}

JSONNode FacebookSdkHelper::getDataFromFbResult(const std::string& response,
                                                const std::vector<std::string>& fields) {
    // Text that isn't whole is never parsed. The next check also turns away sound JSON of another
    // kind: "[1, 2]" gives null.
    JSONNode all = JSON::isWhole(response) ? JSONNode::parse(response) : nullptr;
    if (!all.isObject()) return nullptr;
    if (fields.empty()) return all;
    JSONClass chosen;
    // Goes through what the answer has, not through what was asked for. With the fields id and
    // name, {"id": "7", "age": 3} gives {"id": "7"}; if none is there, the result is an empty
    // object and not null.
    for (auto& [name, value] : all.members())
        if (std::ranges::count(fields, name)) chosen[name] = value;
    return chosen;
}

// A missing list, or something else in its place, becomes an empty one, so the callers can loop
// without a check.
static JSONArray listOf(const JSONNode& list) { return list.isArray() ? list.asArray() : JSONArray(); }

JSONArray FacebookSdkHelper::deserializeScores(const std::string& response) {
    return listOf(getDataFromFbResult(response)["data"]);
}

JSONArray FacebookSdkHelper::deserializeJSONFriends(const std::string& response) {
    return listOf(getDataFromFbResult(response)["friends"]["data"]);
}

std::string FacebookSdkHelper::getPictureURL(const std::string& facebookId, std::optional<int> width,
                                             std::optional<int> height, std::optional<std::string> type) {
    std::string address = Sdk::social().pictureUrl(facebookId), query;
    if (width) query += "&width=" + std::to_string(*width);
    if (height) query += "&height=" + std::to_string(*height);
    if (type) query += "&type=" + *type;
    // Each part of the query begins with "&", so "?g" stands in front to open it: width 50 and
    // height 60 give "?g&width=50&height=60". Without any wishes the address stays as it is.
    return address.empty() || query.empty() ? address : address + "?g" + query;
}

}
