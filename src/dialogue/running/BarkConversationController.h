// It begins once those who speak have nothing else to do, and chooses by chance where several lines may follow.
#pragma once

#include "dialogue/running/ConversationController.h"
#include "dialogue/running/IBarkConversationController.h"
#include "engine/base/Random.h"

namespace game {

class BarkConversationController : public ConversationController, public virtual IBarkConversationController {
public:
    std::string conversationStartMessageString() const override { return "OnBarkConversationStart"; }
    std::string conversationEndMessageString() const override { return "OnBarkConversationEnd"; }
    const std::string& actorName() const override { return start_.actorName; }
    const std::vector<std::string>& additionalActorsNames() const override {
        return start_.additionalActorsNames;
    }

    void begin(BarkConversationStart start);
    void pauseBarkConversation() override;
    void resumeBarkConversation() override;
    void closeAndResetCharacters() override { close(false); }
    bool tryInterrupt() override;

protected:
    // Calls onActorIdle() for each that is free, now or later.
    virtual void freeActors();
    virtual void onEntrySpoken(const std::shared_ptr<Subtitle>&) {}
    void onActorIdle();
    std::vector<std::string> allActors() const;
    const BarkConversationStart& beginning() const { return start_; }

    void onFinishedSubtitle() override;
    void doEndConversationCallback() override;

private:
    void tryToStart();

    static inline Random chance_{1}; // its own, so that it changes no game
    BarkConversationStart start_;
    int busyActors_ = 0;
    bool isPaused_ = false;
};

// People of the island first end what they do and come together.
class FMBarkConversationController : public BarkConversationController {
public:
    void closeAndResetCharacters() override;

protected:
    void freeActors() override;
    void onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle) override;
};

}
