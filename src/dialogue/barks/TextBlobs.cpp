#include "dialogue/barks/TextBlobs.h"

#include "core/i18n/Localization.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(TextBlob) {
    d.base<Scriptlet>();
    d.field("label", &TextBlob::label);
    d.field("tween", &TextBlob::tween);
}
DESCRIBE(SimpleTextBlob) { d.base<TextBlob>(); }
DESCRIBE(NewDayBlob) {
    d.base<TextBlob>();
    d.field("number", &NewDayBlob::number);
}

void TextBlob::appear() {
    node()->setActive(true);
    if (tween) tween->playForward();
}

void TextBlob::hide(Action<> onHidden) {
    Action<> gone{this, [this, onHidden] {
                      onHidden();
                      destroy(node());
                  }};
    if (!tween || !isActive()) return gone();
    tween->addOnFinished(gone);
    tween->playReverse();
}

void SimpleTextBlob::show(const std::string& text) {
    label->text = text;
    appear();
}

void NewDayBlob::show(int day) {
    auto record = DialogueDatabaseController::instance()->masterDatabase()->getLocation(day);
    label->text = record ? parlivo::Field::lookupLocalizedValue(record->fields, "Title") : "";
    if (number) number->text = Text::format(Localization::get("story_day"), day);
    appear();
}

}
