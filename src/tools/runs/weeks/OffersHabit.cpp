/*
 * Handles the windows of offers and compares what they promise with what the player gets.
 * onOpened() starts the account of an offer, answer() goes through its cards over many calls, and
 * onPaid() checks a purchase against what read() noted just before the touch. tell() prints the
 * result once, at the next quiet moment, the next offer or the end of the visit. Times and counts
 * that must outlast a visit are in the diary under "newest", "ends" and "came".
 */
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "core/util/StringTools.h"
#include "data/entities/Player.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStoreWindow.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "shop/offers/OfferCard.h"
#include "shop/offers/OfferPace.h"
#include "shop/offers/OfferTimeView.h"
#include "shop/offers/OfferTimerController.h"
#include "shop/offers/UIOfferPopupComponent.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/weeks/Habit.h"
#include "tools/runs/weeks/ShortDate.h"
#include "ui/popups/Popup.h"

namespace game {

namespace {

// Looks at each offer, buys little or much of what it sells, or nothing, and closes it. Offers may come so often and no more,
// sell what they say for what they say, and end.
class OffersHabit : public Habit {
public:
    // The one level event that it listens to, SessionStarted, is sent by LevelByChance, too.
    bool needsBoards() const override { return false; }

    void begin() override {
        if (auto pace = D::i<OfferPace>()) pace->offerOpened.add({this, &OffersHabit::onOpened});
        if (auto journal = D::i<PurchaseJournal>()) journal->paid.add({this, &OffersHabit::onPaid});
        // Otherwise now() - last would be negative in onOpened(), and the pause would seem too
        // short until the clock had caught up.
        if (life.diary["newest"].asLong() > now()) life.diary["newest"] = now(); // the clock was ahead
        subscribe<SessionStarted>({this, [this](const SessionStarted&) { opened_ = 0; }});
    }

    // Returns true also where it only waits, which keeps the window for this habit until its cards
    // are ready. Only a window without active cards is left to others, or one that has no close
    // button when there is nothing more to buy.
    bool answer(const Popup& popup) override {
        auto cards = popup.node()->allInChildren<OfferCard>();
        std::erase_if(cards, [](auto& card) { return !card->isActive(); });
        if (cards.empty()) return false;
        auto isThere = [](auto& card) {
            return card->productController && card->productController->product();
        };
        if (!std::ranges::all_of(cards, isThere)) return true; // in a moment
        // Stands before the check for busy cards, so the store is answered whatever the cards
        // behind it are doing.
        if (auto store = Scenes::find<ToyStoreWindow>()) return tap(store->node()->at("Slide/Sheet/BuyNow"));
        auto isBusy = [](auto& card) {
            return !card->productController || card->isPayingOut();
        }; // or has just come
        if (std::ranges::any_of(cards, isBusy)) return true;
        checkTime(popup);
        // Each call touches one card at most and returns; the next call starts again from the
        // first card and passes over what is bought, not wanted or tried twice. When no card is
        // left to touch, the window is closed.
        for (auto& card : cards) {
            auto name = card->productController->product()->name();
            auto button = card->node()->inChildren<Button>(); // none: it was bought in an earlier visit
            if (!button || !card->productController->isPurchaseAvailable()) continue;
            if (card->productController->isAborted()) continue; // the store doesn't answer
            // Noted before the choice, because tell() prints the prices of things that weren't
            // wanted as well.
            prices_[name] = button->node()->inChildren<Label>()->text;
            constexpr int mostTries = 2; // the store may not answer
            // The order matters: tries_ grows only for wanted products. It is 0 and 1 at the two
            // touches, and from 2 on the card is skipped.
            if (!wants(name) || tries_[name]++ >= mostTries) continue;
            // Must come before the touch, since the amounts in the wallet are the base from which
            // onPaid() counts.
            said_ = read(*card);
            return tap(button->node());
        }
        auto close = BotPlayer::closeButton(popup);
        return close && tap(close);
    }

    bool act() override {
        tell();
        auto queue = S::di<LobbyIdleScenario>();
        bool isStuck = queue && queue->running() && queue->running()->isPopupScenario();
        constexpr int patience = 20; // touches
        // Counts calls in a row, and any call without a running popup scenario starts again from
        // 0. Comparing with == below makes one complaint of a long wait, not one in each further
        // call.
        stuck_ = isStuck ? stuck_ + 1 : 0;
        if (stuck_ == patience) life.complain("the item of an offer doesn't end");
        int buttons = 0;
        // An icon counts once, whether its type's name contains "Offer", its node has the timer,
        // or both.
        for (auto& icon : Scenes::findAll<BaseLobbyIcon>())
            buttons += Type::of(*icon).name().find("Offer") != std::string::npos ||
                       icon->node()->get<OfferTimerController>();
        if (buttons > 2) life.complain(Text::format("{0} offers have a button", buttons));
        // No touch was made, so other habits may still act.
        return false;
    }

