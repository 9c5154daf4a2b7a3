/*
 * Lets the player pick a rating and turns it into a visit to the store or a request for feedback.
 * onCreate() ties each button to choose(), which keeps the rating in rating_ and switches the
 * stars and the three groups of nodes to match. onRateButton() later reads rating_ and takes one
 * of the two ways. Choices go into record_, which objectiveInit() takes over from the first
 * argument if that is a JSONNode.
 */
#include "lobby/flow/scenarios/RateUsPopup.h"

#include "core/eventbus/GameEvents.h"
#include "engine/device/Device.h"
#include "lobby/Events.h"
#include "lobby/flow/scenarios/RateRecord.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RateUsPopup) {
    d.base<VexelUIPopup>();
    d.field("ratingFeedbackResource", &RateUsPopup::ratingFeedbackResource).tag("names", "popups");
    d.field("stars", &RateUsPopup::stars);
    d.field("buttons", &RateUsPopup::buttons);
    d.field("inactiveRateButtons", &RateUsPopup::inactiveRateButtons);
    d.field("activeRateButtons", &RateUsPopup::activeRateButtons);
    d.field("helpUsButtons", &RateUsPopup::helpUsButtons);
    d.field("neverAskButton", &RateUsPopup::neverAskButton);
    d.call("OnRateButton", &RateUsPopup::onRateButton);
    d.call("OnNeverAskClick", &RateUsPopup::onNeverAskClick);
}

void RateUsPopup::onCreate() {
    VexelUIPopup::onCreate();
    for (size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->onClick.add({this, [this, i] { choose(int(i) + 1); }});
    // Sets stars and groups to the state without a choice, whatever the scene has left switched
    // on.
    choose(0);
}

void RateUsPopup::objectiveInit(const PopupArguments& arguments) {
    constexpr int showNeverAskFrom = 5; // times
    if (!arguments.empty() && arguments[0].is<JSONNode>()) record_ = arguments[0].as<JSONNode>();
    // The comparison is strict: a count of 5 still hides the button, 6 shows it.
    neverAskButton->setActive(RateRecord::number(record_, RateRecord::showCount) > showNeverAskFrom);
}

// The three conditions don't overlap, so one group shows at a time: 0 gives the inactive buttons,
// 3 lights three stars and asks for help, 4 lights four and offers the rating.
void RateUsPopup::choose(int rating) {
    rating_ = rating;
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->setActive(int(i) < rating);
    for (auto& node : inactiveRateButtons) node->setActive(rating == 0);
    for (auto& node : activeRateButtons) node->setActive(rating > 3);
    for (auto& node : helpUsButtons) node->setActive(rating > 0 && rating <= 3);
}

void RateUsPopup::onRateButton() {
    notify(RateClicked{.rating = rating_});
    // Written before either branch closes the popup, so the rating is in the record by then.
    RateRecord::setNumber(record_, RateRecord::lastStars, rating_);
    if (rating_ > 3) {
        Device::openAddress("market://details?id=" + Device::appId());
        RateRecord::setNumber(record_, RateRecord::buttonClicked, 1);
        closePopup();
    } else {
        closePopup(true);
        D::i<IPopupManager>()->openPopup(ratingFeedbackResource);
    }
}

void RateUsPopup::onNeverAskClick() {
    RateRecord::setNumber(record_, RateRecord::neverAsk, 1);
    closePopup();
}

}
