// Gives a person a colour for the day and one for the night, where the light of the island isn't enough.
#pragma once

#include "engine/base/Colour.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class DayTimeMaterialChanger : public Scriptlet {
public:
    std::string parameterName = "_color"; // of the first material of each renderer here and below
    Colour dayColor, nightColor;

    void onStart() override;
    static void describe(Describe<DayTimeMaterialChanger>&);

private:
    void apply();
};

}
