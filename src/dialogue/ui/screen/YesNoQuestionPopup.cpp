/*
 * Both buttons lead to one close(), which stores the answer before onCloseButton() runs, so that
 * answer() already gives it during the closing; until then the default answer stands.
 */
#include "dialogue/ui/screen/YesNoQuestionPopup.h"

namespace game {

DESCRIBE(YesNoQuestionPopup) {
    d.base<VexelUIPopup>().implements<IQuestionPopup>();
    d.field("acceptButton", &YesNoQuestionPopup::acceptButton);
    d.field("rejectButton", &YesNoQuestionPopup::rejectButton);
}

void YesNoQuestionPopup::onCreate() {
    VexelUIPopup::onCreate();
    acceptButton->onClick.add({this, [this] { close(0); }});
    rejectButton->onClick.add({this, [this] { close(1); }});
}

void YesNoQuestionPopup::close(int answer) {
    answer_ = answer;
    onCloseButton();
}

}
