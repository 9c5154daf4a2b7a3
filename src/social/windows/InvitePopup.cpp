/*
 * Lets the player choose who gets a letter of the type in type_ and sends it to all of them in one
 * request. show() rebuilds people_ from the friends of the network, the letters already sent and
 * the known progress, and it runs at the start and again whenever the friends or the letters
 * change. The rows refer to people_ by index, and a tap flips the mark there. onSend() collects
 * the marked ones, and onSent() gets the answer, which closes the window or leaves it open for
 * another try.
 */
#include "social/windows/InvitePopup.h"

#include "core/i18n/Localization.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "social/friends/PlayerLevel.h"
#include "social/friends/UserProgressController.h"
#include "social/letters/SocialRequestController.h"
#include "social/windows/PersonRow.h"

namespace game {

DESCRIBE(InvitePopup) {
    d.base<VexelUIPopup>();
    d.field("title", &InvitePopup::title);
    d.field("nobody", &InvitePopup::nobody);
    d.field("list", &InvitePopup::list);
    d.field("send", &InvitePopup::send);
    d.field("good", &InvitePopup::good);
    d.call("onSend", &InvitePopup::onSend);
}

// The type travels through objectiveInit(), the same way as arguments given on opening. Without it
// type_ stays "ask_invite".
Action<Ref<Popup>> InvitePopup::askForLives() {
    return [](const Ref<Popup>& popup) { popup->objectiveInit({Value(std::string("ask_life"))}); };
}

void InvitePopup::objectiveInit(const PopupArguments& arguments) {
    if (!arguments.empty()) type_ = arguments[0].as<std::string>();
}

void InvitePopup::onStart() {
    VexelUIPopup::onStart();
    // Either service may be missing. show() copes with that too and then presents an empty list.
    if (auto letters = D::i<SocialRequestController>()) listen(letters->changed, {this, &InvitePopup::show});
    if (auto social = D::i<ISocialNetworkService>())
        listen(social->friendsListLoaded(), {this, &InvitePopup::show});
    show();
}

// Whoever has such a letter already isn't asked again. Ticks that the player has taken off stay off.
void InvitePopup::show() {
    bool isInvitation = type_ == "ask_invite";
    title->text = Localization::get(isInvitation ? "invite_friends" : "ask_for_lives");
    auto social = D::i<ISocialNetworkService>();
    auto letters = D::i<SocialRequestController>();
    auto all = social ? social->getCachedFriends(isInvitation ? FriendsType::InvitableFriends
                                                              : FriendsType::InAppFriends)
                      : std::nullopt;
    // Only the marks taken off are remembered, since people_ is built anew below and whoever is
    // new there begins ticked. People are recognized by the address of their user object, so a
    // friend who comes back as another object is ticked again.
    std::set<const ISocialUser*> unticked;
    for (auto& one : people_)
        if (!one.marked) unticked.insert(one.user().get());
    people_.clear();
    if (all && letters)
        for (auto& user : letters->filterUsersByOutgoingRequests(type_, *all)) {
            people_.emplace_back(user);
            people_.back().marked = !unticked.contains(user.get());
        }
    // Levels are added for friends who play already; people to invite have none. Results of users
    // who aren't in the list are skipped.
    if (auto progress = D::i<UserProgressController>();
        progress && !isInvitation && progress->cachedUserResults())
        for (auto& result : *progress->cachedUserResults())
            if (auto one = std::ranges::find(people_, result.user, &SocialUserWithProgress::user);
                one != people_.end())
                one->setResult(result);
    nobody->node()->setActive(people_.empty());
    good->setActive(people_.empty());
    // Looks at the friends before the filter. If there are some and people_ is still empty, all of
    // them have been asked; otherwise there was nobody to begin with, and the words depend on the
    // type.
    bool hasFriends = all && !all->empty();
    nobody->text = Localization::get(hasFriends     ? "all_are_asked"
                                     : isInvitation ? "all_play"
                                                    : "no_friends_yet");
    list->show(int(people_.size()), {this, &InvitePopup::fill});
    showButton();
}

void InvitePopup::showButton() {
    // With nobody in the list this is false, so the button disappears then as well.
    send->setActive(std::ranges::any_of(people_, &SocialUserWithProgress::marked));
}

void InvitePopup::fill(int index, const Ref<SceneNode>& node) {
    auto row = node->get<PersonRow>();
    row->begin(index, {this, &InvitePopup::onPressed});
    auto& one = people_[size_t(index)];
    row->showFriend(one.user());
    row->showAbout(one.result() ? Text::format(Localization::get("level"), PlayerLevel::shown(one.level()))
                                : Localization::get(type_ == "ask_invite" ? "isnt_here_yet" : "is_here"));
    row->showEnd(one.marked ? "Ticked" : "Unticked");
}

void InvitePopup::onPressed(int index) {
    auto& one = people_[size_t(index)];
    one.marked = !one.marked;
    list->refresh();
    showButton();
}

void InvitePopup::onSend() {
    // Further taps are ignored until onSent() clears the flag; without it a quick second tap would
    // send the same letters twice.
    if (std::exchange(isSending_, true)) return;
    SocialUsers receivers;
    for (auto& one : people_)
        if (one.marked) receivers.push_back(one.user());
    D::i<SocialRequestController>()->sendRequest(type_, receivers, {this, &InvitePopup::onSent});
}

void InvitePopup::onSent(bool isSent) {
    // Cleared on failure too, so that the player can press again with the same ticks.
    isSending_ = false;
    if (!isSent) {
        Toast::log(Localization::get("post_is_late"), Toast::LogLevel::Debug, 4);
        return;
    }
    if (currentPopupState() == PopupState::Closed) return; // without waiting for the answer
    constexpr double toRead = 2.5;                         // that all have it
    // In real time, and bound to the window's node.
    Tween::call(node(), toRead, {this, [this] { closePopup(); }}).realTime();
}

}
