// What runs out in a level: moves, time, the fuse of a bomb.
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class InGameResourceModel : public StoredModel {
public:
    std::string type;
    virtual int startAmount() const { return 0; }
    static void describe(Describe<InGameResourceModel>&);
};

class StepsInGameResourceModel : public InGameResourceModel {
public:
    int stepCount = 0;
    int startAmount() const override { return stepCount; }
    static void describe(Describe<StepsInGameResourceModel>&);
};

class TimesInGameResourceModel : public InGameResourceModel {
public:
    int times = 0; // seconds
    int startAmount() const override { return times; }
    static void describe(Describe<TimesInGameResourceModel>&);
};

class TntInGameResourceModel : public InGameResourceModel {
public:
    int stepCount = 0;
    int startAmount() const override { return 1; } // it burns until a block explodes
    static void describe(Describe<TntInGameResourceModel>&);
};

}
