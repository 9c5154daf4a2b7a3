// Says how much time is left: in days and hours, hours and minutes, or minutes and seconds.
#pragma once

#include "core/registry/Service.h"
#include "core/steplets/ITimer.h"
#include "engine/ui/Label.h"

namespace game {

class TimerViewLogic : public Scriptlet {
public:
    std::string separator;           // in place of the units, where they aren't localised
    bool useTimeLocalization = true; // of the units
    std::string localizedFormatKey;  // {0} number {1} unit {2} number {3} unit, and {4} {5} for seconds
    bool roundToDays = false;        // days only above `hoursToRound`, below it hours, minutes and seconds
    int hoursToRound = 24;
    bool useTimeLocalizationForRound = false;
    std::string roundFormatKey; // for hours, minutes and seconds; empty: the other one

    void init(Service<ITimer> timer) { timer_ = std::move(timer); }
    void initStatic(int staticTime) { staticTime_ = staticTime; }
    const Service<ITimer>& timer() const { return timer_; }

    void onFrame() override;
    static void describe(Describe<TimerViewLogic>&);

protected:
    virtual void setLabelText(const std::string& text) = 0;

private:
    std::string textFor(int seconds) const;

    Service<ITimer> timer_;
    int staticTime_ = 0;
};

class TimerView : public TimerViewLogic {
public:
    Ref<Label> label;

    void onCreate() override { setEnabled(isEnabled() && label); }
    static void describe(Describe<TimerView>&);

protected:
    void setLabelText(const std::string& text) override { label->text = text; }
};

}
