/*
 * Plans or cancels two reminders for one special offer, each time it is initialized with an offer
 * name. updateNotificationStatus() asks again and again until the offer and its user data exist,
 * then decides once for each of the two dates.
 */
#include "outreach/spare/NyOfferNotificationController.h"

#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(NyOfferNotificationController) {
    using T = NyOfferNotificationController;
    d.base<BaseNotificationController>();
    d.field("startNotificationId", &T::startNotificationId).tag("names", "notifications");
    d.field("endNotificationId", &T::endNotificationId).tag("names", "notifications");
    d.field("offerName", &T::offerName);
}

void NyOfferNotificationController::initialize() {
    if (!offerName.empty()) startSteplet(updateNotificationStatus());
}

Steplet NyOfferNotificationController::updateNotificationStatus() {
    std::shared_ptr<SpecialOfferModel> offer;
    while (!offer || !offer->userData) {
        if (auto offers = D::i<SpecialOfferManager>()) offer = offers->getSpecialOffer(offerName);
        co_yield nullptr;
    }
    auto planFor = [&](int id, DateTime date, bool isWanted) {
        auto delay = std::chrono::duration_cast<std::chrono::seconds>(date - DateTimeProvider::now()).count();
        // A date that has passed, a reminder no longer wanted or a level below the required one
        // cancels instead, so that an earlier plan doesn't outlive its reason.
        if (isWanted && delay > 0 && checkCondition(*offer))
            Reminders::plan(id, delay);
        else
            Reminders::cancel(id);
    };
    constexpr std::chrono::hours evening(18);
    // Midnight of the first day plus 18 hours: a start at 09:30 gives 18:00 that day.
    planFor(startNotificationId, std::chrono::floor<std::chrono::days>(offer->startDateTime) + evening,
            offer->userData->timerStartedTimestamp() <= 0);
    planFor(endNotificationId, offer->endDateTime - std::chrono::days(1), true);
}

bool NyOfferNotificationController::checkCondition(const SpecialOfferModel& offer) {
    return Player::level() >= offer.requiredLevel;
}

}
