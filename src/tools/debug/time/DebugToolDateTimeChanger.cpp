#include "tools/debug/time/DebugToolDateTimeChanger.h"

#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Text.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolDateTimeChanger) {
    using T = DebugToolDateTimeChanger;
    d.base<BaseDebugComponent>();
    d.field("realTime", &T::realTime);
    d.field("currentTime", &T::currentTime);
    d.field("addValue", &T::addValue);
    d.call("OnAddMinutesClick", &T::onAddMinutesClick);
    d.call("OnAddHours", &T::onAddHours);
    d.call("OnAddDays", &T::onAddDays);
    d.call("OnResetTimeClick", &T::onResetTimeClick);
}

std::string DebugToolDateTimeChanger::toString(DateTime dateTime) {
    return toText(dateTime, "dd.MM.yyyy HH:mm:ss");
}

void DebugToolDateTimeChanger::add(const char* unit) {
    if (auto number = Text::parse<int>(addValue->text()))
        ToolHand::doActs(Text::format("clock {0}{1} {2}", *number < 0 ? "" : "+", *number, unit));
}

void DebugToolDateTimeChanger::onResetTimeClick() { ToolHand::doActs("clock device"); }

void DebugToolDateTimeChanger::onFrame() {
    DateTime now = DateTimeProvider::now();
    currentTime->text = toString(now);
    realTime->text = toString(now - std::chrono::seconds(DateTimeProvider::fix()));
}

}
