// A new face, which the player may put on at once.
#pragma once

#include "live/events/battlepass/RuxaBattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class BattlePassEventNewAvatarPopup : public SinglePlayerEventStartPopup {
public:
    OnOffObjects newAvatarApply; // on once it is worn

    void objectiveInit(const PopupArguments& arguments) override;
    bool onPlayButtonClicked() override;
    static void describe(Describe<BattlePassEventNewAvatarPopup>&);

private:
    Ref<RuxaBattlePassEvent> battlePass_;
};

}
