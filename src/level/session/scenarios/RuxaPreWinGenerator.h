// What the time that is left in a won level against the clock becomes.
#pragma once

namespace game {

class RuxaPreWinGenerator {
public:
    static constexpr int secondsPerBonus = 5;

    struct Bonuses {
        int bombs, fireworks;
    };
    static Bonuses bonusesFor(int seconds);

private:
    static int bombsAmong(int bonuses);
};

}
