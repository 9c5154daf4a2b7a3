/*
 * Lays a lesson over the quest log by showing a working copy of one row on top. init() builds it,
 * and a press on the copy's button takes it down and calls onPressed.
 */
#include "quests/questlog/QuestLogOnQuestHint.h"

#include "core/i18n/Localization.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(QuestLogOnQuestHint) {
    d.base<Scriptlet>();
    d.field("questTemplateParent", &QuestLogOnQuestHint::questTemplateParent);
    d.field("arrowContainer", &QuestLogOnQuestHint::arrowContainer);
    d.field("text", &QuestLogOnQuestHint::text);
}

// A copy of the row lies above the darkness.
void QuestLogOnQuestHint::init(Ref<QuestTemplateExtended> entry, const std::string& key, Action<> onPressed) {
    node()->setActive(true);
    text->text = Localization::get(key);
    auto copy = instantiate(entry->node(), questTemplateParent)->get<QuestTemplateExtended>();
    // The copy has another parent, so it takes over the original's position. The arrow is placed
    // after that, because it reads the position of the copy's own button.
    copy->node()->setPosition(entry->node()->position());
    copy->show(entry->info(), true);
    arrowContainer->setPosition(copy->abandonButton->node()->position());
    Tween::alpha(node(), 1, 0.3).from(0).realTime();
    copy->doItClicked.add({this, [this, copy, onPressed] {
                               // The copy and the overlay are gone before onPressed runs, so
                               // whatever it opens isn't covered by them.
                               destroy(copy->node());
                               node()->setActive(false);
                               onPressed();
                           }});
}

}
