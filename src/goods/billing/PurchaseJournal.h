// Every purchase for money, from the tap to the day when statistics ask for it. It lives in the player's progress, each
// entry as a pref of its own, so that two devices don't overwrite each other's.
//
// 1. begin() writes down what the purchase will change. Only when that is on the disk may the store be asked.
// 2. The store takes the money and delivers. deliver() pays what the entry says, ends it and notes the number of the
//    transaction, in one change, whether a button still waits for it or not.
// 3. Only when that is on the disk does the store hear "complete". At each start it delivers what hasn't heard it.
#pragma once

#include "engine/base/Event.h"
#include "goods/billing/Purchase.h"

namespace game {

class PurchaseJournal {
public:
    struct Bought {
        std::string product;
        UDModifications goods;
        double dollars = 0;
        int64_t time = 0; // Unix time
    };
    enum class Paid {
        Now,
        Before,
        Not
    }; // not: nothing knows the product, or the disk is full. It comes again

    virtual ~PurchaseJournal() = default;

    virtual void begin(const Purchase& purchase, Action<bool> written) = 0;
    virtual void cancel(const std::string& productName) = 0; // cancelled or refused: no money was taken
    // It belongs to the running purchase of that product, or else to its oldest entry; without an entry the product's own
    // goods count.
    virtual void deliver(const std::string& productName, const std::string& transaction,
                         Action<Paid> saved) = 0;
    virtual std::vector<Bought> purchases() const = 0; // the oldest first

    Event<Bought> paidUnasked; // after an earlier run, or when nobody waited any more: the lobby shows it
};

}
