/*
 * Looks up an offer by name and gives it the products of the segment that fits the player's
 * purchases and level. offerModel() does so only while the user data holds no product names, so
 * products already kept there are not chosen again.
 */
#include "shop/special/SegmentSelector.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

// The player may buy something before they see it, so each question chooses anew.
std::shared_ptr<SpecialOfferModel> SegmentSelector::offerModel(const std::string& specialOfferName) {
    auto manager = D::i<SpecialOfferManager>();
    auto offer = manager ? manager->getSpecialOffer(specialOfferName) : nullptr;
    if (offer && !offer->segments.empty() && offer->userData->productsName().empty() &&
        getCurrentLevel() >= offer->requiredLevel && DateTimeProvider::now() >= offer->startDateTime)
        offer->initProductNames(getSegment(offer->segments).productNames);
    return offer;
}

// One less than Player::level(): at 11 the player counts as 10, which is enough for a
// requiredLevel of 10.
int SegmentSelector::getCurrentLevel() { return Player::level() - 1; }

// Two zeros mean no limit at all. Otherwise a min of 0 leaves the lower end open and a max of -1
// the upper: 5 and -1 accept 5 and more, 0 and 10 accept up to 10. Both limits are included.
bool SegmentSelector::checkVal(float min, float max, float value) {
    if (min == 0 && max == 0) return true;
    return (min == 0 || value >= min) && (max == -1 || value <= max);
}

const Segment& SegmentSelector::getSegment(const std::vector<Segment>& segments) {
    auto& profile = UserProfileController::profile();
    int count = profile.amountProductsBuy(), level = getCurrentLevel();
    auto fits = [&](const Segment& segment) {
        int least = segment.minPurchasesCount;
        // Below two purchases the count must match exactly; from two on, minPurchasesCount is a
        // lower limit. A segment with 1 fits a count of 1 or 5, but not 0.
        return (count < 2 ? count == least : count >= least) &&
               checkVal(float(segment.minPurchCount), float(segment.maxPurchCount), float(count)) &&
               checkVal(float(segment.minLastPurchase), float(segment.maxLastPurchase),
                        float(profile.lastPurchase())) &&
               checkVal(segment.minMaxBill, segment.maxMaxBill, profile.maxOrderValue()) &&
               checkVal(segment.minAvgBill, segment.maxAvgBill, profile.averageOrderValue()) &&
               checkVal(float(segment.minLvl), float(segment.maxLvl), float(level));
    };
    // The order of the segments decides when several fit. The list must not be empty, which
    // offerModel() checks before it calls.
    auto found = std::ranges::find_if(segments, fits);
    return found == segments.end() ? segments.front() : *found;
}

}
