// Tells of a pig that is new, or that nobody has opened.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

class PiggyBankTutor : public SinglePlayerEventMainPopup {
public:
    Ref<Label> text;
    // {0} gold from which it opens, {1} what it holds, {2} what is in it.
    std::string textKey = "SafeTutorText";

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<PiggyBankTutor>&);
};

}
