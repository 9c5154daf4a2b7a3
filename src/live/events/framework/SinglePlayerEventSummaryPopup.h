// The last word of a run: how far the player came, what it gave, and when the event is back.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/framework/EventGiftsBar.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class SinglePlayerEventSummaryPopup : public SinglePlayerEventStartPopup {
public:
    Ref<Label> doneLabel;
    std::string doneKey; // of its text: {0} what is done, {1} all
    Ref<EventGiftsBar> gifts;
    Ref<ResourceViewFactoryMap> goods;
    Ref<Label> backLabel;              // "Back on Thursday"
    float goodsRoom = 0, backRoom = 0; // so much lower is the window without them

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<SinglePlayerEventSummaryPopup>&);

private:
    std::string backText() const; // empty: nobody knows
    void closeGaps(bool hasGoods);
};

}
