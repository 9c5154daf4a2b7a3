// Offers to finish a running build at once, for gold. The price falls with the time that is left. It goes by itself when
// the build ends; with too little gold it stays.
#pragma once

#include "engine/ui/Label.h"
#include "lobby/objects/IBuildingObject.h"
#include "lobby/select/ConstantPieceWiseFunction.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class BuildRushPopup : public VexelUIPopup {
public:
    Ref<Label> timerLabel, costLabel;
    // Seconds that are left, and the gold that they cost.
    std::vector<FloatPair> costFuncDescr{{1, 25},      {300, 55},    {900, 80},    {1800, 95},   {2700, 115},
                                         {3600, 155},  {4800, 190},  {6000, 200},  {7200, 235},  {8400, 265},
                                         {9600, 270},  {10800, 300}, {12000, 330}, {14400, 360}, {16200, 390},
                                         {18000, 420}, {19800, 450}, {21600, 480}, {23400, 510}, {25200, 540},
                                         {27000, 570}, {28800, 600}};

    void objectiveInit(const PopupArguments& arguments) override; // the name of the thing
    void onRushButtonClicked();
    int currentCost() const { return currentCost_; }

    void onFrame() override;
    static void describe(Describe<BuildRushPopup>&);

private:
    IBuildingObject* building() const; // null: there is nothing to hurry any more
    void update();

    std::string rushTarget_;
    int currentCost_ = 0, shownSeconds_ = -1;
    bool isOver_ = false;
};

}
