/*
 * Collects daily parcels and gifts by tapping like a player. act() taps one lobby icon at a time,
 * and answer() then takes what the popup offers. The touches of both icons share one limit, which
 * end() looks at.
 */
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/DailyBonusPopup.h"
#include "live/bonuses/GiftRewardPopup.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// Takes the parcel of the day, and each box from the sea.
class BonusesHabit : public Habit {
public:
    bool needsBoards() const override { return false; }

    bool answer(const Popup& popup) override {
        // Both kinds of popup are claimed as answered even while no button can be tapped yet; the
        // buttons are tried again when it is asked anew.
        if (!dynamic_cast<const DailyBonusPopup*>(&popup) && !dynamic_cast<const GiftRewardPopup*>(&popup))
            return false;
        for (auto* place : {"Panel/Take", "Panel/Buttons/Take"}) // the second one beside a film
            if (auto take = popup.node()->at(place); take && take->isActiveInTree())
                Input::simulate().tap(take);
        return true;
    }

    bool act() override {
        auto icons = S::di<LobbyIconContainerManager>();
        for (auto* name : {"DailyBonus", "gift"}) {
            auto icon = icons ? icons->getIcon(name) : nullptr;
            // The limit is tested last, so hidden icons cost no touch. Twenty taps are made; the
            // twenty-first is merely counted, and that is how end() knows that an icon wouldn't go
            // away.
            if (!icon || !icon->node()->isActiveInTree() || ++touches_ > mostTouches) continue;
            Input::simulate().tap(icon->node());
            return true;
        }
        return false;
    }

    void end() override {
        if (touches_ > mostTouches) life.complain("a parcel or a box can't be taken");
    }

    static void describe(Describe<BonusesHabit>&);

private:
    static constexpr int mostTouches = 20; // in a visit

    int touches_ = 0;
};

DESCRIBE(BonusesHabit) { d.base<Habit>().creates<Habit>(); }

}

}
