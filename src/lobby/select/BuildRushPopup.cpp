#include "lobby/select/BuildRushPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(FloatPair) {
    d.field("x", &FloatPair::x);
    d.field("y", &FloatPair::y);
}
DESCRIBE(BuildRushPopup) {
    d.base<VexelUIPopup>();
    d.field("timerLabel", &BuildRushPopup::timerLabel);
    d.field("costLabel", &BuildRushPopup::costLabel);
    d.field("costFuncDescr", &BuildRushPopup::costFuncDescr);
    d.call("OnRushButtonClicked", &BuildRushPopup::onRushButtonClicked);
}

IBuildingObject* BuildRushPopup::building() const {
    auto field = S::di<IsoFieldController>();
    auto* object = field ? field->getBuildableObject(rushTarget_) : nullptr;
    auto* site = object ? object->buildingObject() : nullptr;
    return site && site->canBeRushed() ? site : nullptr;
}

void BuildRushPopup::objectiveInit(const PopupArguments& arguments) {
    rushTarget_ = arguments.at(0).to<std::string>();
    onFrame();
}

void BuildRushPopup::onFrame() {
    auto* site = building();
    if (site && int(site->secondsLeft()) != shownSeconds_) update();
    if (site || std::exchange(isOver_, true)) return;
    closePopup();
}

void BuildRushPopup::update() {
    shownSeconds_ = int(building()->secondsLeft());
    currentCost_ = int(ConstantPieceWiseFunction(costFuncDescr).evaluate(float(shownSeconds_)));
    costLabel->text = Text::toText(currentCost_);
    int hours = shownSeconds_ / 3600, minutes = shownSeconds_ % 3600 / 60;
    timerLabel->text = hours ? Text::format(Localization::get("time_h_m"), hours, minutes)
                             : Text::format(Localization::get("time_m_s"), minutes, shownSeconds_ % 60);
}

void BuildRushPopup::onRushButtonClicked() {
    if (!isOver_ && building()) isOver_ = S::di<IsoFieldController>()->buyRushing(rushTarget_, currentCost_);
    if (isOver_) closePopup();
}

}
