// Widgets and motions to try by hand, each on the page of a tab.
#pragma once

#include "ui/popups/PopupTab.h"
#include "ui/view/CurveMotionAnimation.h"
#include "ui/view/ObjectContainerView.h"
#include "ui/widgets/BaseTwoSidePicker.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class TextPicker : public BaseTwoSidePicker<std::string> {
public:
    static void describe(Describe<TextPicker>&);

protected:
    std::string valueToString(const std::string& value) const override { return value; }
};

class Playroom : public Scriptlet {
public:
    std::vector<Ref<PopupTab>> tabs;
    Ref<ProgressBarController> bar;
    std::vector<Ref<AbstractAnimatableBehaviour>> boxes; // the last one at the bar's end
    Ref<TextPicker> picker;
    Ref<AbstractObjectContainerViewUI> thing; // whose looks the picker goes through
    Ref<CurveMotionAnimation> flight;
    Ref<SceneNode> whirl, swimmers; // what is below these is pulled in

    void fill();
    void fly();
    void pull();

    void onStart() override;
    static void describe(Describe<Playroom>&);

private:
    std::unique_ptr<TabsController> controller_;
    std::vector<Vec3> homes_; // of the swimmers
};

}
