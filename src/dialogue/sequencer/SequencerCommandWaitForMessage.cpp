/*
 * Listens to the Sequencer's messages from play() on, and stops at one that equals the first
 * argument exactly, upper and lower case included.
 */
#include "dialogue/sequencer/SequencerCommandWaitForMessage.h"

#include "dialogue/sequencer/Sequencer.h"

namespace game {

DESCRIBE(SequencerCommandWaitForMessage) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandWaitForMessage::play(const Value&) {
    listen(Sequencer::messageSent, {this, &SequencerCommandWaitForMessage::onMessage});
}

void SequencerCommandWaitForMessage::onMessage(const std::string& text) {
    if (text == getParameter(0)) stop();
}

}
