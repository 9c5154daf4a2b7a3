// A spare life that lies in the list of tasks until the next morning.
#pragma once

#include "quests/questlog/QuestTemplate.h"
#include "ui/tweens/UITweener.h"
#include "ui/widgets/ResourceView.h"
#include "ui/widgets/TimerView.h"

namespace game {

class LifeQuestTemplate : public QuestTemplate {
public:
    Ref<TimerView> timerView;        // how long it is still there
    Ref<UITweener> lifeAtMaxTweener; // there is no room for it
    Ref<ResourceView> life;

    Event<Ref<LifeQuestTemplate>> takeButtonClicked;

    void initLifeQuest(const Service<ITimer>& timer) { timerView->init(timer); }
    void onLifeAtMax();

    void onCreate() override;
    static void describe(Describe<LifeQuestTemplate>&);
};

}
