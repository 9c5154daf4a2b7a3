/*
 * Turns a node's fetching, posting and deleting into calls of FacebookSdkHelper, and their answers
 * into the node's events. What an answer changes in the node is stored before the event goes out,
 * so a listener can read objectId() or call next() straight away.
 */
#include "net/social/FacebookGraphNode.h"

namespace game {

void FacebookGraphNode::getFacebookObjectData(const std::string& path, const Parameters& parameters) {
    FacebookSdkHelper::getFacebookApiData(path, {this, &FacebookGraphNode::onGetAction}, parameters);
}

void FacebookGraphNode::post(const Parameters& parameters) { postTo(objectId_, parameters); }

void FacebookGraphNode::postTo(const std::string& path, const Parameters& parameters) {
    FacebookSdkHelper::postFacebookApiObject(path, {this, &FacebookGraphNode::onPostAction}, parameters);
}

void FacebookGraphNode::deleteObject() {
    FacebookSdkHelper::deleteGraphObject(
        objectId_, {this, [this](bool isGone) { deleteActionCompleted.raise(isGone); }});
}

void FacebookGraphNode::onGetAction(const JSONNode& answer) {
    nextPage_ = answer["paging"]["next"].value();
    previousPage_ = answer["paging"]["previous"].value();
    getActionCompleted.raise(answer);
}

void FacebookGraphNode::onPostAction(const JSONNode& answer) {
    if (answer != nullptr) setObjectId(answer["id"].value());
    // The id decides, not the answer alone: a new node that got none raises null, even if the
    // network did answer.
    postActionCompleted.raise(objectId_.empty() ? nullptr : answer);
}

}
