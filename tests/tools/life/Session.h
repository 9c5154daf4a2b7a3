// A run of the game in which the player does what comes to mind, and writes it down.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/base/Random.h"
#include "tests/tools/life/Diary.h"
#include "tests/tools/life/PlayedGame.h"

namespace game {

class Session {
public:
    Session(PlayedGame& game, Diary& diary, Random& random) : game_(game), diary_(diary), random_(random) {}
    void play(int deeds);
    void takeParcel();
    void takeBox(); // from the sea
    void takeRank();

private:
    void doSomething();
    void winLevel();
    void payTask();
    void hurryBuilding();
    void buyLook(); // of the first thing that has looks
    void setClock();
    void buyTools();
    void useTool();
    void takeGift();    // of a tool, once
    void buyPack();     // for money, in a store that may do anything
    void watchFilm();   // for gold, to its end or not
    void takeLetters(); // of friends
    void begin(const ProductModel& product, const std::string& mark);

    PlayedGame& game_;
    Diary& diary_;
    Random& random_;
};

}
