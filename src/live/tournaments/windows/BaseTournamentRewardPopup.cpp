/*
 * Shows either that the player has qualified or which place was reached, with the goods that come
 * with it. show() picks the picture, text and effects from the controller's state and place. The
 * reward is claimed in onHide(), not by the button, so other ways of closing bring it too.
 */
#include "live/tournaments/windows/BaseTournamentRewardPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(BaseTournamentRewardPopup) {
    using T = BaseTournamentRewardPopup;
    d.base<TournamentPopup>();
    d.field("places", &T::places);
    d.field("qualified", &T::qualified);
    d.field("placeText", &T::placeText);
    d.field("cheers", &T::cheers);
    d.field("rewards", &T::rewards);
    d.field("miles", &T::miles);
    d.field("confetti", &T::confetti);
    // Taking the reward and closing the window are one path.
    d.call("TakeReward", &T::onCloseButton);
}

void BaseTournamentRewardPopup::show() {
    bool isQualifying = controller()->is(States::Qualifying);
    int place = controller()->myPlace();
    // Places 1 to 3 have a picture each, 4 to 10 share index 3, and later ones index 4: place 7
    // gives 3, place 12 gives 4. An unknown place 0 counts as 1. Outside qualifying, places needs
    // all five entries.
    size_t kind = place > 10 ? 4 : place > 3 ? 3 : size_t(std::max(1, place) - 1);
    for (size_t i = 0; i < places.size(); ++i) places[i]->setActive(!isQualifying && i == kind);
    qualified->setActive(isQualifying);
    auto& seen = isQualifying ? qualified : places[kind];
    Tween::scale(seen, 1, 0.4).from(1.4f).ease(Ease::OutBounce).realTime();
    bool isGreat = isQualifying || place <= 10;
    placeText->text = isQualifying
                          ? Localization::get("tour_in")
                          : Text::format(Localization::get(isGreat ? "tour_place" : "tour_place_far"), place);
    cheers.setStatus(isGreat);
    size_t things = rewards->buildProductRewardView(controller()->getRewardProduct()).size();
    if (!isQualifying && showMiles()) ++things;
    constexpr size_t room = 4;
    // More than four things are shrunk to fit the room of four: six are drawn at 4/6 of their
    // size.
    if (things > room)
        rewards->node()->setLocalScale(rewards->node()->localScale() * (float(room) / float(things)));
    if (!isQualifying && place == 1) Tween::call(node(), 0.4, {confetti.get(), &Particles::play}).realTime();
    AudioManager::instance()->soundController().play("Reward");
}

bool BaseTournamentRewardPopup::showMiles() {
    auto events = D::i<SinglePlayerEventManager>();
    auto voyage = events ? events->getEventByName("battlePass").as<BattlePassEvent>() : nullptr;
    if (!voyage || !voyage->takesMiles() || !controller()->battlePassReward()) return false;
    miles->child("Amount")->get<Label>()->text = Text::format("+{0}", controller()->battlePassReward());
    miles->setActive(true);
    miles->toLast();
    return true;
}

// Who has just got in reads how it goes on.
void BaseTournamentRewardPopup::onCloseButton() {
    auto tournament = controller();
    // Read before closing, since onHide() claims the reward and the state may be another one
    // afterwards.
    bool wasQualifying = tournament && tournament->is(States::Qualifying);
    closePopup(false, true);
    if (wasQualifying) tournament->windows()->openTournamentMainPopup();
}

void BaseTournamentRewardPopup::onHide(PopupState previous, bool isSilent) {
    bool isDue =
        controller() && (controller()->is(States::Qualifying) || controller()->is(States::Rewarding));
    // Comes before the base class hides the window, as the flying pictures are taken from the
    // reward views in it.
    if (isDue) controller()->getCurrentReward(FlyingRewardAnimation::picturesIn(rewards->node()));
    TournamentPopup::onHide(previous, isSilent);
}

}
