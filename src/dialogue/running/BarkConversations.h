// The talks in bubbles, any number at a time. It sits beside the ParlivoController.
#pragma once

#include "dialogue/running/IBarkConversationController.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BarkConversations : public Scriptlet {
public:
    using Names = std::vector<std::string>;

    // The first actor begins; the others come along. All are busy until the end.
    void startBarkConversation(const std::string& title, const std::string& actorName,
                               const Names& additionalActorsNames = {}, int initialDialogueEntryId = -1,
                               bool startedByUser = false);
    // True when that person is free now.
    bool tryInterruptBarkConversation(const std::string& characterName);
    void pauseAllBarkConversations();
    void resumeAllBarkConversations();
    void stopAllBarkConversations();
    bool isAnyActive() const { return !controllers_.empty() || !starting_.empty(); }

    void onCreate() override;
    static void describe(Describe<BarkConversations>&);

private:
    using Controller = std::shared_ptr<IBarkConversationController>;
    struct Starting {
        Steplet steplet;
        Names names;
        bool isPaused = false;
    };

    Steplet start(std::string title, Names names, int initialDialogueEntryId, bool startedByUser);
    void stop(const Starting& one);
    void onEnded(const Controller& controller);

    std::map<std::string, Starting> starting_; // by title
    std::vector<Controller> controllers_;
};

}
