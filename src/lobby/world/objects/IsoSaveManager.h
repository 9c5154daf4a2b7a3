// The one gate through which the island is saved and its looks are paid.
//
// While saving is locked (the island starts, a conversation runs) all that is asked for waits, the persistent prefs and the
// variables of the story included. With the last release it is done in a fixed order and written in one save: purchases,
// gold, things, other changes. What waits counts against the gold at once, and counters show it.
#pragma once

#include "data/entities/AbstractGEManager.h"
#include "data/products/ProductModel.h"
#include "engine/base/Lock.h"
#include "lobby/world/objects/IsoFieldObject.h"
#include "story/dialogue/ports/IDelayedSaveManager.h"

namespace game {

class ResourceUserData;

class IsoSaveManager : public Scriptlet, public IDelayedSaveManager {
public:
    [[nodiscard]] Lock lockSaves() override { return locks_.lock(); }
    bool isSaveLocked() const { return locks_.isLocked(); }
    void cancelRequests() override;

    void requestObjectSaving(Ref<IsoFieldObject> object, bool sync);
    bool isWaiting(const Ref<IsoFieldObject>& object) const; // to be saved with the last release

    // The price in gold. False when it can't be paid, or the goods can't be taken: nothing has changed then.
    bool requestPurchase(std::shared_ptr<ProductModel> product, int price);
    bool requestGold(int change) override;
    int currentBalance() const override; // the player's gold with all that waits

    void requestAddModifications(const UDModifications& modifications) override;
    void requestLuaVariableChange(const std::string& name, const Value& value) override;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<IsoSaveManager>&);

private:
    struct Purchase {
        std::shared_ptr<ProductModel> product;
        int price;
    };

    void onLocked(bool isLocked);
    void applyAll();
    void forgetRequests();
    void apply(const UDModifications& modifications, bool sync = true) const;
    bool purchase(const Purchase& purchase, bool sync = true) const;
    void complainOfGold() const;
    int waitingGold() const;
    void showBalance() const;
    static std::shared_ptr<ResourceUserData> gold();

    Lockable locks_;
    std::vector<Ref<IsoFieldObject>> objects_; // each once, in the order of their first request
    std::vector<Purchase> purchases_;
    int gold_ = 0; // given, or taken if it is below 0
    UDModifications modifications_;
    std::vector<std::pair<std::string, Value>> variables_; // each once, in the order of their last request
};

}
