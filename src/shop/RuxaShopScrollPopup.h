// The shop. It begins with three packs that suit the player, by the average price of what they have bought so far, and leads to
// the whole list. Once a pack has paid out, it closes onto the place where gold was missing; only who came to look around
// stays.
#pragma once

#include "engine/ui/ScrollView.h"
#include "goods/products/IShopPopup.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class RuxaShopScrollPopup : public VexelUIPopup,
                            public virtual ITrackableShopPopup,
                            public virtual IUniversalShopPopup {
public:
    static constexpr const char* tierSettingsKey = "tiers"; // prices from which on each tier is shown

    Ref<SceneNode> fullPacksList, moreButton;
    std::vector<Ref<SceneNode>> shopTiers; // the lowest first
    Ref<ScrollView> scroll;                // of the full list
    Ref<SceneNode> sets, boosters;         // in it: where they begin
    Ref<SceneNode> veil;                   // over all but the pack that pays out

    Event<Ref<SceneNode>> onMoreButtonClicked; // with the full list

    void onMoreOffersButtonClick();
    void initShopTracking(const std::string& shopContext) override;
    void setStartingShopContext(ShopContext context) override;

    bool staysOpen() const { return staysOpen_; } // after a purchase
    void dim(bool isDimmed) const;

    void onStart() override;
    static void describe(Describe<RuxaShopScrollPopup>&);

private:
    size_t tierOfPlayer() const;
    void show(const Ref<SceneNode>& packs) const;
    Steplet scrollTo(Ref<SceneNode> place);

    std::optional<ShopContext> start_;
    bool staysOpen_ = false, isTracked_ = false;
};

}
