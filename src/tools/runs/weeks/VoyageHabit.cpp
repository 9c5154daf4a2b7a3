/*
 * Takes gifts and the ticket from the voyage's windows and checks the boat's way against a count
 * of its own. While the event counts, a started level adds a try, a won one turns the tries into
 * miles, and end() compares the sum with how far the event has moved since the first start of this
 * visit. The tries stand in the diary because a level may be lost in one visit and won in another.
 */
#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "goods/billing/ToyStoreWindow.h"
#include "level/Events.h"
#include "live/events/battlepass/BattlePassEventBuyTicketPopup.h"
#include "live/events/battlepass/BattlePassEventMainPopup.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tools/runs/weeks/Habit.h"

namespace game {

namespace {

// Takes the gifts of the voyage, and buys its ticket on the tenth day if this player buys it. The boat has to be where the won
// levels bring it.
class VoyageHabit : public Habit {
public:
    void begin() override {
        subscribe<LevelStarted>({this, [this](const LevelStarted&) { countTry(); }});
        subscribe<LevelWon>({this, [this](const LevelWon&) { countWin(); }});
    }

    bool answer(const Popup& popup) override {
        // The store window is looked for in the scene, whatever popup was passed, and so goes
        // before the others.
        if (auto store = Scenes::find<ToyStoreWindow>()) return tap(store->node()->at("Slide/Sheet/BuyNow"));
        if (auto* ticket = dynamic_cast<const BattlePassEventBuyTicketPopup*>(&popup)) {
            // An aborted purchase is remembered for the rest of the visit; otherwise wantsTicket()
            // would send the bot back to the button.
            isStoreSilent_ |= ticket->productController->isAborted();
            return wantsTicket() && tap(popup.node()->at("Panel/Buy"));
        }
        auto chart = dynamic_cast<const BattlePassEventMainPopup*>(&popup);
        if (!chart || !voyage()) return false;
        // One gift a call: the first tap returns, and the other gifts wait for the next call.
        for (auto& stop : chart->rewardContainers())
            for (bool isGold : {false, true})
                if (voyage()->rewardCanBeReceived(stop->index(), isGold) &&
                    tap(stop->viewOf(isGold)->receiveRewardButton->node()))
                    return true;
        return wantsTicket() && tap(popup.node()->at("Panel/Buy/Button"));
    }

    void end() override {
        if (milesBefore_ && miles() && *miles() != *milesBefore_ + won_)
            life.complain(
                Text::format("the boat has come {0} miles, and not {1}", *miles() - *milesBefore_, won_));
    }

    static void describe(Describe<VoyageHabit>&);

private:
    static constexpr int dayOfTicket = 9; // from 0

    static Ref<BattlePassEvent> voyage() {
        auto event = D::i<SinglePlayerEventManager>()->getEventByName("battlePass").as<BattlePassEvent>();
        return event && event->isReallyActivated() ? event : nullptr;
    }
    bool wantsTicket() const {
        return life.buys == "ticket" && life.day >= dayOfTicket && !isStoreSilent_ && voyage() &&
               !voyage()->isGoldStatus();
    }

    // From the harbour on; none while nothing counts.
    static std::optional<int> miles() {
        auto event = voyage();
        if (!event || event->isNotReadyForIngame()) return {};
        int miles = event->levelsProgress();
        auto stages = event->getParameters().toJson("stages").childs();
        // Finished stages are added whole: with stages of 10 and 15, index 1 and progress 4 make
        // 14.
        for (int i = 0; i < event->currentStageIndex(); ++i) miles += stages.at(size_t(i)).asInt();
        return miles;
    }

    void countTry() {
        if (!miles()) return;
        // Taken at the first start, before a win can change it; without a start in this visit,
        // end() has nothing to compare.
        if (!milesBefore_) milesBefore_ = miles();
        // As the calendar has it: who sets the clock sees another end, but it is the same voyage.
        std::string end = D::i<IPersistentPrefs>()->getString(voyage()->name() + "LastRunEnd", "");
        if (life.diary["voyage"].value() != end) life.diary["tries"] = 0; // another one has begun
        life.diary["voyage"] = end;
        life.diary["tries"] = life.diary["tries"].asInt() + 1;
    }
    void countWin() {
        if (!miles()) return;
        static constexpr std::array miles{3, 2, 1}; // by tries
        // A win without a counted try is taken for a first try, and a fifth try gives as much as
        // the third, 1 mile.
        size_t tries = size_t(std::clamp(life.diary["tries"].asInt(), 1, int(miles.size())));
        won_ += miles[tries - 1];
        life.diary["tries"] = 0;
    }

    static bool tap(const Ref<SceneNode>& node) { // false: it can't be touched now
        auto button = node ? node->get<Button>() : nullptr;
        if (!button || !button->isUsable()) return false;
        Vec2 place = InputScript::locate(*node);
        // A place beyond the left or right edge counts as not touchable, so answer() goes on to
        // another gift.
        if (place.x < 0 || place.x > Screen::size().x) return false;
        Input::simulate().tap(place);
        return true;
    }

    std::optional<int> milesBefore_;
    int won_ = 0; // miles in this visit
    bool isStoreSilent_ = false;
};

DESCRIBE(VoyageHabit) { d.base<Habit>().creates<Habit>(); }

}

}
