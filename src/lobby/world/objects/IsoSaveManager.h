// The one gate through which the island is saved and its looks are paid.
//
// While saving is locked (the island starts, a conversation runs) all that is asked for waits, and is done in a fixed
// order with the last release: purchases, things, other changes. What the player buys meanwhile counts against the gold
// at once. A purchase is one change of the player's data: the gold goes when the goods come, whatever happens between.
#pragma once

#include "data/entities/AbstractGEManager.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/products/ProductModel.h"
#include "engine/base/Lock.h"
#include "lobby/world/objects/IsoFieldObject.h"

namespace game {

class IsoSaveManager : public Scriptlet {
public:
    [[nodiscard]] Lock lockSaves() { return locks_.lock(); }
    bool isSaveLocked() const { return locks_.isLocked(); }

    void requestObjectSaving(Ref<IsoFieldObject> object, bool sync);

    // The price in gold. False when it can't be paid, or the goods can't be taken: nothing has changed then.
    bool requestPurchase(std::shared_ptr<ProductModel> product, int price);
    int currentBalance() const; // the player's gold without what waits to be paid

    void requestAddModifications(const UDModifications& modifications);

    void onCreate() override;
    static void describe(Describe<IsoSaveManager>&);

private:
    struct Purchase {
        std::shared_ptr<ProductModel> product;
        int price;
    };

    void onLocked(bool isLocked);
    void apply(const UDModifications& modifications, bool sync = true) const;
    bool purchase(const Purchase& purchase) const;
    void complainOfGold() const;

    Lockable locks_;
    std::vector<Ref<IsoFieldObject>> objects_; // each once, in the order of their first request
    std::vector<Purchase> purchases_;
    UDModifications modifications_;
};

}
