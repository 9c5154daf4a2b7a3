// The cocktail: each won level adds one thing to it. At the marks on the way the islanders taste it and talk about that, if
// they are here, and the player gets what stands there.
#pragma once

#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

namespace game {

class CocktailEventController : public SinglePlayerEventWithSubTargets {
public:
    // A pref: its talk was heard.
    static constexpr const char* firstCocktailHappens = "first_cocktail_happens";

    // Talks: of the first run ever, of each later one, of a run that ends too early, and one for each reward.
    std::string firstStartScreenplay = "event_meeting", nextStartScreenplay = "event_next_start",
                loseScreenplay = "event_lose";
    std::vector<std::string> winScreenPlays;
    Ref<SceneNode> rewardBlueprint; // a PopupRewardObject

    void init() override;
    void debugSetProgress(int progress) override; // as by won levels: they taste it
    static void describe(Describe<CocktailEventController>&);

protected:
    int storedLevels(const SharedRun& run) const override { return addedLevels(run); }
    bool hasStart() const override; // nobody is away who tells of it, and nothing was tasted yet
    void showStart(Action<> done) override;
    void showEnd(Action<> done) override;
    void openRewardPopup(Action<> onClosed) override;

private:
    std::string startTalk() const;
};

}
