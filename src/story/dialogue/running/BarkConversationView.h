#pragma once

#include "story/dialogue/running/ConversationView.h"

namespace game {

// Shows a conversation in bubbles. A line is over when it could be read; nobody needs to tap.
class BarkConversationView : public ConversationView {
public:
    void onConversationContinue(bool isBlobTimeOut) override;
    void close() override;
    void pauseBarkConversation();
    void resumeBarkConversation(); // the line is shown anew

    static void describe(Describe<BarkConversationView>&);

protected:
    bool isBark() const override { return true; }
};

}
