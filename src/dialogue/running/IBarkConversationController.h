// Walks through a talk in bubbles, while the player does something else.
#pragma once

#include "dialogue/running/IConversationController.h"

namespace game {

class BarkConversationView;

class IBarkConversationController : public virtual IConversationController {
public:
    virtual const std::string& actorName() const = 0; // who begins
    virtual const std::vector<std::string>& additionalActorsNames() const = 0;

    virtual void pauseBarkConversation() = 0;
    virtual void resumeBarkConversation() = 0;
    virtual void closeAndResetCharacters() = 0;
    // Ends it if the present line allows that. True when the people are free for something else.
    virtual bool tryInterrupt() = 0;
};

// What a talk in bubbles is made of.
struct BarkConversationStart {
    std::shared_ptr<parlivo::ConversationModel> model;
    Ref<BarkConversationView> view;
    bool alwaysForceResponseMenu = false;
    Action<std::shared_ptr<IBarkConversationController>> ended;
    std::string actorName;
    std::vector<std::string> additionalActorsNames;
    bool startedByUser = false;
};

}
