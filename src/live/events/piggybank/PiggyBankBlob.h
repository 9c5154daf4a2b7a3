// The pig over the board: the coins of the level that was won jump into it. All in real time.
#pragma once

#include "engine/ui/Label.h"
#include "level/bubbles/Blob.h"

namespace game {

class PiggyBankBlob : public Blob {
public:
    struct Coins {
        int before = 0, after = 0; // in the pig
        int reward = 0;            // of the level
    };
    Coins coins;

    Ref<Label> coinsInBlob, counter; // of the pig, and of the level
    Ref<SceneNode> coin, slot, pig;  // what flies, where it falls in, and who takes it
    int flyingCoins = 7;
    double flyDuration = 0.45, pauseBetweenCoins = 0.09; // seconds

    void display() override;
    static void describe(Describe<PiggyBankBlob>&);

private:
    void startFlyCoin();
    void onCoinLanded(const Ref<SceneNode>& coin);
    void leave();
};

}
