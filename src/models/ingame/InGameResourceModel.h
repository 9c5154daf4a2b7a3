// What runs out in a level: moves, time, the fuse of a bomb.
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class InGameResourceModel : public StoredModel {
public:
    std::string Type;
    virtual int StartAmount() const { return 0; }
    static void describe(Describe<InGameResourceModel>&);
};

class StepsInGameResourceModel : public InGameResourceModel {
public:
    int StepCount = 0;
    int StartAmount() const override { return StepCount; }
    static void describe(Describe<StepsInGameResourceModel>&);
};

class TimesInGameResourceModel : public InGameResourceModel {
public:
    int Times = 0; // seconds
    int StartAmount() const override { return Times; }
    static void describe(Describe<TimesInGameResourceModel>&);
};

class TntInGameResourceModel : public InGameResourceModel {
public:
    int StepCount = 0;
    int StartAmount() const override { return 1; } // it burns until a block explodes
    static void describe(Describe<TntInGameResourceModel>&);
};

}
