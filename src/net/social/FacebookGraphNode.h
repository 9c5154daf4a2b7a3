// A thing in the social network's graph: it fetches, posts and deletes itself, and tells what came of it. Each call ends in its
// event, also when it couldn't be made. Held by a shared_ptr for as long as somebody waits.
#pragma once

#include "net/social/FacebookSdkHelper.h"

namespace game {

class FacebookGraphNode : public std::enable_shared_from_this<FacebookGraphNode> {
public:
    using Parameters = FacebookSdkHelper::Parameters;

    Event<JSONNode> postActionCompleted, getActionCompleted; // the network's answer; nothing: it has failed
    Event<bool> deleteActionCompleted;                       // whether it is gone
    Event<> dataParsingFailed;

    virtual ~FacebookGraphNode() = default;

    const std::string& objectId() const { return objectId_; }
    const std::string& nextPage() const { return nextPage_; } // of a long answer; empty: it was the last one
    const std::string& previousPage() const { return previousPage_; }

    virtual bool parse(const JSONNode&) { return true; } // false: it is no such thing
    virtual void get(const Parameters& parameters = {}) { getFacebookObjectData(objectId_, parameters); }
    virtual void post(const Parameters& parameters = {});
    void deleteObject();
    void next() { getFacebookObjectData(nextPage_); }
    void previous() { getFacebookObjectData(previousPage_); }

protected:
    virtual void setObjectId(const std::string& id) { objectId_ = id; }
    virtual void onGetAction(const JSONNode& answer);
    virtual void onPostAction(const JSONNode& answer);
    void postTo(const std::string& path, const Parameters& parameters);

private:
    void getFacebookObjectData(const std::string& path, const Parameters& parameters = {});

    std::string objectId_, nextPage_, previousPage_;
};

}
