// Commands that open popups and wait for the player.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "engine/base/Lock.h"
#include "ui/popups/Popup.h"

namespace game {

// "ShowPopup(NewAward,true,50)": what follows is given to the popup. With "false" nobody waits for its end. People who talk
// step aside meanwhile, and go on afterwards.
class SequencerCommandShowPopup : public SequencerCommand {
public:
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandShowPopup>&);

protected:
    void play(const Value&) override;
    void open(const std::string& popupName, bool waitForClosing, const PopupArguments& arguments);
    void onCompleted();
};

// The same under another name
class SequencerCommandFMShowPopup : public SequencerCommandShowPopup {
public:
    static void describe(Describe<SequencerCommandFMShowPopup>&);
};

// "GiveReward(day_1)": shows what is in that product.
class SequencerCommandGiveReward : public SequencerCommandShowPopup {
public:
    static constexpr const char* rewardPopupName = "RewardPopup";
    static void describe(Describe<SequencerCommandGiveReward>&);

protected:
    void play(const Value&) override;
};

// "LocationFinishPopup()": the postcard at a day's end, with a picture of the island as it is now. With "3" the island is
// seen alone for three seconds before.
class SequencerCommandLocationFinishPopup : public SequencerCommand {
public:
    std::string popupResource = "CompleteLocation/CompleteLocation";
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandLocationFinishPopup>&);

protected:
    void play(const Value&) override;

private:
    Steplet takePicture();
    static void showSkipButton(bool isShown);
};
class SequencerCommandShowLocationFinishPopup : public SequencerCommandLocationFinishPopup {
public:
    static void describe(Describe<SequencerCommandShowLocationFinishPopup>&);
};

// "ShowLobbyScreenplayButton(letter)": until the player has tapped that picture
class SequencerCommandShowLobbyScreenplayButton : public SequencerCommand {
public:
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandShowLobbyScreenplayButton>&);

protected:
    void play(const Value&) override;
};

}
