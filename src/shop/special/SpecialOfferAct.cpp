/*
 * Opens the popup of a named offer without asking whether it is due. begin() lifts the level
 * limits, lets SegmentSelector choose the products, and leaves the popup and the icon after it to
 * the lobby's GenericSpecialOfferScenarioItem.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "shop/special/GenericSpecialOfferScenarioItem.h"
#include "shop/special/SegmentSelector.h"
#include "shop/special/SpecialOfferManager.h"

namespace game {

// "special torn_photo": its window opens as if it were due.
class SpecialOfferAct : public Act {
public:
    SpecialOfferAct() : Act("special", "a special offer, such as torn_photo, as if it were due") {
        takes("name", name_, names);
    }

    // begin() uses the scenario item without a check, so its absence has to be reported here.
    std::string obstacle() const override {
        return Scenes::find<GenericSpecialOfferScenarioItem>() ? "" : "the player isn't on the island";
    }
    void begin() override {
        auto offer = D::i<SpecialOfferManager>()->getSpecialOffer(name_);
        // Must come before SegmentSelector::offerModel(), which gives no products below
        // requiredLevel. The change is made to the shared model, so it outlasts this popup.
        offer->requiredLevel = offer->untilLevel = 0;
        Scenes::find<GenericSpecialOfferScenarioItem>()->show(SegmentSelector::offerModel(name_));
    }
    static void describe(Describe<SpecialOfferAct>&);

private:
    static std::vector<std::string> names() {
        std::vector<std::string> names;
        if (auto manager = D::i<SpecialOfferManager>())
            for (auto& offer : manager->getAllSpecialOffers()) names.push_back(offer->name);
        return names;
    }

    std::string name_;
};

DESCRIBE(SpecialOfferAct) { d.base<Act>().creates<Act>(); }

}
