// A blender beside the window that opens a level: how full it is, which gifts stand at its marks, and how long it is there.
#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/base/Curve.h"
#include "engine/ui/Image.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "ui/widgets/TimerView.h"

namespace game {

class Blender : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    struct GiftItem {
        Ref<SceneNode> check = {}, gift = {}; // taken, and still to come; either may be missing
        int level = 0;                        // the progress at which it is earned
        Ref<Animator> animator = {};
        void setActive(bool isTaken) const;
        static void describe(Describe<GiftItem>&);
    };
    std::vector<GiftItem> gifts;
    Ref<Image> blenderForeground;
    Curve curve = Curve::linear(0, 0, 1, 1); // from the share that is done to how much of the picture is seen
    Ref<TimerView> timerView;                // optional

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void setBlenderProgress(float progress); // 0 to 1
    virtual void setGiftProgress(int progress);

    static void describe(Describe<Blender>&);

protected:
    const Ref<BaseSinglePlayerEvent>& eventController() const { return event_; }
    float progressPerLevel() const { return 1 / float(event_->maxProgress()); }
    virtual int firstProgress() const { return event_->levelsProgress(); } // that is seen

private:
    void onCocktailTimeout(ITimer*) { node()->setActive(false); }

    Ref<BaseSinglePlayerEvent> event_;
};

}