    void end() override { tell(); }

    void checkTimes() override {
        constexpr int64_t tolerance = 2;
        // Both times are in seconds. With 90000 left of a length of 86400 it complains of 25
        // hours; the division drops the rest of an hour.
        auto check = [&](const std::string& offer, int64_t left, int64_t length) {
            if (left > length + tolerance)
                life.complain(Text::format("{0} lasts {1} hours", offer, left / 3600));
        };
        if (auto chain = D::i<OfferManager>())
            for (auto& offer : chain->getOffers(OfferUserData::OfferState::active)) {
                // The end that is stored and the timer that runs are checked apart, as either
                // could be wrong alone.
                check(offer->name(), offer->offerUserData()->expirationTime() - now(), offer->duration);
                check(offer->name(), int64_t(chain->getOfferTimer(offer)->timeToStop()), offer->duration);
            }
        if (auto special = D::i<SpecialOfferManager>())
            for (auto& offer : special->getAllSpecialOffers())
                if (offer->userData->isRunning())
                    check(offer->name, offer->userData->remainingTime(), offer->durationSeconds);
    }

    // Gives a line such as "Offers: 4 of the chain, 1 special", from the counts that onOpened()
    // keeps, or an empty text if none came.
    std::string sum() const override {
        std::vector<std::string> counts;
        for (auto& [kind, count] : life.diary["came"].members()) counts.push_back(count.value() + " " + kind);
        return counts.empty() ? "" : "Offers: " + Text::join(counts, ", ");
    }

    static void describe(Describe<OffersHabit>&);

private:
    struct Said { // by the window, of one thing
        std::string product;
        double price = 0;
        std::map<std::string, int64_t> amounts; // of resources, and the seconds of endless ones
        // For endless resources this is a moment, not a span: the Unix time until which they last,
        // or the time of reading if that is later.
        std::map<std::string, int64_t> before;  // what the player had
    };

    static int64_t now() { return TimeUtils::getUnixTimeStamp(); }
    static bool tap(const Ref<SceneNode>& node) {
        auto button = node ? node->get<Button>() : nullptr;
        if (button && button->isUsable()) Input::simulate().tap(node);
        return true; // it may take a moment
    }

    // By chance, once in each run of an offer.
    bool wants(const std::string& product) {
        // Any other value of life.buys, "ticket" among them, isn't found here, and then nothing is
        // bought.
        static const std::map<std::string, int> ofHundred{{"little", 12}, {"much", 60}};
        auto share = ofHundred.find(life.buys);
        // The choice stays until onOpened() clears it. answer() asks again in each call, and with
        // a new draw each time nearly everything would be bought in the end.
        auto [choice, isNew] = choices_.try_emplace(product);
        if (isNew)
            choice->second = share != ofHundred.end() && Random::shared().range(0, 100) < share->second;
        return choice->second;
    }

    static int64_t amountOf(const std::string& resource, bool isEndless) {
        auto wallet = PlayerWallet::of(resource);
        // Time that has run out must not count as a debt: if it ended at 9000 and 3600 seconds are
        // bought at 10000, the end moves to 13600, and the difference from 10000 is the 3600 that
        // were sold.
        return isEndless ? std::max(now(), wallet->infiniteUntil()) : wallet->value();
    }

    // The card must have a button with a label, which answer() has made sure of. A label without a
    // number gives the price 0, and the purchase is then reported as costing something else.
    static Said read(const OfferCard& card) {
        Said said;
        said.product = card.productController->product()->name();
        for (auto& view : card.node()->allInChildren<VexelUIResourceView>()) {
            bool isEndless = bool(view.as<VexelUIInfiniteResourceView>());
            std::string key = view->resourceName + (isEndless ? " endless" : "");
            said.amounts[key] = view->resourceCount();
            said.before[key] = amountOf(view->resourceName, isEndless);
        }
        auto button = card.node()->inChildren<Button>();
        said.price = StringTools::tryExtractFloat(button->node()->inChildren<Label>()->text).value_or(0);
        return said;
    }

