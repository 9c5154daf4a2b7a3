// The view of this game's conversations. What happens during a line that can't be interrupted runs twice as fast with
// each tap, up to four times.
#pragma once

#include "dialogue/running/ConversationView.h"
#include "engine/base/Lock.h"

namespace game {

class FMConversationView : public ConversationView {
public:
    void close() override;
    static void describe(Describe<FMConversationView>&);

protected:
    void showSubtitle() override;
    void fastForwardEntry(bool isAutomatic) override;

private:
    void setSpeed(int factor);

    Lock speed_;
    int factor_ = 1;
};

}
