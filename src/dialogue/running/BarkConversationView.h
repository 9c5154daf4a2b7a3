// Shows a conversation in bubbles. A line is over when it could be read; nobody needs to tap.
#pragma once

#include "dialogue/running/ConversationView.h"

namespace game {

class BarkConversationView : public ConversationView {
public:
    void onConversationContinue(bool isBlobTimeOut) override;
    void close() override;
    void pauseBarkConversation();
    void resumeBarkConversation(); // a line that nobody had time to read is shown anew, once

    static void describe(Describe<BarkConversationView>&);

protected:
    void showSubtitle() override;
    bool isBark() const override { return true; }

private:
    std::shared_ptr<Subtitle> shown_, repeated_;
    double shownSince_ = 0;
    bool wasRead_ = false; // before the pause
};

}
