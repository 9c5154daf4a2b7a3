#include "net/social/AppRequest.h"

#include "engine/base/Workers.h"

namespace game {

bool AppRequest::parse(const JSONNode& data) {
    std::string id = data["request"].value();
    if (id.empty()) {
        dataParsingFailed.raise();
        return false;
    }
    setObjectId(id);
    requestTargets.clear();
    for (auto& target : data["to"].childs())
        requestTargets.push_back(std::make_shared<FacebookUser>(target.value()));
    return true;
}

void AppRequest::post(const Parameters&) {
    Action<JSONNode> done{this, &AppRequest::onPostAction};
    if (isRequestVerified()) return send(done);
    Workers::post([done] { done(nullptr); });
}

void AppRequest::send(Action<JSONNode> done) const {
    if (appRequestModel.to.empty())
        FacebookSdkHelper::sendAppRequestToFilteringUsers(appRequestModel, std::move(done));
    else
        FacebookSdkHelper::sendAppRequestToUsers(appRequestModel, std::move(done));
}

void AppRequest::onPostAction(const JSONNode& answer) {
    postActionCompleted.raise(parse(answer) ? answer : nullptr);
}

}
