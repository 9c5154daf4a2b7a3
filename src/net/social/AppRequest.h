// A message of the player to friends, which the network carries. `postActionCompleted` has the network's answer, or nothing when
// nobody got it: the player has closed the window, the network has refused it, or there is nothing to say.
#pragma once

#include "net/social/FacebookUser.h"

namespace game {

using RequestModel = SocialSdk::AppRequest;

class AppRequest : public FacebookGraphNode {
public:
    explicit AppRequest(RequestModel model) : appRequestModel(std::move(model)) {}

    const RequestModel appRequestModel;
    std::vector<std::shared_ptr<FacebookUser>> requestTargets; // who got it

    bool isRequestVerified() const { return verifyRequestModel(appRequestModel); }
    bool parse(const JSONNode& data) override;
    void get(const Parameters&) override {}
    // To those that the model names, or whom the player chooses.
    void post(const Parameters& parameters) override;

protected:
    virtual bool verifyRequestModel(const RequestModel& model) const { return !model.message.empty(); }
    virtual void send(Action<JSONNode> done) const;
    void onPostAction(const JSONNode& answer) override;
};

}
