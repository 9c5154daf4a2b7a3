// Saves the things of the island, and sells their looks. While changes of the player's data are delayed a thing is saved
// once, at the end, as it is then.
#pragma once

#include "data/products/ProductModel.h"
#include "lobby/objects/IsoFieldObject.h"

namespace game {

class IsoSaveManager : public Scriptlet {
public:
    void requestObjectSaving(Ref<IsoFieldObject> object, bool sync);
    bool isWaiting(const Ref<IsoFieldObject>& object) const; // to be saved at the end

    // False when the player has too little gold: then the shop opens.
    bool requestPurchase(const ProductModel& product);

    void onCreate() override;
    static void describe(Describe<IsoSaveManager>&);

private:
    void saveWaiting();
    void forgetWaiting() { waiting_.clear(); }

    std::vector<Ref<IsoFieldObject>> waiting_; // each once, in the order of their first request
};

}
