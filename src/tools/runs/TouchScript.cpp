#include "tools/runs/TouchScript.h"

#include "engine/Engine.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"

namespace game {

TouchScript::TouchScript(const std::string& text) {
    int number = 0;
    for (std::string line : Text::split(text, "\n")) {
        number++;
        line = line.substr(0, line.find('#'));
        if (Text::trim(line).empty()) continue;
        std::istringstream words(line);
        int frame = 0;
        Entry entry;
        words >> frame >> entry.act;
        bool isRelease = entry.act == "release", isBack = entry.act == "back", isAway = entry.act == "away";
        if (isAway)
            words >> entry.seconds;
        else if (!isRelease && !isBack)
            words >> entry.point.x >> entry.point.y;
        bool isRead = bool(words);
        if (isRead && !isBack && !isAway && !(words >> std::ws).eof()) isRead = bool(words >> entry.finger);
        bool isKnown = isRelease || isBack || isAway || entry.act == "press" || entry.act == "drag" ||
                       entry.act == "tap" || entry.act == "wheel";
        if (!isRead || frame < 1 || !isKnown || !(words >> std::ws).eof())
            throw Error(Text::format("line {0} of the touches is no \"60 tap 640 360\"", number));
        entries_.emplace(frame, entry);
    }
}

void TouchScript::play(int frame) const {
    InputScript& input = Input::simulate();
    auto [first, last] = entries_.equal_range(frame);
    for (auto& [when, entry] : std::ranges::subrange(first, last)) {
        if (entry.act == "tap") input.tap(entry.point, entry.finger);
        if (entry.act == "press") input.press(entry.point, entry.finger);
        if (entry.act == "drag") input.drag(entry.point, entry.finger);
        if (entry.act == "release") input.release(entry.finger);
        if (entry.act == "wheel") input.wheel(entry.point);
        if (entry.act == "back") input.key(Key::Back);
        if (entry.act == "away") Engine::putAway(entry.seconds);
    }
}

}
