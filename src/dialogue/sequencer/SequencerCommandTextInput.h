// "TextInput(Text Field UI,label,variable)": the player types what the story remembers. May be followed by the greatest
// length, and by "clear" for an empty field. Nothing hurries it: it waits for the player.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class SequencerCommandTextInput : public SequencerCommand {
public:
    static constexpr const char* popupName = "DialoguesInputFieldPopup/InputFieldPopup";
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandTextInput>&);

protected:
    void play(const Value&) override;
};

}
