// The device's clock and the game's, which can be moved.
#pragma once

#include "core/util/DateTime.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolDateTimeChanger : public BaseDebugComponent {
public:
    Ref<Label> realTime, currentTime;
    Ref<InputField> addValue; // a whole number, also below 0

    void onAddMinutesClick() { add("minutes"); }
    void onAddHours() { add("hours"); }
    void onAddDays() { add("days"); }
    void onResetTimeClick();
    static std::string toString(DateTime dateTime); // 18.12.2026 14:05:09

    void onFrame() override;
    static void describe(Describe<DebugToolDateTimeChanger>&);

private:
    void add(const char* unit);
};

}
