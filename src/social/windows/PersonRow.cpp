/*
 * Fills one row of a list with a person, a line of words and one of several ends. The same row
 * serves different people in turn, so each method also undoes what the one before may have left:
 * hidden faces, a name, the sign, another end. begin() stores the index that onPress() reports, so
 * it must be called whenever the row changes its person.
 */
#include "social/windows/PersonRow.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Log.h"
#include "engine/ui/UiRect.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "social/friends/SocialUserWithProgress.h"

namespace game {

DESCRIBE(PersonRow) {
    d.base<Scriptlet>();
    d.field("person", &PersonRow::person);
    d.field("ownFace", &PersonRow::ownFace);
    d.field("ownCard", &PersonRow::ownCard);
    d.field("face", &PersonRow::face);
    d.field("card", &PersonRow::card);
    d.field("about", &PersonRow::about);
    d.field("sign", &PersonRow::sign);
    d.field("ends", &PersonRow::ends);
    d.call("onPress", &PersonRow::onPress);
}

void PersonRow::begin(int index, Action<int> pressed) {
    index_ = index;
    pressed_ = std::move(pressed);
}

void PersonRow::showWhose(bool isPlayer) {
    for (auto& part : {ownFace, ownCard}) part->setActive(isPlayer);
    for (auto& part : {face, card}) part->setActive(!isPlayer);
}

void PersonRow::showFriend(const SocialUserPtr& user) {
    showWhose(false);
    person->setUser(user);
    person->userName->text = SocialUserWithProgress(user).name(); // the player may have had this row
}

void PersonRow::showPlayer() {
    showWhose(true);
    person->userName->text = Localization::get("friends_you");
    auto avatars = D::i<UserAvatarContainer>();
    // The avatar is built once and then stays under ownFace, merely hidden while the row shows a
    // friend.
    if (avatars && !ownFace->childCount()) avatars->createCurrentAvatarView(ownFace);
}

void PersonRow::showAbout(const std::string& text, bool isStuck) {
    about->text = text;
    sign->setActive(isStuck);
    if (!isStuck) return;
    auto place = about->node()->get<UiRect>();
    // The left edge of the label, whatever its pivot. At x 200, width 300 and pivot 0.5 it is 50;
    // words 120 wide then put the sign at 50 + 120 + 14 = 184.
    float left = place->anchoredPosition().x - place->size().x * place->pivot().x;
    constexpr float gap = 14;
    sign->get<UiRect>()->setAnchoredPosition({left + about->textSize().x + gap, place->anchoredPosition().y});
}

Ref<SceneNode> PersonRow::showEnd(std::string_view name) {
    Ref<SceneNode> shown;
    for (int i = 0; i < ends->childCount(); ++i) {
        auto end = ends->child(i);
        // Goes through all children even after a match, since the others have to be switched off.
        end->setActive(end->name == name);
        if (end->name == name) shown = end;
    }
    // An empty name is a wish for no end and gives null without a warning.
    if (!shown && !name.empty()) Log::warning("friends/Row has no end " + std::string(name));
    auto sign = shown ? shown->child("Sign") : nullptr; // it stands before the words
    auto words = shown && shown->child("Text") ? shown->child("Text")->get<Label>() : nullptr;
    // An end without both parts needs no arranging and is returned as it is.
    if (!sign || !words) return shown;
    auto place = words->node()->get<UiRect>();
    constexpr float gap = 30;
    // Takes the anchored position as the middle of the box and the words as ending at its right
    // edge. At x 100 and width 200 that edge is 200, and words 80 wide put the sign at 200 - 80 -
    // 30 = 90.
    float right = place->anchoredPosition().x + place->size().x / 2;
    sign->get<UiRect>()->setAnchoredPosition({right - words->textSize().x - gap, 4});
    return shown;
}

}
