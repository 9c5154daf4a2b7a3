// The game as it starts for players, up to the moment when they can buy.
#pragma once

#include "goods/claims/PlayerWallet.h"
#include "tests/support/Buyer.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

struct Shop : TestGame {
    explicit Shop(const std::filesystem::path& folder = {}) : TestGame(options(folder)) {
        Scenes::load("Preloader");
        for (int i = 0; i < 64 * 3; ++i) hearFirstTalk(), frames(1);
        breakOffTalk();
        gold = PlayerWallet::of("gold")->value();
    }
    static Options options(const std::filesystem::path& folder) {
        Options options = withContent();
        options.data = folder;
        return options;
    }
    int gained() const { return PlayerWallet::of("gold")->value() - gold; }
    // Files are written beside the game.
    void wait() {
        for (int i = 0; i < 100; i++) {
            frames(1);
            usleep(1000);
        }
    }
    void buy(Buyer& buyer, const std::string& product, const Claim& claim = {}) {
        buyer.buy(product, claim);
        wait();
        Buyer::tap("BuyNow");
        wait();
    }
    int gold;
};

}
