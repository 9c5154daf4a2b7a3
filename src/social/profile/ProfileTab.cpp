/*
 * Draws the profile page from the progress figures, the name, the rank and the device's number,
 * and lets the figures climb from zero when the page is shown. Only onShowed takes new figures;
 * show and showFigures draw what figures_ holds, so a change of name, language or session redraws
 * the page without counting again. The listeners are set in onEnable, and their handlers all end
 * in show, which finishes by drawing the figures in full.
 */
#include "social/profile/ProfileTab.h"

#include "app/login/ModulesController.h"
#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "quests/model/FMUserDataBinder.h"

namespace game {

DESCRIBE(ProfileTab) {
    using T = ProfileTab;
    d.base<PopupTabContent>();
    d.field("avatarPlace", &T::avatarPlace);
    d.field("playerName", &T::playerName);
    d.field("rank", &T::rank);
    d.field("deviceIdLabel", &T::deviceIdLabel);
    d.field("levelsWon", &T::levelsWon);
    d.field("wonAtFirstTry", &T::wonAtFirstTry);
    d.field("longestRow", &T::longestRow);
    d.field("thingsRestored", &T::thingsRestored);
    d.field("friendsHelped", &T::friendsHelped);
    d.field("firstDay", &T::firstDay);
    d.call("OpenProfile", &T::openProfile);
    d.call("CopyDeviceId", &T::copyDeviceId);
}

// Another window may have stood over it, in which the player has logged in.
void ProfileTab::onEnable() {
    // Until onShowed has counted for the first time there are no levels in figures_, and the page
    // would show only zeros.
    if (figures_.levels) show();
    listen(DialogueLua::onVariableValueChanged, {this, &ProfileTab::onVariable});
    listen(Localization::onLocalize, {this, &ProfileTab::show});
    if (auto session = D::i<ModulesController>())
        listen(session->sessionOperationCompleted, {this, &ProfileTab::onSessionChanged});
}

void ProfileTab::onShowed() {
    constexpr double counting = 0.6; // seconds
    auto avatars = D::i<UserAvatarContainer>();
    // The page can be shown many times, so a view is made only while the place is still empty;
    // otherwise they would pile up.
    if (avatars && avatarPlace->children().empty()) avatars->createCurrentAvatarView(avatarPlace);
    figures_ = PlayerFigures::count();
    show();
    // Has to come after show, which ends with showFigures(1): the other way round the count would
    // begin at its final numbers.
    showFigures(0);
    Tween::value(node(), 0, 1, counting, {this, &ProfileTab::showFigures}).realTime();
}

void ProfileTab::onVariable(const std::string& name, const Value&) {
    // This is called for each dialogue variable that changes, and the page depends on just this
    // one.
    if (name == FMUserDataBinder::nameVariable) show();
}

void ProfileTab::show() {
    constexpr const char* rankKey = "expLvl"; // a persistent pref: the ranks that were taken
    auto social = D::i<ISocialNetworkService>();
    // The name that is kept in the dialogue variables wins, then the one from the social network,
    // and without either the page shows the localized "tour_you".
    std::string name = DialogueLua::getVariable(FMUserDataBinder::nameVariable);
    if (name.empty() && social && social->user()) name = social->user()->name(); // friends know this one
    playerName->text = name.empty() ? Localization::get("tour_you") : name;
    int taken = D::i<IPersistentPrefs>()->getInt(rankKey, 0);
    // Without a taken rank the pref is missing or 0, and the whole label is hidden.
    rank->node()->setActive(taken > 0);
    rank->text = Text::format(Localization::get("my_rank"), taken);
    std::string number = DeviceIDHelper::getAnonymous();
    // Groups the number by fours from its end. With 10 characters, blanks go in at 6 and then at
    // 2, which gives groups of 2, 4 and 4. Working backwards keeps the positions still to come
    // valid, and at > 0 prevents a leading blank when the length is a multiple of four. The cast
    // to int makes a length below 4 negative, so the loop doesn't run.
    for (int at = int(number.size()) - 4; at > 0; at -= 4) number.insert(size_t(at), " ");
    deviceIdLabel->text = number;
    showFigures(1);
}

void ProfileTab::showFigures(float share) {
    // Only the done part grows while the total stands still: 37 of 120 at a share of 0.5 is 18.5,
    // which std::round makes 19, so the text gets 19 and 120.
    auto of = [&](int done, int all) {
        return Text::format(Localization::get("done_of_all"), int(std::round(float(done) * share)), all);
    };
    auto amount = [&](int all) { return Text::toText(int(std::round(float(all) * share))); };
    levelsWon->text = of(figures_.levelsWon, figures_.levels);
    thingsRestored->text = of(figures_.thingsRestored, figures_.things);
    wonAtFirstTry->text = amount(figures_.wonAtFirstTry);
    longestRow->text = amount(figures_.longestRow);
    friendsHelped->text = amount(figures_.friendsHelped);
    // A day can't count up, so it is the same at each share.
    firstDay->text = LocalizationHelper::getDay(figures_.firstDay);
}

void ProfileTab::openProfile() {
    if (auto avatars = D::i<UserAvatarContainer>()) avatars->openChangeNamePopup();
}

void ProfileTab::copyDeviceId() {
    // Takes the number afresh and not from the label, whose text has blanks in it.
    Device::setClipboard(DeviceIDHelper::getAnonymous());
    Toast::log(Localization::get("copied"), Toast::LogLevel::Debug, 2);
}

}
