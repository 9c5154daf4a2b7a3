/*
 * Fills one line of the task list from a quest: picture and price come from the quest itself,
 * title and description from the dialogue database under the same name. The caller sets the
 * remaining parts, such as the time and the bar.
 */
#include "story/quests/TaskRow.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "story/dialogue/database/DialogueDatabaseController.h"

namespace game {

DESCRIBE(TaskRow) {
    d.base<Scriptlet>();
    d.field("picture", &TaskRow::picture);
    d.field("title", &TaskRow::title);
    d.field("about", &TaskRow::about);
    d.field("price", &TaskRow::price);
    d.field("open", &TaskRow::open);
    d.field("building", &TaskRow::building);
    d.field("buttonText", &TaskRow::buttonText);
    d.field("time", &TaskRow::time);
    d.field("bar", &TaskRow::bar);
}

void TaskRow::show(const StoryQuests::Quest* quest) {
    // A null quest hides the whole line, and the old contents stay in it unseen.
    node()->setActive(quest);
    if (!quest) return;
    picture->sprite = Assets::load<Sprite>(quest->picture);
    auto record = DialogueDatabaseController::instance()->masterDatabase()->getQuest(quest->name);
    auto text = [&](const char* field) {
        // A quest without a record in the database gets empty texts, but still its picture and
        // price.
        return record ? parlivo::Field::lookupLocalizedValue(record->fields, field) : "";
    };
    title->text = text("Title");
    if (about) about->text = text("Description");
    if (price) price->text = Text::toText(quest->stars);
}

}
