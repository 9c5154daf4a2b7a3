// Reads what moves by itself on a level's board: belts, the tunnel, nets, crabs, butterflies.
#pragma once

#include "models/ingame/LevelElements.h"
#include "models/ingame/LevelPlaces.h"

namespace game {

class LevelMechanics {
public:
    LevelMechanics(LevelLines& lines, InGameModel& level, LevelElements& elements, LevelPlaces& places)
        : lines_(lines), level_(level), elements_(elements), places_(places) {}

    void read();

private:
    void readBelt(const LevelLines::Line& line);
    void readTunnel();
    void readNets();
    void readCrabs();
    void readEvents();

    LevelLines& lines_;
    InGameModel& level_;
    LevelElements& elements_;
    LevelPlaces& places_;
};

}
