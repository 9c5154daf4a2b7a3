/*
 * Lets an act bring up a chosen offer in the lobby without waiting for its turn. obstacle() tells
 * what stands in the way, and begin() plans the offer in place of the others and then opens its
 * popup.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "shop/offers/OfferLobbyController.h"

namespace game {

// "offer barrel": what would come after a lost level, at its time.
class OfferAct : public Act {
public:
    OfferAct() : Act("offer", "an offer of the chain comes now") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            for (auto& offer : D::i<AbstractGEManager>()->getModelManager()->getModels<OfferModel>())
                names.push_back(offer->name());
            return names;
        });
    }
    std::string obstacle() const override {
        auto lobby = S::di<OfferLobbyController>();
        if (!lobby || !D::i<OfferManager>()) return "the island isn't open";
        return D::i<IPopupManager>()->isPopupOpenedOrOpening() ? "a popup is open" : "";
    }
    void begin() override {
        auto offer = D::i<OfferManager>()->getOffer(name_);
        D::i<OfferManager>()->planInsteadOfAll(offer);
        // showPopup() opens nothing unless the player's level is above minLevel, so 0 lets level 1
        // pass too. The controller keeps this value afterwards.
        S::di<OfferLobbyController>()->minLevel = 0;
        S::di<OfferLobbyController>()->showPopup(offer);
    }
    static void describe(Describe<OfferAct>&);

private:
    std::string name_;
};
DESCRIBE(OfferAct) { d.base<Act>().creates<Act>(); }

}