    void onPaid(const PurchaseJournal::Bought& bought) {
        if (bought.product != said_.product) return;
        // Half a cent leaves room for the rounding of a price read from text, but not for a
        // difference of a whole cent.
        if (std::abs(bought.dollars - said_.price) > 0.005)
            life.complain(
                Text::format("{0} costs {1}, and not {2}", bought.product, bought.dollars, said_.price));
        for (auto& [key, amount] : said_.amounts) {
            // A second word marks an endless resource, so the names of resources may hold no space
            // themselves.
            auto words = Text::split(key, " ");
            int64_t came = amountOf(words[0], words.size() > 1) - said_.before[key];
            constexpr int64_t tolerance = 30; // seconds, of the touches
            // Plain amounts must match exactly. Endless time may run from the payment and not from
            // the reading: paid 8 seconds after it, 3600 seconds come out as 3608.
            if (words.size() > 1 ? std::abs(came - amount) > tolerance : came != amount)
                life.complain(
                    Text::format("{0} holds {1} of {2}, and not {3}", bought.product, came, key, amount));
        }
        bought_.push_back(bought.product);
    }

    // Once for each level, and what is new with a pause in between.
    void onOpened(const std::string& offer, bool isNew) {
        // First of all, because the line about the offer before needs offer_, choices_ and
        // bought_, which are replaced or cleared here and in tell().
        tell();
        if (++opened_ > 1) life.complain(offer + " is the second offer in a visit");
        int64_t last = life.diary["newest"].asLong();
        // After a kill the game may have lost its record of the last offer while the diary still
        // has it, so the pause isn't judged then.
        if (isNew && !life.wasKilled && now() - last < OfferPace::newOnesApart)
            life.complain(offer + Text::format(" is new {0} hours after another one", (now() - last) / 3600));
        if (isNew) life.diary["newest"] = now();
        choices_.clear();
        tries_.clear();
        offer_ = offer;
        auto chain = D::i<OfferManager>();
        const char* kind = chain && chain->getOffer(offer) ? "of the chain"
                           : offer == "welcome_aboard"     ? "first purchase"
                                                           : "special";
        JSONNode came = life.diary["came"];
        // Assigned to both, so that came and the diary's page are the same object and the count
        // below reaches the diary.
        if (!came.isObject()) life.diary["came"] = came = JSONClass();
        came[kind] = came[kind].asInt() + 1;
    }

    // "Thu 24 Dec, level 33: spare_tools, bought"
    void tell() {
        if (offer_.empty()) return;
        std::string prices;
        // Only products that wants() was asked about are in choices_, so cards that couldn't be
        // bought add no price and don't stand in the way of a plain "bought" below.
        for (auto& [product, isBought] : choices_) prices += " " + prices_[product];
        std::printf("%s, level %d: %s%s, %s\n", ShortDate::of(DateTimeProvider::now()).c_str(),
                    Player::level(), offer_.c_str(), prices.c_str(),
                    bought_.empty()                     ? "not bought"
                    : bought_.size() == choices_.size() ? "bought"
                                                        : (Text::join(bought_, " and ") + " bought").c_str());
        // An empty name turns further calls into nothing, so act() can call this each time and the
        // line still appears once.
        offer_.clear();
        bought_.clear();
    }

    // It counts down until it is over, and only then anew.
    void checkTime(const Popup& popup) {
        auto ofChain = popup.node()->inChildren<OfferPopupComponent>();
        auto view = popup.node()->inChildren<OfferTimeView>();
        auto timer =
            ofChain && ofChain->offer() ? D::i<OfferManager>()->getOfferTimer(ofChain->offer()) : nullptr;
        // Without any timer this is 0; the end is then the present moment and can never count as
        // grown.
        int64_t left = int64_t(timer                   ? timer->timeToStop()
                               : view && view->timer() ? view->timer()->timeToStop()
                                                       : 0);
        std::string name = popup.node()->at("Panel/Title")->get<Label>()->text;
        JSONNode ends = life.diary["ends"];
        if (!ends.isObject()) life.diary["ends"] = ends = JSONClass();
        int64_t known = ends[name].asLong(), end = now() + left;
        constexpr int64_t tolerance = 2;
        // With a known end at 1000 and the clock at 900, an end at 1001 passes and one at 1003
        // complains. Once the known end is reached, a later one is a new run and is accepted.
        if (known > now() + tolerance && end > known + tolerance)
            life.complain("the time of " + name + " grows");
        ends[name] = end;
    }

    std::map<std::string, bool> choices_; // of the offer that is open, by product
    std::map<std::string, int> tries_;    // to buy it
    std::map<std::string, std::string> prices_;
    std::string offer_; // that nothing was told of yet
    std::vector<std::string> bought_;
    // Of the last touch alone: payments for other products are ignored by onPaid().
    Said said_;
    int opened_ = 0; // by themselves, since the last level
    int stuck_ = 0;
};

DESCRIBE(OffersHabit) { d.base<Habit>().creates<Habit>(); }

}

}
