/*
 * Joins the friends and their letters in one window and keeps a badge with the number of waiting
 * letters current, by asking the letter box again at intervals and recounting when it reports a
 * change.
 */
#include "social/windows/FriendsPopup.h"

#include "core/registry/ComponentProvider.h"
#include "social/windows/LettersTab.h"

namespace game {

DESCRIBE(FriendsPopup) {
    d.base<VexelUIPopup>();
    d.field("friendsTab", &FriendsPopup::friendsTab);
    d.field("lettersTab", &FriendsPopup::lettersTab);
    d.field("badge", &FriendsPopup::badge);
    d.field("count", &FriendsPopup::count);
}

// onStart() reads the flag once, so the returned action has to run before it to have any effect.
Action<Ref<Popup>> FriendsPopup::letters() {
    return [](const Ref<Popup>& popup) {
        if (auto friends = popup.as<FriendsPopup>()) friends->beginsWithLetters_ = true;
    };
}

void FriendsPopup::onStart() {
    VexelUIPopup::onStart();
    tabs_ = std::make_unique<TabsController>();
    // The page to begin with goes in first and then once more in its usual place: with the flag
    // set the order is letters, friends, letters.
    for (auto& tab : {beginsWithLetters_ ? lettersTab : friendsTab, friendsTab, lettersTab}) tabs_->add(tab);
    auto box = D::i<SocialRequestController>();
    if (!box) return;
    listen(box->changed, {this, &FriendsPopup::countLetters});
    countLetters();
}

void FriendsPopup::onEnable() {
    // watch() uses the box without checking for it, so it isn't started when there is none.
    if (D::i<SocialRequestController>()) startSteplet(watch());
}

Steplet FriendsPopup::watch() {
    for (;;) {
        D::i<SocialRequestController>()->refresh();
        co_yield RealSeconds{lookAgain};
    }
}

void FriendsPopup::countLetters() {
    size_t letters = LettersTab::waiting().size();
    badge->setActive(letters > 0);
    count->text = letters > 99 ? "99" : std::to_string(letters);
}

}
