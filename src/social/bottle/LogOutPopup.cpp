/*
 * Asks whether the player really wants to log out and leaves the result in isLeaving_. onStart()
 * finds out whether a word has to be chosen first. If so, onLeave() sends it to Bottle Post, and
 * onWordChanged() closes the popup only if the word was taken; if not, onLeave() goes straight to
 * onWordChanged() with an empty refusal.
 */
#include "social/bottle/LogOutPopup.h"

#include "core/i18n/Localization.h"
#include "social/bottle/BottlePost.h"

namespace game {

DESCRIBE(LogOutPopup) {
    d.base<VexelUIPopup>();
    d.field("message", &LogOutPopup::message);
    d.field("refusalText", &LogOutPopup::refusalText);
    d.field("word", &LogOutPopup::word);
    d.field("leave", &LogOutPopup::leave);
    d.field("notYet", &LogOutPopup::notYet);
    d.call("Leave", &LogOutPopup::onLeave);
}

void LogOutPopup::onStart() {
    VexelUIPopup::onStart();
    auto post = BottlePost::current();
    needsWord_ = post && !post->knowsWord();
    message->text = Text::format(Localization::get(!post        ? "log_out_elsewhere"
                                                   : needsWord_ ? "log_out_choose"
                                                                : "log_out_known"),
                                 post ? post->name() : "");
    word->node()->setActive(needsWord_);
    word->onChange.add({this, [this] {
                            refusalText->text = "";
                            showWhetherFilled();
                        }});
    setBusy(false);
}

void LogOutPopup::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    showWhetherFilled();
}

void LogOutPopup::showWhetherFilled() {
    // An empty word holds the button back only where one has to be chosen.
    bool isReady = !isBusy_ && (!needsWord_ || !word->text().empty());
    leave->setActive(isReady);
    notYet->setActive(!isReady);
}

void LogOutPopup::onLeave() {
    auto post = BottlePost::current();
    if (isBusy_ || currentPopupState() == PopupState::Closed) return;
    if (!needsWord_ || !post) return onWordChanged("");
    refusalText->text = Localization::get("bottle_connecting");
    setBusy(true);
    post->changeWord(word->text(), {this, &LogOutPopup::onWordChanged});
}

void LogOutPopup::onWordChanged(const std::string& refusal) {
    // Has to come before closePopup(), as isReadyToClose() says no while isBusy_ is set.
    setBusy(false);
    isLeaving_ = refusal.empty();
    if (isLeaving_) return closePopup();
    // Only "BadWord" has a text of its own here; other refusals read as if no answer came.
    refusalText->text = Localization::get(refusal == "BadWord" ? "bottle_no_BadWord" : "bottle_no_Silent");
}

}
