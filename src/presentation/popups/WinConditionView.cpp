/*
 * Fills one sign with the pictures and the amount of a goal, and switches its marks.
 */
#include "presentation/popups/WinConditionView.h"

namespace game {

DESCRIBE(WinConditionView) {
    d.base<Scriptlet>();
    d.field("elementPos", &WinConditionView::elementPos);
    d.field("countLabel", &WinConditionView::countLabel);
    d.field("completeChecker", &WinConditionView::completeChecker);
    d.field("failChecker", &WinConditionView::failChecker);
}

void WinConditionView::show(const std::vector<std::string>& views, const std::string& count) {
    elementPos->show(views);
    countLabel->text = count;
}

// Exactly one of the two marks is seen afterwards. show() doesn't touch them, so an unmarked sign
// keeps what its template has.
void WinConditionView::mark(bool isCompleted) {
    if (completeChecker) completeChecker->setActive(isCompleted);
    if (failChecker) failChecker->setActive(!isCompleted);
}

}
