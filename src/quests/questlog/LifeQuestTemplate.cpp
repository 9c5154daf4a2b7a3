/*
 * Passes a click on the row's button on as takeButtonClicked, with the row itself, so that one
 * listener can serve many rows.
 */
#include "quests/questlog/LifeQuestTemplate.h"

namespace game {

DESCRIBE(LifeQuestTemplate) {
    d.base<QuestTemplate>();
    d.field("timerView", &LifeQuestTemplate::timerView);
    d.field("lifeAtMaxTweener", &LifeQuestTemplate::lifeAtMaxTweener);
    d.field("life", &LifeQuestTemplate::life);
}

void LifeQuestTemplate::onCreate() {
    abandonButton->onClick.add({this, [this] { takeButtonClicked.raise(this); }});
}

void LifeQuestTemplate::onLifeAtMax() {
    // Rewinding first lets each further click play the refusal from its start.
    lifeAtMaxTweener->resetToBeginning();
    lifeAtMaxTweener->playForward();
}

}
