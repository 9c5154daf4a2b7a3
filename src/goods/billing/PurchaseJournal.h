// Every purchase for money, from the tap to the day when statistics ask for it. It lives in the player's progress, each
// entry as a pref of its own, so that two devices don't overwrite each other's. A service of the whole program.
//
// 1. begin() writes down what the purchase will change. Only when that is on the disk may the store be asked.
// 2. The store takes the money and delivers. deliver() pays what the entry says, ends it and notes the number of the
//    transaction, in one change, whether a button still waits for it or not.
// 3. Only when that is on the disk does the store hear "complete". At each start it delivers what hasn't heard it.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Steplet.h"
#include "goods/billing/Purchase.h"

namespace game {

class PurchaseJournal : public std::enable_shared_from_this<PurchaseJournal> {
public:
    struct Bought {
        std::string product;
        UDModifications goods = {};
        double dollars = 0;
        int64_t time = 0;       // Unix time
        std::string entry = {}; // the name of its pref
    };
    struct Delivery {
        std::string product, transaction;
        bool isAwaited = false; // somebody shows it to the player
        std::string entry = {}; // that begin() has made for it, if the store knows
    };
    static constexpr const char *entryPrefix = "purchase.", *markPrefix = "store."; // of their prefs
    static constexpr const char* begunKey = "PurchasesBegun"; // a setting, of all players of this device
    static constexpr int64_t longestWait = 30 * 24 * 3600;    // seconds
    static constexpr double patience = 300;                   // likewise, with a server that doesn't answer

    // Gives the name of the entry once it is on the disk, or an empty one: it can't be written.
    void begin(const Purchase& purchase, Action<std::string> written);
    void cancel(const std::string& entry);                // cancelled or refused: no money was taken
    bool isUnanswered(const std::string& product) const { // the store was asked for it in this run
        return running_.contains(product);
    }
    bool hasOpen() const; // something may be paid, and wasn't delivered yet
    void forgetOld();     // that the store has never answered

    // If the store doesn't name the entry, it belongs to the running purchase of that product, or else to its oldest one.
    // One that isn't here may be another device's: it is waited for until the game server has answered. If nobody knows it, the
    // product's own goods count. The answer comes when the goods are on the disk, however long that takes: true for those that
    // were given before, too. False: nothing knows the product, the delivery has no number, or another player has paid for
    // it, who has played here. The store has to deliver it again.
    void deliver(const Delivery& delivery, Action<bool> saved);
    static std::string productOf(const std::string& entry); // empty: it isn't here

    // Somebody else has begun it on this device, under whatever id it had.
    static bool isOfAnotherPlayer(const std::string& entry);
    static void keepOnlyOthers(); // in the setting, before the player's data are deleted

    std::vector<Bought> purchases() const; // the oldest first
    bool hasUnseen() const;
    std::vector<Bought> takeUnseen(); // what nobody has shown to the player yet; from now on somebody has

    Event<Bought> paid;

private:
    struct Entry;

    static std::vector<Entry> entries();
    static std::string freeName();
    std::optional<Entry> findFor(const Delivery& delivery) const;
    static void write(const Entry& entry);
    static Steplet payWhenKnown(std::shared_ptr<PurchaseJournal> journal, Delivery delivery,
                                Action<bool> saved);
    bool tryToPay(const Delivery& delivery, bool mayLackEntry, const Action<bool>& saved);
    bool pay(const Delivery& delivery, Entry entry);
    void waitForDisk(const Action<bool>& saved);

    std::map<std::string, std::string> running_; // their entries, by product
};

}
