// The map in its scene: points for the levels, gifts at some of them, the player's figure on its way. A map's blueprint uses
// `live/chain/Map` and adds its pictures and points.
#pragma once

#include "live/events/framework/EventGift.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"
#include "live/events/levelschain/LevelsChainSingleEventViewLevelPoint.h"
#include "live/events/levelschain/MapTraveller.h"
#include "ui/widgets/TimerView.h"

namespace game {

class LevelsChainSingleEventView : public Scriptlet {
public:
    std::vector<Ref<LevelsChainSingleEventViewLevelPoint>> pointsForLevel; // in their order
    Vec2 start;                                                            // where the figure comes from
    Ref<MapTraveller> player;
    Ref<EventGift> rewardTemplate; // copied
    Ref<TimerView> timerView;
    std::string playKey = "play"; // what one does there

    // As the player saw it last.
    void init(const Ref<LevelsChainSingleEvent>& event);
    Steplet showWinAnimation(); // the points that were won since then
    Steplet showMoveAnimation();
    void setActiveLevel(Action<> play); // a tap on its point plays it
    void openGift(int mark);

    void onCreate() override;
    static void describe(Describe<LevelsChainSingleEventView>&);

private:
    Vec2 placeOf(int point) const;  // from 0
    Vec2 standsAt(int point) const; // the figure; -1 is the start
    void addGifts();

    Ref<LevelsChainSingleEvent> event_;
    std::map<int, Ref<EventGift>> gifts_; // by their marks
    int lastProgress_ = 0;
    int stands_ = -1; // at this point
};

}
