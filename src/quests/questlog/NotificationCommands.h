// Directions for the cards that tell of new quests.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

// "ShowQuestNotification(left,campfire,hut_weeds)": their cards slide in from that side, once nobody speaks.
class SequencerCommandShowQuestNotification : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandShowQuestNotification>&);

protected:
    void play(const Value&) override;
};

// "HideQuestNotification(2)": after two seconds. Before that they go when the conversation ends.
class SequencerCommandHideQuestNotification : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandHideQuestNotification>&);

protected:
    void play(const Value&) override { hide(getParameterAsFloat(0)); }
    void makeFastForward() override { hide(0); }

private:
    void hide(float delay);
};

}
