#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

// Tells of a new pig: from how much gold on it opens, and how much it holds.
class PiggyBankTutor : public SinglePlayerEventMainPopup {
public:
    Ref<Label> text;

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<PiggyBankTutor>&);
};

}
