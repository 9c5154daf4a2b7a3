// The store of the device, which sells for money. Each request gets one final answer, in a later frame.
//
// What was bought is delivered until the game has answered "complete": at each start anew, to each device on which the player has
// this account with the store, and as soon as the game listens. So it may come too early, or to somebody else who plays here. Then
// the answer is "pending", and "complete" may follow at any time.
//
// start() and open() come again when they have failed, and each time when what the game sells has changed. This stand-in opens,
// knows every product, and sells none.
#pragma once

#include "engine/base/Event.h"

namespace engine {

class StoreSdk {
public:
    enum class Kind { Consumable, NonConsumable, Subscription };
    struct Entry {
        std::string id;
        Kind kind = Kind::Consumable;
        std::map<std::string, std::string> storeIds = {}; // by the name of the store
    };
    struct Product {
        std::string id;
        Kind kind = Kind::Consumable;
        bool isForSale = false;
        std::string title = {}, description = {};
        std::string priceText = {}, currency = {}; // "4,99 €", "EUR"
        double price = 0;
        std::string receipt = {}; // of one that is owned for ever; never logged
    };
    struct Delivery {
        std::string product;
        // Never empty, and the same each time and on each device: by it the game pays once.
        std::string transaction;
        std::string receipt = {};
        // As buy() was given it, less than 64 letters, digits and dots; empty when nobody knows any more. By it the player gets what
        // he saw, also when the product has changed since, or isn't sold any more.
        std::string note = {};
    };
    enum class Processed { Complete, Pending };
    enum class Refusal { Cancelled, Unavailable, Failed };

    virtual ~StoreSdk() = default;
    virtual std::string name() const { return {}; } // as players know it
    virtual void start(const std::string& /*environment*/, Action<> done);
    virtual void open(const std::vector<Entry>& catalogue,
                      Action<std::string> done); // why it failed, or empty
    virtual std::optional<Product> product(const std::string& id) const;
    // It is refused, or delivered with the note, however late.
    virtual void buy(const std::string& id, const std::string& note, Action<Refusal> refused);
    virtual void restore(Action<> done); // what is owned for ever is delivered again before that
    virtual void finish(const Delivery& /*delivery*/, Processed /*processed*/) {}
    // It asks the player something, who may take as long as they like.
    virtual bool isWindowOpen() const { return false; }

    // Also what nobody has asked for: purchases of an earlier run, and restored ones.
    Event<Delivery> delivered;

protected:
    static void later(Action<> answer); // in the next frame

private:
    std::vector<Entry> known_;
};

}
