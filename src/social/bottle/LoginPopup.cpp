/*
 * Runs the log-in form in one of two modes, which onStart() picks by isConnected_: connecting with
 * a name and a word, or changing the word of who is connected. An offer from Bottle Post fills the
 * gaps by fillIn(). onConnect() leads to send(), directly or through the question of ask(), and
 * onAnswer() closes the window or shows what came of it. isBusy_ keeps a second request from going
 * out, and isLeft() drops answers that come after the window was closed.
 */
#include "social/bottle/LoginPopup.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "social/bottle/BottlePost.h"

namespace game {

DESCRIBE(LoginPopup) {
    d.base<VexelUIPopup>();
    d.field("name", &LoginPopup::name);
    d.field("word", &LoginPopup::word);
    d.field("wordCaption", &LoginPopup::wordCaption);
    d.field("message", &LoginPopup::message);
    d.field("connect", &LoginPopup::connect);
    d.field("connectText", &LoginPopup::connectText);
    d.field("laterText", &LoginPopup::laterText);
    d.field("rule", &LoginPopup::rule);
    d.field("form", &LoginPopup::form);
    d.field("question", &LoginPopup::question);
    d.field("questionText", &LoginPopup::questionText);
    d.call("Connect", &LoginPopup::onConnect);
    d.call("OtherIsland", &LoginPopup::onOtherIsland);
    d.call("Stay", &LoginPopup::onStay);
}

void LoginPopup::onStart() {
    VexelUIPopup::onStart();
    auto post = BottlePost::current();
    if (!post) return closePopup(); // another network has its own window
    isConnected_ = bool(post->session());
    name->setText(post->name());
    name->readOnly = isConnected_;
    wordCaption->text = Localization::get(isConnected_ ? "bottle_new_word" : "bottle_word");
    laterText->text = Localization::get(isConnected_ ? "bottle_close" : "bottle_not_now");
    for (auto& field : {name, word}) field->onChange.add({this, &LoginPopup::onEdited});
    // Sets the first rule and empties the message, so it comes before offer(), whose answer may
    // write a message that has to stay.
    onEdited();
    setBusy(false);
    post->offer(
        {this, [this](const JSONNode& offer) { fillIn(offer["name"].value(), offer["word"].value()); }});
    constexpr double unnoticed = 0.5; // most servers have answered by then
    Tween::call(node(), unnoticed, {this, &LoginPopup::showThatNameIsComing}).realTime();
}

void LoginPopup::onFrame() {
    // With neither field in focus there is nothing to move from, and with a read-only name there
    // is no second field to go to.
    if (!Input::keyWentDown(Key::Tab) || name->readOnly || name->isFocused() == word->isFocused()) return;
    auto [from, to] = name->isFocused() ? std::pair(name, word) : std::pair(word, name);
    from->end();
    to->focus();
}

void LoginPopup::showThatNameIsComing() {
    // If the offer was quicker, there is a name by now, or a message that says why not, and this
    // changes nothing.
    if (name->text().empty() && message->text.empty()) message->text = Localization::get("bottle_looking");
}

// Not over what is there. Who was connected before needs the old word, and no new one.
void LoginPopup::fillIn(const std::string& freeName, const std::string& freeWord) {
    // A name typed while the offer was on its way drops the whole offer, the word too. Who is
    // connected has a name already, but passes this check to get the word.
    if (isLeft() || (!isConnected_ && !name->text().empty())) return;
    if (!isConnected_) name->setText(freeName);
    if (word->text().empty()) word->setText(freeWord);
    // Still no name means that the offer brought none, which is shown like a missing answer.
    if (name->text().empty()) message->text = Localization::get("bottle_no_Silent");
}

// What was said is about the texts before. The word of who is connected is an offer until it was changed.
void LoginPopup::onEdited() {
    message->text = "";
    rule->text = Localization::get(isConnected_ ? "bottle_rule_change" : "bottle_rule");
    showWhetherFilled();
}

void LoginPopup::showWhetherFilled() {
    connect->interactable = !isBusy_ && !name->text().empty() && !word->text().empty();
}

void LoginPopup::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    showWhetherFilled();
    connectText->text = Localization::get(isBusy         ? "bottle_connecting"
                                          : isConnected_ ? "bottle_change"
                                                         : "bottle_connect");
}

void LoginPopup::onConnect() {
    auto post = BottlePost::current();
    if (isBusy_ || isLeft() || !post) return;
    std::string island = post->islandName();
    // Case doesn't count. If the island here is of "Coral", then "coral" is sent at once, while
    // "Shell" brings the question first.
    bool isOther = !isConnected_ && !island.empty() && Text::lower(island) != Text::lower(name->text());
    // agreed_ keeps the very name that the player said yes to. A second try with it after a
    // refusal isn't asked about again, but another name is.
    if (isOther && agreed_ != name->text())
        ask(island);
    else
        send();
}

void LoginPopup::ask(const std::string& islandName) {
    questionText->text = Text::format(Localization::get("bottle_other_island"), islandName, name->text());
    form->setActive(false);
    question->setActive(true);
    asked_ = Time::real();
}

// The second tap of two was meant for the form.
bool LoginPopup::isRead() const {
    constexpr double glance = 0.5; // seconds
    // Asked at 12.0, a tap at 12.4 is ignored and one at 12.6 counts. Real time is used on both
    // sides, so the two can be compared.
    return Time::real() > asked_ + glance;
}

void LoginPopup::onStay() {
    if (!isRead()) return;
    question->setActive(false);
    form->setActive(true);
}

void LoginPopup::onOtherIsland() {
    if (!isRead()) return;
    // Brings the form back, so that its message and button can show how the request goes. Its own
    // check of isRead() passes too, since asked_ is unchanged.
    onStay();
    agreed_ = name->text();
    if (!isBusy_ && !isLeft()) send();
}

void LoginPopup::send() {
    auto post = BottlePost::current();
    // Comes before the request, so that an answer given within the call itself would still find
    // isBusy_ set and end it in onAnswer().
    setBusy(true);
    message->text = "";
    const Action<std::string> answered{this, &LoginPopup::onAnswer};
    isConnected_ ? post->changeWord(word->text(), answered)
                 : post->connect(name->text(), word->text(), answered);
}

void LoginPopup::onAnswer(const std::string& refusal) {
    if (isLeft()) return;
    setBusy(false);
    if (refusal.empty() && !isConnected_) return closePopup();
    // The word is now one that the player has set, so the rule for a mere offer no longer fits.
    if (refusal.empty()) rule->text = Localization::get("bottle_rule");
    std::string key = refusal.empty() ? "bottle_changed" : "bottle_no_" + refusal;
    std::string text = Localization::get(key);
    // A refusal that has no text gives its own key back, so the player reads the text for silence
    // and not a bare "bottle_no_" key.
    message->text = text == key ? Localization::get("bottle_no_Silent") : text;
}

void LoginPopup::onDestroy() {
    VexelUIPopup::onDestroy();
    // Done on the way out whatever the outcome was, or those who asked for a log-in and got none
    // would wait on.
    if (auto post = BottlePost::current()) post->onWindowClosed();
}

}
