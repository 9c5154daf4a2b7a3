// Something that the player has done in this game, told on the own page.
#pragma once

#include "net/social/FacebookGraphNode.h"

namespace game {

class FacebookCustomStories : public FacebookGraphNode {
public:
    const std::string applicationNamespace, actionType;

    FacebookCustomStories(std::string applicationNamespace, std::string actionType)
        : applicationNamespace(std::move(applicationNamespace)), actionType(std::move(actionType)) {}

    void post(const Parameters& parameters) override {
        postTo("me/" + applicationNamespace + ":" + actionType, parameters);
    }
};

}
